namespace Pexil.Engine;

/// <summary>
/// What files call types: by their plain names. Where several share one, the name before it in the code goes first, that of the
/// enclosing class or else of the namespace: "Core.TweakCallback".
/// </summary>
internal sealed class TypeNames
{
    private readonly Dictionary<string, List<Type>> byName = new(StringComparer.Ordinal);

    public void Add(Type type)
    {
        foreach (var name in (string[])[type.Name, LongName(type)])
        {
            if (byName.TryGetValue(name, out var others)) others.Add(type);
            else byName[name] = [type];
        }
    }

    public Type? Find(string name) => byName.GetValueOrDefault(name) is [var only] ? only : null;

    /// <summary>Why a name finds nothing.</summary>
    public string Missing(string kind, string name) => byName.TryGetValue(name, out var several)
        ? $"'{name}' is the name of several: write {string.Join(" or ", several.Select(LongName))}"
        : $"there is no {kind} '{name}'";

    private static string LongName(Type type) => $"{type.DeclaringType?.Name ?? type.Namespace?.Split('.')[^1]}.{type.Name}";
}
