using System.Reflection;
using System.Reflection.Metadata;

namespace Pexil.Engine;

/// <summary>
/// What files call types: by their plain names. Where several share one, the name before it in the code goes first, that of the
/// enclosing class or else of the namespace: "Core.TweakCallback". Only the names are read: no type is loaded before a file wants it.
/// Some assemblies stand behind the others: they are loaded only for a name that no other has.
/// </summary>
/// <param name="isWanted">Which types are meant.</param>
/// <param name="ending">What their names may end with, and files leave out.</param>
internal sealed class TypeNames(Func<Type, bool> isWanted, string ending = "")
{
    private static readonly Dictionary<string, List<(Assembly Assembly, string FullName)>> Index = new(StringComparer.Ordinal);
    private static readonly Dictionary<string, List<(Assembly Assembly, string FullName)>> FallbackIndex = new(StringComparer.Ordinal);
    private static readonly HashSet<Assembly> ReadAssemblies = [];
    private static readonly HashSet<string> Fallbacks = [];

    private readonly Dictionary<string, Type[]> cache = new(StringComparer.Ordinal);
    private int cachedAssemblies;

    static TypeNames() => Add(typeof(TypeNames).Assembly);

    public static void Add(Assembly assembly) => Add(assembly, Index);

    public static void AddFallback(string assembly) => Fallbacks.Add(assembly);

    private static unsafe void Add(Assembly assembly, Dictionary<string, List<(Assembly, string)>> index)
    {
        if (!ReadAssemblies.Add(assembly) || !assembly.TryGetRawMetadata(out var start, out var length)) return;
        var reader = new MetadataReader(start, length);
        foreach (var handle in reader.TypeDefinitions)
        {
            var type = reader.GetTypeDefinition(handle);
            // Files name neither generic types nor what the compiler made.
            var name = reader.GetString(type.Name);
            if (name.AsSpan().ContainsAny('`', '<')) continue;
            var (scope, full) = (reader.GetString(type.Namespace), name);
            if (type.GetDeclaringType() is { IsNil: false } outer)
            {
                (scope, full) = FullName(reader, outer);
                full = $"{full}+{name}";
            }
            else if (scope != "") full = $"{scope}.{name}";

            var entry = (assembly, full);
            AddTo(index, name, entry);
            AddTo(index, $"{scope[(scope.LastIndexOf('.') + 1)..]}.{name}", entry);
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
        if (cachedAssemblies != ReadAssemblies.Count) cache.Clear();
        cachedAssemblies = ReadAssemblies.Count;
        if (!cache.TryGetValue(name, out var types))
            cache[name] = types = TypesIn(Index, name) is { Length: > 0 } own ? own : TypesInFallbacks(name);
        return types;
    }

    private Type[] TypesInFallbacks(string name)
    {
        foreach (var assembly in Fallbacks) Add(Assembly.Load(assembly), FallbackIndex);
        return TypesIn(FallbackIndex, name);
    }

    private Type[] TypesIn(Dictionary<string, List<(Assembly Assembly, string FullName)>> index, string name)
    {
        Type[] types = [.. index.GetValueOrDefault(name, []).Select(t => t.Assembly.GetType(t.FullName)!).Where(t => !t.IsAbstract && isWanted(t))];
        return types.Length > 0 || name.EndsWith(ending, StringComparison.Ordinal) ? types : TypesIn(index, name + ending);
    }

    private static void AddTo(Dictionary<string, List<(Assembly, string)>> index, string name, (Assembly, string) entry)
    {
        if (index.TryGetValue(name, out var entries)) entries.Add(entry);
        else index[name] = [entry];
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
