using System.Text.RegularExpressions;

namespace Pexil.Scenarios;

internal sealed class StageWait : Stage
{
    private double end;

    public override void Init(string commandName, string[] args) => end = Clock.Time + FloatArgAt(args, 0, 0);

    // Later than the end, and not at it: no wait is shorter than a frame.
    public override void Update() => IsFinished = Clock.Time > end;
}

/// <summary>Skips lines up to a label. "goto part1:3" goes to "part1", "part2" or "part3", by chance.</summary>
internal sealed partial class StageGoto : Stage
{
    [GeneratedRegex("^([^0-9]*)([0-9]+:[0-9]+)([^0-9]*)$")]
    private static partial Regex RangeInLabel { get; }

    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        if (args.Length == 0) return;
        var label = args[0];
        if (RangeInLabel.Match(label) is { Success: true } m && ParseInt(m.Groups[2].Value, out var number)) label = $"{m.Groups[1]}{number}{m.Groups[3]}";
        ScenarioThread.Jump = new(label, ArgsContain(args, "loop", 1), Source);
    }
}

internal sealed class StageTimeScale : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        Clock.Scale = FloatArgAt(args, 0, 0);
    }
}

internal sealed class StageFixedStep : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        Clock.FixedDelta = FloatArgAt(args, 0, 0.02f);
    }
}

internal sealed class StagePrint : Stage
{
    private static readonly ILog Log = LogFactory.CreateFor<StagePrint>();

    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        var text = string.Join(' ', args);
        if (MainObject<EngineObject>() is { } o) Log.Debug("{0} {1}", text, o is SceneObject { Path: var path } ? path : o.ToString());
        else Log.Debug(text);
    }
}

internal sealed class StageThrowError : Stage
{
    public override void Init(string commandName, string[] args) => throw new InvalidOperationException(ArgAt(args, 0, "throw_error"));
}

/// <summary>Tells whoever listens that a script has come to its end.</summary>
public static class ScenarioStagesEnd
{
    static ScenarioStagesEnd() => Statics.Begin(() => ScenarioEnd = null);

    public static event EventHandler<ScenarioEndEventArgs>? ScenarioEnd;

    public static void SendScenarioEnd() => ScenarioEnd?.Invoke(null, new());

    public sealed class ScenarioEndEventArgs : EventArgs;
}

internal sealed class StageEnd : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        ScenarioStagesEnd.SendScenarioEnd();
    }
}
