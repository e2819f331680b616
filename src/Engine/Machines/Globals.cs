using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>The variables that all graphs share and that outlive scenes. They are declared in machines/globals.json.</summary>
public static class Globals
{
    private static Dictionary<string, Variable>? all;

    static Globals() => Statics.Begin(() => all = null);

    public static IReadOnlyCollection<Variable> All => Declared.Values;

    public static Variable? Find(string name) => Declared.GetValueOrDefault(name);

    public static T? Get<T>(string name) => Need(name).Value.To<T>();
    public static void Set<T>(string name, T value) => Need(name).Value = Value.From(value);

    private static Variable Need(string name) => Find(name) ?? throw new KeyNotFoundException($"No global variable '{name}' is declared");

    private static Dictionary<string, Variable> Declared
    {
        get
        {
            if (all is not null) return all;
            all = [];
            if (Assets.File("machines", "globals") is not { } file) return all;
            foreach (var (name, value) in (JObject)SceneFiles.Parse(file))
                if (name != "about") all[name] = new(name, MachineGraph.ReadValue(file, name, value!));
            return all;
        }
    }
}
