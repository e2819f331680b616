using System.Linq.Expressions;
using System.Reflection;
using Tree = System.Linq.Expressions.Expression;

namespace Pexil.Engine;

/// <summary>Marks a private field or a property that scene files and copies carry; public fields always travel.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class StoredAttribute : Attribute;

/// <summary>Marks a public field that stays out of scene files and copies.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotStoredAttribute : Attribute;

/// <summary>One value of a type that files can name and copies carry.</summary>
public sealed class StoredMember
{
    private readonly FieldInfo? field;
    private readonly PropertyInfo? property;

    internal StoredMember(MemberInfo member)
    {
        field = member as FieldInfo;
        property = member as PropertyInfo;
        Name = member.Name;
        Type = field?.FieldType ?? property!.PropertyType;
    }

    public string Name { get; }
    public Type Type { get; }
    public object? Get(object target) => field is null ? property!.GetValue(target) : field.GetValue(target);

    public void Set(object target, object? value)
    {
        if (field is null) property!.SetValue(target, value);
        else field.SetValue(target, value);
    }

    private Delegate? setter, getter;

    /// <summary>Sets this value of one object without boxing: for what changes every frame.</summary>
    internal Action<T> Setter<T>(object target)
    {
        if (setter is not Action<object, T> set)
        {
            ParameterExpression o = Tree.Parameter(typeof(object)), value = Tree.Parameter(typeof(T));
            setter = set = Tree.Lambda<Action<object, T>>(Tree.Assign(Access(o), value), o, value).Compile();
        }

        return value => set(target, value);
    }

    internal Func<T> Getter<T>(object target)
    {
        if (getter is not Func<object, T> get)
        {
            var o = Tree.Parameter(typeof(object));
            getter = get = Tree.Lambda<Func<object, T>>(Access(o), o).Compile();
        }

        return () => get(target);
    }

    private MemberExpression Access(Tree o) => field is null
        ? Tree.Property(Tree.Convert(o, property!.DeclaringType!), property)
        : Tree.Field(Tree.Convert(o, field.DeclaringType!), field);
}

/// <summary>What the engine knows of a type: the members that files name, and the handlers that messages call.</summary>
public sealed class TypeTable
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, TypeTable> Tables = [];
    private static readonly Dictionary<string, Type> Named = new(StringComparer.Ordinal);
    private static readonly HashSet<Assembly> Known = [];

    private readonly Type type;
    private readonly Dictionary<string, StoredMember> byName = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Action<object, object?>?> handlers = new(StringComparer.Ordinal);

    static TypeTable() => Register(typeof(TypeTable).Assembly);

    private TypeTable(Type type)
    {
        this.type = type;
        var members = new List<StoredMember>();
        for (var t = type; t is not null && t != typeof(object); t = t.BaseType)
        {
            var own = t.GetMembers(Own).Where(IsStored).Select(m => new StoredMember(m)).ToList();
            members.InsertRange(0, own);
        }

        Members = members;
        foreach (var member in members) byName[member.Name] = member;
    }

    /// <summary>In declaration order, the base type's first.</summary>
    public IReadOnlyList<StoredMember> Members { get; }

    public StoredMember? Member(string name) => byName.GetValueOrDefault(name);

    public static TypeTable Of(Type type)
    {
        if (!Tables.TryGetValue(type, out var table)) Tables[type] = table = new(type);
        return table;
    }

    /// <summary>Makes the components, records and data assets of an assembly known to scene files by their plain names.</summary>
    public static void Register(Assembly assembly)
    {
        if (!Known.Add(assembly)) return;
        ActionPlan.Register(assembly);
        foreach (var type in assembly.GetTypes())
        {
            if (type.IsAbstract || type.IsGenericTypeDefinition || !typeof(EngineObject).IsAssignableFrom(type)) continue;
            if (!Named.TryAdd(type.Name, type)) throw new InvalidOperationException($"Files cannot tell {type} from {Named[type.Name]}");
        }
    }

    /// <summary>The type that files call by this name; nothing for an unknown one.</summary>
    public static Type? Find(string name) => Named.GetValueOrDefault(name);

    /// <summary>All types that files can name and that derive from a type.</summary>
    public static IEnumerable<Type> All<T>() => Named.Values.Where(typeof(T).IsAssignableFrom);

    /// <summary>Runs the most derived handler of a name; none is no error, and a failure ends only this call.</summary>
    public void Call(object target, string message, object? argument)
    {
        if (!handlers.TryGetValue(message, out var handler)) handlers[message] = handler = FindHandler(message);
        if (handler is null) return;
        try
        {
            handler(target, argument);
        }
        catch (Exception e)
        {
            Report.Exception(e is TargetInvocationException { InnerException: { } inner } ? inner : e, target);
        }
    }

    private Action<object, object?>? FindHandler(string name)
    {
        for (var t = type; t is not null && t != typeof(Component) && t != typeof(object); t = t.BaseType)
        {
            foreach (var method in t.GetMethods(Own))
            {
                if (method.Name != name || method.IsGenericMethod) continue;
                var parameters = method.GetParameters();
                if (parameters.Length == 0)
                {
                    if (method.ReturnType == typeof(void))
                    {
                        var open = (Action<object>)OpenCall.MakeGenericMethod(t).Invoke(null, [method])!;
                        return (target, _) => open(target);
                    }

                    return (target, _) => Watch(method.Invoke(target, null));
                }

                if (parameters is [{ ParameterType: var only }] && only == typeof(string))
                    return (target, argument) => Watch(method.Invoke(target, [argument is ClipEvent e ? e.Text : argument as string]));
                if (parameters is [{ ParameterType: var whole }] && whole == typeof(ClipEvent))
                    return (target, argument) => Watch(method.Invoke(target, [argument as ClipEvent]));
            }
        }

        return null;
    }

    private static readonly MethodInfo OpenCall = typeof(TypeTable).GetMethod(nameof(MakeOpen), BindingFlags.Static | BindingFlags.NonPublic)!;

    // A typed delegate: messages that go out every frame must allocate nothing.
    private static Action<object> MakeOpen<T>(MethodInfo method) where T : class
    {
        var call = method.CreateDelegate<Action<T>>();
        return target => call((T)target);
    }

    private static void Watch(object? result)
    {
        if (result is Task task) task.Forget();
    }

    private static bool IsStored(MemberInfo member) => member switch
    {
        FieldInfo f => !f.IsInitOnly && !typeof(Delegate).IsAssignableFrom(f.FieldType)
            && (f.IsPublic ? !f.IsDefined(typeof(NotStoredAttribute)) : f.IsDefined(typeof(StoredAttribute))),
        PropertyInfo p => p.IsDefined(typeof(StoredAttribute)),
        _ => false,
    };
}
