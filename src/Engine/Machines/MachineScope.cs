namespace Pexil.Engine;

/// <summary>The variables that one machine sees: its own, "self", and the globals after "@".</summary>
internal sealed class MachineScope
{
    private readonly Dictionary<string, Variable> own;
    private readonly Variable self;

    public MachineScope(MachineGraph graph, SceneObject? owner)
    {
        own = graph.Variables.ToDictionary(v => v.Name, v => v.Copy());
        self = new("self", Value.OfObject(owner));
    }

    public Variable? Find(string name) =>
        name == "self" ? self : name.StartsWith('@') ? Globals.Find(name[1..]) : own.GetValueOrDefault(name);

    public Variable Need(string name) => Find(name) ?? throw new FormatException($"there is no variable '{name}'");

    /// <summary>Writing a variable that a machine lacks creates it.</summary>
    public void Set(string name, Value value)
    {
        if (Find(name) is { } variable) variable.Value = value;
        else own[name] = new(name, value);
    }
}
