using System.Globalization;

namespace Pexil.Scenarios;

/// <summary>Texts and objects by name, which replace these names in lines, in the order in which they were first set.</summary>
public sealed class VariableStore
{
    public OrderedDictionary<string, string> Texts { get; } = [];
    public OrderedDictionary<string, EngineObject?> Objects { get; } = [];

    // With brackets a plain name becomes one that lines can hold: "[count]" for a text, "{body}" for an object.
    public string? GetVar(string name, string? @default = null, bool addBrackets = false) =>
        Texts.GetValueOrDefault(InBrackets(name, addBrackets)) ?? @default;

    public int GetIntVar(string name, int @default = 0, bool addBrackets = false) =>
        int.TryParse(GetVar(name, null, addBrackets), CultureInfo.InvariantCulture, out var value) ? value : @default;

    public float GetFloatVar(string name, float @default = 0, bool addBrackets = false) =>
        float.TryParse(GetVar(name, null, addBrackets), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : @default;

    public bool GetBoolVar(string name, bool @default = false, bool addBrackets = false) => GetIntVar(name, @default.ToInt(), addBrackets).ToBool();

    public EngineObject? GetObjVar(string name, EngineObject? @default = null, bool addBrackets = false) =>
        Objects.TryGetValue(addBrackets ? $"{{{name}}}" : name, out var value) ? value.Live() : @default;

    public void SetVar(string name, string value, bool addBrackets = false) => Texts[InBrackets(name, addBrackets)] = value;

    public void SetIntVar(string name, int value, bool addBrackets = false) => SetVar(name, value.ToString(CultureInfo.InvariantCulture), addBrackets);

    public void SetFloatVar(string name, float value, bool addBrackets = false) => SetVar(name, value.ToString(CultureInfo.InvariantCulture), addBrackets);

    public void SetBoolVar(string name, bool value, bool addBrackets = false) => SetIntVar(name, value.ToInt(), addBrackets);

    public void SetObjVar(string name, EngineObject? value, bool addBrackets = false) => Objects[addBrackets ? $"{{{name}}}" : name] = value;

    private static string InBrackets(string name, bool add) => add ? $"[{name}]" : name;
}
