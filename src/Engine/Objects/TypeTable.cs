using System.Reflection;

namespace Pexil.Engine;

/// <summary>What the engine knows of a type: the members that files name, and the handlers that messages call.</summary>
public sealed class TypeTable
{
    internal const BindingFlags DeclaredMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, TypeTable> Tables = [];
    private static readonly TypeNames Names = new(typeof(EngineObject).IsAssignableFrom);

    /// <summary>What a handler gets of a message's argument, by the type that it takes.</summary>
    private static readonly Dictionary<Type, Func<object?, object?>> Converters = new()
    {
        [typeof(string)] = static argument => argument is ClipEvent e ? e.Text : argument as string,
        [typeof(int)] = static argument => (argument as ClipEvent)?.Whole ?? 0,
        [typeof(float)] = static argument => (argument as ClipEvent)?.Fraction ?? 0,
        [typeof(ClipEvent)] = static argument => argument as ClipEvent,
    };

    private readonly Type type;
    private readonly Dictionary<string, StoredMember> byName = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Action<object, object?>?> handlers = new(StringComparer.Ordinal);

    private TypeTable(Type type)
    {
        this.type = type;
        var members = new List<StoredMember>();
        for (var t = type; t is not null && t != typeof(object); t = t.BaseType)
        {
            var declared = t.GetMembers(DeclaredMembers).Where(IsStored).Select(m => new StoredMember(m)).ToList();
            members.InsertRange(0, declared);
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

    /// <summary>Makes the components, records, data assets and graph actions of an assembly known to files by their names.</summary>
    public static void Register(Assembly assembly) => TypeNames.Add(assembly);

    /// <summary>Makes an assembly known that is only loaded when a file names a type that no registered one has.</summary>
    public static void RegisterFallback(string assembly) => TypeNames.AddFallback(assembly);

    /// <summary>The type that files call by this name; null for an unknown one.</summary>
    public static Type? Find(string name) => Names.Find(name);

    /// <summary>Why a name finds nothing.</summary>
    internal static string Missing(string kind, string name) => Names.Missing(kind, name);

    /// <summary>Runs the most derived handler of a name; none is no error, and a failure ends only this call.</summary>
    public void Call(object target, string message, object? argument)
    {
        if (HandlerOf(message) is not { } handler) return;
        try
        {
            handler(target, argument);
        }
        catch (Exception e)
        {
            Report.Exception(e is TargetInvocationException { InnerException: { } inner } ? inner : e, target);
        }
    }

    public bool Answers(string message) => HandlerOf(message) is not null;

    private Action<object, object?>? HandlerOf(string message)
    {
        if (!handlers.TryGetValue(message, out var handler)) handlers[message] = handler = FindHandler(message);
        return handler;
    }

    private Action<object, object?>? FindHandler(string name)
    {
        for (var t = type; t is not null && t != typeof(Component) && t != typeof(object); t = t.BaseType)
        {
            foreach (var method in t.GetMethods(DeclaredMembers))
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

                    return (target, _) => Watch(target, method.Invoke(target, null));
                }

                if (parameters is [var only] && Converters.TryGetValue(only.ParameterType, out var convert))
                    return (target, argument) => Watch(target, method.Invoke(target, [convert(argument)]));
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

    private static void Watch(object target, object? result)
    {
        if (result is Task task) task.Forget(target);
    }

    private static bool IsStored(MemberInfo member) => member switch
    {
        FieldInfo f => !f.IsInitOnly && IsStoredField(f),
        PropertyInfo p => p.IsDefined(typeof(StoredAttribute)),
        _ => false,
    };

    internal static bool IsStoredField(FieldInfo f) =>
        (f.IsPublic ? !f.IsDefined(typeof(NotStoredAttribute)) : f.IsDefined(typeof(StoredAttribute))) && !typeof(Delegate).IsAssignableFrom(f.FieldType);
}
