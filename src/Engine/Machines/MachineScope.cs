namespace Pexil.Engine;

/// <summary>The variables that one machine sees: its own, "self", and the globals after "@".</summary>
internal sealed class MachineScope
{
    private readonly Dictionary<string, Variable> variables;
    private readonly Variable self;
    private readonly string graph;

    public MachineScope(MachineGraph graph, SceneObject? owner)
    {
        this.graph = graph.Name;
        variables = graph.Variables.ToDictionary(v => v.Name, v => v.Copy());
        self = new("self", Value.OfObject(owner));
    }

    public Variable? Find(string name) =>
        name == "self" ? self : name.StartsWith('@') ? Globals.Find(name[1..]) : variables.GetValueOrDefault(name);

    public Variable Need(string name) => Find(name) ?? throw new FormatException($"there is no variable '{name}'");

    /// <summary>Writing a variable that a machine lacks creates it, which is more often a misspelt name than a wish.</summary>
    public void Set(string name, Value value)
    {
        if (Find(name) is { } variable)
        {
            variable.Value = value;
            return;
        }

        Report.Warning("{0}: the graph '{1}' does not know the variable '{2}' that is written to it", Report.PlaceOf(self.Value.Thing), graph, name);
        variables[name] = new(name, value);
    }
}
