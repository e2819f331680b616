using System.Reflection;

namespace Pexil.Foundation;

/// <summary>Finds types, enumeration members and methods by name.</summary>
public static class ReflectionUtils
{
    private const BindingFlags AnyMember = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    // Taken once: the game loads all its assemblies at the start.
    private static Assembly[]? assemblies;

    static ReflectionUtils() => Statics.Begin(() => assemblies = null);

    private static Assembly[] Assemblies => assemblies ??= AppDomain.CurrentDomain.GetAssemblies();

    /// <summary>The first type of a full name, with its namespace.</summary>
    public static Type? FindType(string name, bool ignoreCase = false) => FindType(name, null, ignoreCase);

    public static Type? FindType(string name, Func<Type, bool>? predicate, bool ignoreCase = false) => Assemblies
        .Select(assembly => assembly.GetType(name, throwOnError: false, ignoreCase))
        .FirstOrDefault(type => type is not null && (predicate is null || predicate(type)));

    public static IEnumerable<Type> FindTypes(Func<Type, bool> predicate) => Assemblies.SelectMany(TypesOf).Where(predicate);

    /// <summary>The classes below a class, without itself.</summary>
    public static IEnumerable<Type> GetSubclasses(Type baseType) => FindTypes(type => type.IsSubclassOf(baseType));

    public static IEnumerable<Type> GetSubclasses<T>() => GetSubclasses(typeof(T));

    /// <summary>Names and values, ascending by value taken without its sign; a value beyond 64 signed bits fails.</summary>
    public static (string Name, long Value)[] GetEnumItems(Type enumType) =>
        [.. Enum.GetNames(enumType).Zip(Enum.GetValuesAsUnderlyingType(enumType).Cast<object>(), (name, value) => (name, Convert.ToInt64(value)))];

    /// <summary>The type's name as one writes it, such as "List&lt;Int32&gt;".</summary>
    public static string GetReadableName(Type type) =>
        type.IsGenericType ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GetGenericArguments().Select(GetReadableName))}>" : type.Name;

    /// <summary>A method as a delegate; null, if there is none or it does not fit.</summary>
    public static T? GetDelegate<T>(MethodInfo? methodInfo) where T : Delegate =>
        methodInfo is null ? null : (T?)Delegate.CreateDelegate(typeof(T), methodInfo, throwOnBindFailure: false);

    public static T? GetDelegate<T>(MethodInfo? methodInfo, object? target) where T : Delegate =>
        methodInfo is null ? null : (T?)Delegate.CreateDelegate(typeof(T), target, methodInfo, throwOnBindFailure: false);

    public static T? GetDelegate<T>(Type type, string name, BindingFlags bindingflags) where T : Delegate =>
        GetDelegate<T>(type.GetMethod(name, bindingflags));

    public static T? GetDelegate<T>(Type type, string name, bool ignoreCase = false) where T : Delegate =>
        GetDelegate<T>(type, name, Flags(ignoreCase));

    /// <summary>A method of an object, tied to it unless it is static.</summary>
    public static T? GetDelegate<T>(object target, string name, BindingFlags bindingflags) where T : Delegate =>
        target.GetType().GetMethod(name, bindingflags) is not { } method ? null : method.IsStatic ? GetDelegate<T>(method) : GetDelegate<T>(method, target);

    public static T? GetDelegate<T>(object target, string name, bool ignoreCase = false) where T : Delegate =>
        GetDelegate<T>(target, name, Flags(ignoreCase));

    private static BindingFlags Flags(bool ignoreCase) => ignoreCase ? AnyMember | BindingFlags.IgnoreCase : AnyMember;

    private static Type[] TypesOf(Assembly assembly)
    {
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException e)
        {
            return [.. e.Types.OfType<Type>()];
        }
    }
}
