using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>The variables that all graphs share and that outlive scenes. They are declared in machines/globals.json.</summary>
public static class Globals
{
    private static Dictionary<string, Variable>? declared;

    static Globals() => Statics.Begin(() => declared = null);

    public static IReadOnlyCollection<Variable> All => Declared.Values;

    public static Variable? Find(string name) => Declared.GetValueOrDefault(name);

    public static T? Get<T>(string name) => Need(name).Value.To<T>();
    public static void Set<T>(string name, T value) => Need(name).Value = Value.From(value);

    private static Variable Need(string name) => Find(name) ?? throw new KeyNotFoundException($"No global variable '{name}' is declared");

    private static Dictionary<string, Variable> Declared
    {
        get
        {
            if (declared is not null) return declared;
            declared = [];
            if (Assets.File("machines", "globals") is not { } file) return declared;
            foreach (var (name, value) in (JObject)SceneFiles.Parse(file))
                if (name != "about") declared[name] = new(name, MachineGraph.ReadValue(file, name, value!));
            return declared;
        }
    }
}
