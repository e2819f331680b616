namespace Pexil.Scenarios.Tests;

/// <summary>Runs scripts on a small tree: the player's object "Player" beside "Body", which has "Head" with "Eye", and "Tail".</summary>
public abstract class ScenarioTest : GameTest
{
    private readonly Recorder recorder = new();

    protected ScenarioTest()
    {
        Report.Handler = recorder;
        LoggerKernel.RegisterTarget(recorder);
        AddCamera().Owner.Add<AudioListener>();
        var root = new SceneObject("Root").Transform;
        Body = new("Body", root);
        Head = new("Head", Body.Transform);
        Eye = new("Eye", Head.Transform);
        Tail = new("Tail", Body.Transform);
    }

    protected SceneObject Body { get; }
    protected SceneObject Head { get; }
    protected SceneObject Eye { get; }
    protected SceneObject Tail { get; }

    /// <summary>What scripts printed and what went wrong: words of one frame with spaces between them, frames with bars.</summary>
    protected string Output => string.Join(" | ", recorder.Entries.GroupBy(e => e.Frame).Select(frame => string.Join(' ', frame.Select(e => e.Text))));

    /// <summary>The last thing that went wrong, in full.</summary>
    protected string? Failure => recorder.Failure;

    /// <summary>What the writer of a line is told.</summary>
    protected IReadOnlyList<string> Mistakes => recorder.Mistakes;

    /// <summary>A player that starts in the next frame.</summary>
    protected ScenarioPlayer Play(string script) => Play<ScenarioPlayer>(script);

    protected T Play<T>(string script, string name = "Player") where T : ScenarioPlayer, new()
    {
        var player = new SceneObject(name, Body.Transform.Parent).Add<T>();
        player.Script = script.Split('\n');
        return player;
    }

    /// <summary>Plays a script to its end and gives the <see cref="Output"/>.</summary>
    protected string Run(string script, float seconds = 5)
    {
        var player = Play(script);
        player.InitOnStart = false;
        player.TryStart();
        StepUntil(() => !player.IsPlaying(), seconds, "the script's end");
        return Output;
    }

    /// <summary>Unlike <see cref="ReportLog"/> it knows the frame of each word, and keeps a writer's mistakes apart.</summary>
    private sealed class Recorder : IReportHandler, ILoggerTarget
    {
        public List<(int Frame, string Text)> Entries { get; } = [];
        public List<string> Mistakes { get; } = [];
        public string? Failure { get; private set; }

        public void Message(ReportKind kind, object? context, string format, object?[] arguments)
        {
            if (kind == ReportKind.Warning) Mistakes.Add(string.Format(format, arguments));
            else Add(format.StartsWith("Line: ") ? $"line {arguments[0]}?" : string.Format(format, arguments));
        }

        public void Exception(Exception exception, object? context)
        {
            Add($"!{exception.GetBaseException().Message}");
            Failure = exception.Message;
        }

        public void Log(LogLevel logLevel, Type source, string? tag, string message, Exception? exception) => Add(message);

        private void Add(string text) => Entries.Add((Clock.FrameNumber, text));
    }
}
