namespace Pexil.Scenarios;

/// <summary>Gives the lines below it a name, by which every later line of every script can call them.</summary>
internal sealed class StageMacro : Stage
{
    static StageMacro() => Statics.Begin(Macros.Clear);

    public static Dictionary<string, ScenarioEntry> Macros { get; } = [];

    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        if (args.Length > 0) Macros[args[0]] = Source;
    }

    /// <summary>
    /// What the lines of a macro know in a call: its parameters, as "[times]" or "[times]=3"; the calling line's object as "{}";
    /// and the objects of the lines below that by their texts.
    /// </summary>
    public static VariableStore Bind(ScenarioEntry macro, ScenarioEntry call, string[] args, Func<ScenarioEntry, EngineObject?> objectOf)
    {
        var store = new VariableStore();
        var parameters = macro.ValueData.Split(StageNested.Delimiters, StringSplitOptions.RemoveEmptyEntries)[2..];
        for (var i = 0; i < parameters.Length; i++)
        {
            var parts = parameters[i].Split('=');
            var name = parts[0].Trim();
            // "[times] = 2" falls apart at its spaces, and would replace every 2 below it.
            if (name == "" || ParseFloat(name, out _))
                throw new InvalidOperationException($"a parameter of '{macro.ValueData.Trim()}' has no name: no space may stand beside its '='");
            store.Texts.Add(name, ArgAt(args, i, parts.ElementAtOrDefault(1) ?? ""));
        }

        store.Objects.Add("{}", objectOf(call));
        foreach (var entry in call.Subentries)
            if (entry.ValueData.Trim() is { Length: > 0 } variable) store.Objects.Add(variable, objectOf(entry));
        return store;
    }
}
