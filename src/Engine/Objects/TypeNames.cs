using System.Reflection;
using System.Reflection.Metadata;

namespace Pexil.Engine;

/// <summary>
/// What files call types: by their plain names. Where several share one, the name before it in the code goes first, that of the
/// enclosing class or else of the namespace: "Core.TweakCallback". Only the names are read: no type is loaded before a file wants it.
/// Some assemblies stand behind the others: they are loaded only for a name that no other has.
/// </summary>
/// <param name="counts">Which types are meant.</param>
/// <param name="ending">What their names may end with, and files leave out.</param>
internal sealed class TypeNames(Func<Type, bool> counts, string ending = "")
{
    private static readonly Dictionary<string, List<(Assembly Assembly, string FullName)>> Known = new(StringComparer.Ordinal);
    private static readonly Dictionary<string, List<(Assembly Assembly, string FullName)>> KnownBehind = new(StringComparer.Ordinal);
    private static readonly HashSet<Assembly> Read = [];
    private static readonly HashSet<string> Behind = [];

    private readonly Dictionary<string, Type[]> found = new(StringComparer.Ordinal);
    private int readWhenFound;

    static TypeNames() => Add(typeof(TypeNames).Assembly);

    public static void Add(Assembly assembly) => Add(assembly, Known);

    public static void AddBehind(string assembly) => Behind.Add(assembly);

    private static unsafe void Add(Assembly assembly, Dictionary<string, List<(Assembly, string)>> known)
    {
        if (!Read.Add(assembly) || !assembly.TryGetRawMetadata(out var start, out var length)) return;
        var reader = new MetadataReader(start, length);
        foreach (var handle in reader.TypeDefinitions)
        {
            var type = reader.GetTypeDefinition(handle);
            // Files name neither generic types nor what the compiler made.
            var name = reader.GetString(type.Name);
            if (name.AsSpan().ContainsAny('`', '<')) continue;
            var (before, full) = (reader.GetString(type.Namespace), name);
            if (type.GetDeclaringType() is { IsNil: false } outer)
            {
                (before, full) = FullName(reader, outer);
                full = $"{full}+{name}";
            }
            else if (before != "") full = $"{before}.{name}";

            var place = (assembly, full);
            Note(known, name, place);
            Note(known, $"{before[(before.LastIndexOf('.') + 1)..]}.{name}", place);
        }
    }

    public Type? Find(string name) => All(name) is [var only] ? only : null;

    /// <summary>Why a name finds nothing.</summary>
    public string Missing(string kind, string name) => All(name) is { Length: > 1 } several
        ? $"'{name}' is the name of several: write {string.Join(" or ", several.Select(LongName))}"
        : $"there is no {kind} '{name}'";

    private Type[] All(string name)
    {
        // A further assembly may bring what was missing.
        if (readWhenFound != Read.Count) found.Clear();
        readWhenFound = Read.Count;
        if (!found.TryGetValue(name, out var types))
            found[name] = types = TypesIn(Known, name) is { Length: > 0 } own ? own : TypesBehind(name);
        return types;
    }

    private Type[] TypesBehind(string name)
    {
        foreach (var assembly in Behind) Add(Assembly.Load(assembly), KnownBehind);
        return TypesIn(KnownBehind, name);
    }

    private Type[] TypesIn(Dictionary<string, List<(Assembly Assembly, string FullName)>> known, string name)
    {
        Type[] types = [.. known.GetValueOrDefault(name, []).Select(t => t.Assembly.GetType(t.FullName)!).Where(t => !t.IsAbstract && counts(t))];
        return types.Length > 0 || name.EndsWith(ending, StringComparison.Ordinal) ? types : TypesIn(known, name + ending);
    }

    private static void Note(Dictionary<string, List<(Assembly, string)>> known, string name, (Assembly, string) place)
    {
        if (known.TryGetValue(name, out var others)) others.Add(place);
        else known[name] = [place];
    }

    /// <summary>The last name alone, and the whole.</summary>
    private static (string Name, string Full) FullName(MetadataReader reader, TypeDefinitionHandle handle)
    {
        var type = reader.GetTypeDefinition(handle);
        var name = reader.GetString(type.Name);
        if (type.GetDeclaringType() is { IsNil: false } outer) return (name, $"{FullName(reader, outer).Full}+{name}");
        return (name, type.Namespace.IsNil ? name : $"{reader.GetString(type.Namespace)}.{name}");
    }

    private static string LongName(Type type) => $"{type.DeclaringType?.Name ?? type.Namespace?.Split('.')[^1]}.{type.Name}";
}
