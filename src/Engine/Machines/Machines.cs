namespace Pexil.Engine;

/// <summary>Reaches the machines of one object, or all of them.</summary>
public static class Machines
{
    private static readonly List<StateMachine> All = [];

    static Machines() => Statics.Begin(All.Clear);

    internal static void Add(StateMachine machine) => All.Add(machine);

    internal static void Remove(StateMachine machine) => All.Remove(machine);

    public static void Send(SceneObject? o, string e)
    {
        if (!o.IsLive()) return;
        var components = o.Components;
        for (var i = 0; i < components.Count; i++) (components[i] as StateMachine)?.Send(e);
    }

    /// <summary>To every running machine, in the order in which they woke.</summary>
    public static void SendAll(string e)
    {
        var count = All.Count;
        for (var i = 0; i < count && i < All.Count; i++) All[i].Send(e);
    }

    /// <summary>The object's machine that runs a graph of this name; without a name its first.</summary>
    public static StateMachine? On(SceneObject? o, string? graph = null) =>
        o.Live()?.GetAll<StateMachine>().FirstOrDefault(m => graph is null || m.Graph?.Name == graph);
}
