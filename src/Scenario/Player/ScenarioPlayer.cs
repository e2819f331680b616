namespace Pexil.Scenarios;

/// <summary>Runs a script: moves, shows and sounds things line by line, a step in each frame.</summary>
public partial class ScenarioPlayer : Component
{
    public const int Version = 1;

    internal const int MostThreads = 100;

    private readonly List<int> errorsLines = [];
    private readonly HashSet<string> mistakes = [];
    private TextWithFieldsAsset? sourceCode;
    private Scenario? scenario;
    private ScenarioEntry? rootEntry;

    /// <summary>The script as people write it; see <see cref="PlainScript"/>. It becomes the <see cref="SourceCode"/>.</summary>
    public string[]? Script;

    /// <summary>Variables of this player alone, from whoever plays it.</summary>
    [NotStored] public OrderedDictionary<string, string> LocalValues = [];
    [NotStored] public OrderedDictionary<string, EngineObject?> LocalObjectValues = [];

    /// <summary>Writes each line to the log before it runs; only in builds for those who make the game.</summary>
    public bool PrintTrace;

    public bool InitOnAwake;
    public bool InitOnStart = true;

    /// <summary>Runs the text even if there is a <see cref="Scenario"/> beside it.</summary>
    public bool UseText;

    /// <summary>What stands in parentheses is a comment.</summary>
    public bool UseBracketComments;

    [NotStored] public Action<ScenarioPlayer>? OnScenarioStart, OnScenarioFinish;

    /// <summary>Without it nothing starts.</summary>
    [Stored]
    public TextWithFieldsAsset? SourceCode
    {
        get => sourceCode ??= Script is null ? null : PlainScript.Read(Script);
        set => sourceCode = value;
    }

    public TextWithFields TextWithFields => new() { textWithFieldsInstance = SourceCode };

    public List<ScenarioThread> Threads { get; } = [];

    /// <summary>Lines that say nothing which the player knows.</summary>
    public IReadOnlyList<int> ErrorsLines => errorsLines;

    public int? ActiveLine => Threads.Count > 0 ? GetThreadLine(Threads[0]) : null;
    public List<int> ActiveLines => [.. Threads.Select(GetThreadLine).OfType<int>()];

    /// <summary>The commands that the script may use; without a list all, and variables and macros too.</summary>
    internal virtual IReadOnlySet<string>? Commands => null;

    /// <summary>Whether the script may use an object. One from a pack may only use what came with it.</summary>
    internal virtual bool MayTouch(EngineObject o) => true;

    /// <summary>Its first lines run within this call. False, if it plays already.</summary>
    public bool TryStart()
    {
        if (IsPlaying()) return false;
        Initialize();
        Raise(OnScenarioStart);
        return true;
    }

    /// <summary>All threads end when they are stepped next; what they have set in motion goes on.</summary>
    public bool TryStop()
    {
        foreach (var thread in Threads) thread.StopScenario = true;
        return IsPlaying();
    }

    public bool IsPlaying() => Threads.Count > 0;

    public void Initialize()
    {
        if (IsPlaying() || SourceCode is null) return;
        UpdateTimeVars();
        // Some commands reset their setting when a script starts, such as the game's speed. A player that may not use one leaves it alone.
        foreach (var command in ScenarioStages.All)
            if (Commands?.Contains(command.CmdName) != false) command.OnScenarioInit?.Invoke();
        rootEntry = FindRootEntry();
        mistakes.Clear();
        AddRootStageThread(update: true);
    }

    public void AddRootStageThread(bool update)
    {
        UpdateTimeVars();
        var block = StageNested.Root(this, rootEntry!);
        Threads.Add(block.ScenarioThread);
        if (update) Step(block.ScenarioThread);
    }

    public void ParseSourceCode()
    {
        if (rootEntry is not null) ParseSourceCode(rootEntry);
    }

    public void ParseSourceCode(ScenarioEntry root)
    {
        if (SourceCode is not null) ScriptParser.Parse(TextWithFields, Owner, root);
    }

    /// <summary>Looks for lines that say nothing; with <paramref name="fromCode"/> the log is not told.</summary>
    public void CheckErrors(bool fromCode)
    {
        errorsLines.Clear();
        if (SourceCode is null) Report.Plain("Missing scriptable object");
        else errorsLines.AddRange(StageNested.Root(this, FindRootEntry()).CheckErrors(debugErrors: !fromCode));
    }

    /// <summary>The first line that is neither a comment nor one of the player's commands.</summary>
    protected string? FindRefused() => SourceCode is null ? null : StageNested.Root(this, FindRootEntry()).FindRefused();

    public void ClearErrorLines() => errorsLines.Clear();

    public static int? GetThreadLine(ScenarioThread thread) => BlockAtWork(thread).Line;

    private static StageNested BlockAtWork(ScenarioThread thread)
    {
        var block = (StageNested)thread.RootStage;
        for (var i = 0; i < 10 && block.Running is StageNested inner; i++) block = inner;
        return block;
    }

    protected override void Wake()
    {
        Scenes.SceneLoaded += Begin;
        if (InitOnAwake) TryStart();
    }

    protected override void FirstFrame()
    {
        if (InitOnStart) TryStart();
        CheckErrors(fromCode: true);
    }

    protected override void Destroyed() => Scenes.SceneLoaded -= Begin;

    protected override void Frame()
    {
        if (Threads.Count == 0) return;
        UpdateTimeVars();
        // A thread that starts meanwhile takes its first step at once.
        for (var i = 0; i < Threads.Count; i++) Step(Threads[i]);
        if (Threads.RemoveAll(static t => t.RootStage.IsFinished) > 0 && Threads.Count == 0) Raise(OnScenarioFinish);
    }

    private void Step(ScenarioThread thread)
    {
        try
        {
            thread.RootStage.Update();
        }
        catch (Exception e)
        {
            var block = BlockAtWork(thread);
            Report.Exception(new InvalidOperationException($"{Place(block.Line, block.LineText)}: {e.Message}", e), this);
            thread.RootStage.IsFinished = true;
            TryStop();
        }
    }

    /// <summary>Tells whoever wrote a line what is wrong with it, once in each play. The script goes on as well as it can.</summary>
    internal void TellMistake(ScenarioEntry line, string mistake)
    {
        var text = $"{Place(line.Line, line.ValueData.Trim())}: {mistake}";
        if (mistakes.Add(text)) Report.Warning("{0}", text);
    }

    private string Place(int? line, string text) => $"{Report.PlaceOf(this)}: line {line}, '{text}'";

    private static void Begin(Scene scene, SceneMode mode)
    {
        if (mode != SceneMode.Single) return;
        UpdateTimeVars();
        foreach (var command in ScenarioStages.All) command.OnLevelWasLoaded?.Invoke();
    }

    private ScenarioEntry FindRootEntry()
    {
        scenario = Owner.Get<Scenario>();
        if (scenario is null) UseText = true;
        if (!UseText) return scenario!.RootEntry;
        var root = new ScenarioEntry();
        ParseSourceCode(root);
        return root;
    }

    private void Raise(Action<ScenarioPlayer>? listener)
    {
        if (listener is not null) Report.Guard(this, listener);
    }
}
