namespace Pexil.Scenarios;

/// <summary>One line at work: it is told its command and arguments, and then stepped in each frame until it has finished.</summary>
internal partial class Stage
{
    public ScenarioPlayer ScenarioPlayer { get; protected set; } = null!;
    public ScenarioThread ScenarioThread { get; protected set; } = null!;

    /// <summary>Null for a thread's own block.</summary>
    public StageNested? ParentStage { get; protected set; }

    public ScenarioEntry Source { get; private set; } = new();
    public bool IsFinished { get; set; } = true;
    public int? Line { get; protected set; }

    /// <summary>Shared by all lines of a thread; a macro has its own.</summary>
    public VariableStore Variables { get; protected set; } = null!;

    public virtual void Init(string commandName, string[] args) { }

    public virtual void Update() { }

    public Stage Setup(StageNested? parent, ScenarioEntry source)
    {
        if (parent is not null)
        {
            (ParentStage, ScenarioPlayer, ScenarioThread, Variables) = (parent, parent.ScenarioPlayer, parent.ScenarioThread, parent.Variables);
            parent.Line = source.Line;
        }

        (Source, Line, IsFinished) = (source, source.Line, false);
        return this;
    }

    protected void TellMistake(string mistake) => ScenarioPlayer.TellMistake(Source, mistake);

    // The objects of a line ------------------------------------------------------------------------------------------

    /// <summary>What a line is about: an object variable that it names, or the object that was written into it.</summary>
    protected EngineObject? SubstituteObj(ScenarioEntry entry)
    {
        var target = (Named(ScenarioPlayer.LocalObjectValues) ?? Named(Variables.Objects) ?? Named(ScenarioPlayer.GlobalObjVars) ?? [WrittenObject(entry)])[0].Live();
        return target is not null && ScenarioPlayer.MayTouch(target) ? target : null;

        EngineObject?[]? Named(OrderedDictionary<string, EngineObject?> variables)
        {
            foreach (var (name, value) in variables)
                if (entry.ValueData.Contains(name, StringComparison.Ordinal)) return [value];
            return null;
        }
    }

    /// <summary>What was written into a line as a path.</summary>
    protected EngineObject? WrittenObject(ScenarioEntry entry)
    {
        if (entry is { ObjectData: null, ObjectPath: { } path }) ScenarioPlayer.TellMistake(entry, $"there is no object '{PlainScript.ToPath(path)}'");
        return entry.ObjectData;
    }

    protected T? MainObject<T>() where T : EngineObject => SubstituteObj(Source).As<T>();

    /// <summary>The object as what is wanted; with <paramref name="useGroup"/> an object group gives those that pass its filter.</summary>
    protected static IEnumerable<T> IterateGroup<T>(EngineObject? o, bool useGroup) where T : EngineObject
    {
        if (useGroup && o.ToSceneObject()?.Get<SceneObjectGroup>() is { } group) return group.FilteredChildren().Select(As).OfType<T>();
        return As(o) is { } one ? [one] : [];

        static T? As(EngineObject? o) => o.As<T>();
    }

    /// <summary>What stands on the line and on those below it.</summary>
    protected List<T> GatherObjects<T>(bool includeThis = true, bool includeNested = true, bool useGroup = true) where T : EngineObject
    {
        var entries = (includeThis ? [Source] : Enumerable.Empty<ScenarioEntry>()).Concat(includeNested ? Source.Subentries : []);
        return [.. entries.SelectMany(entry => IterateGroup<T>(SubstituteObj(entry), useGroup))];
    }
}
