namespace Pexil.Scenarios;

/// <summary>A block: runs the lines below its own one after another, as often as it is told. Lines that take no time all run in one frame.</summary>
internal sealed partial class StageNested : Stage
{
    private const int MostNested = 100;

    private enum ExitMode { None, Continue, Break }

    private int stageId, loopCount = 1, depth;
    private ExitMode exitMode;
    private bool isIf;

    /// <summary>The "goto" that had not reached its label yet when this pass began.</summary>
    private Jump? pendingJump;

    /// <summary>The line that runs now.</summary>
    public Stage? Running { get; private set; }

    /// <summary>The line that runs now, as it is written.</summary>
    public string LineText => Source.Subentries.ElementAtOrDefault(stageId)?.ValueData.Trim() ?? "";

    /// <summary>The block of a new thread, with variables of its own.</summary>
    public static StageNested Root(ScenarioPlayer player, ScenarioEntry source)
    {
        var block = new StageNested { ScenarioPlayer = player, Variables = new() };
        block.Setup(null, source);
        block.ScenarioThread = new(player, "", block);
        return block;
    }

    /// <summary>A macro's lines with variables of their own, for one call.</summary>
    private static StageNested Call(StageNested parent, ScenarioEntry definition, VariableStore variables)
    {
        var block = new StageNested();
        block.Setup(parent, definition);
        (block.Variables, block.depth) = (variables, parent.depth + 1);
        return block;
    }

    public override void Init(string commandName, string[] args)
    {
        if (ParentStage is { } parent) depth = parent.depth + 1;
        if (commandName == "if")
        {
            isIf = true;
            IsFinished = !Holds(args);
            return;
        }

        // "nested thread=tail" names no count.
        if (!ArgAt(args, 0).StartsWith("thread=", StringComparison.Ordinal)) loopCount = IntArgAt(args, 0, 1);
        if (FindArg(args, "thread") is not { Length: > 0 } name) return;
        if (ScenarioPlayer.Threads.Count >= ScenarioPlayer.MostThreads)
            throw new InvalidOperationException($"More than {ScenarioPlayer.MostThreads} threads: does '{name}' start itself?");
        (ParentStage, depth) = (null, 0);
        ScenarioThread = new(ScenarioPlayer, name, this);
        ScenarioPlayer.Threads.Add(ScenarioThread);
    }

    public override void Update()
    {
        if (IsFinished) return;
        if (depth > MostNested) throw new InvalidOperationException($"More than {MostNested} blocks within each other: does a macro call itself?");
        if (Source.SubentriesCount == 0)
        {
            IsFinished = true;
            return;
        }

        if (ScenarioThread.StopScenario)
        {
            if (ParentStage is null) ScenarioThread.StopScenario = false;
            IsFinished = true;
            return;
        }

        if (Running is null)
        {
            pendingJump = ScenarioThread.Jump;
            Running = ParseStage(stageId);
        }

        while (Running is not null)
        {
            Running.Update();
            if (!Running.IsFinished) return;
            if (exitMode != ExitMode.None || ScenarioThread.StopScenario) Leave();
            Running = ParseStage(++stageId);
        }

        EndPass();
    }

    private void Leave()
    {
        stageId = Source.SubentriesCount;
        if (exitMode != ExitMode.Continue) loopCount = 0;
        exitMode = ExitMode.None;
    }

    // The next pass begins in the next frame.
    private void EndPass()
    {
        stageId = 0;
        var jump = ParentStage is null ? ScenarioThread.Jump : null;
        if (jump is not { Loops: true })
        {
            if (loopCount > 0) loopCount--;
            // A negative count repeats the block for ever, unless a whole pass has not met the label that is looked for: it stands outside.
            else if (pendingJump is not null && ReferenceEquals(pendingJump, ScenarioThread.Jump)) loopCount = 0;
            if (loopCount == 0) IsFinished = true;
        }

        if (jump is null) return;
        // The label may stand above the "goto": it is missing only if the next pass does not meet it either.
        if (IsFinished || jump.HasPassedEnd) ScenarioPlayer.TellMistake(jump.Line, $"there is no label '{jump.Label}'");
        jump.HasPassedEnd = true;
    }

    private bool Holds(string[] args)
    {
        if (args is [var only]) return Number(only) != 0;
        if (args is not [var left, var op, var right]) return NoCondition();
        return op switch
        {
            ">=" => Number(left) >= Number(right),
            "=" => Number(left) == Number(right),
            "<" => Number(left) < Number(right),
            ">" => Number(left) > Number(right),
            "<=" => Number(left) <= Number(right),
            "<>" => Number(left) != Number(right),
            "==" => left == right,
            "!=" => left != right,
            _ => NoCondition(),
        };

        float Number(string text) => ParseFloatDefault(text, 0);

        bool NoCondition()
        {
            TellMistake("this is no condition");
            return false;
        }
    }
}
