using System.Reflection;

namespace Pexil.Engine;

/// <summary>What a type wants to be given, found out once.</summary>
internal sealed class TypePlan
{
    internal readonly record struct Wish(Type Type, string Name, object? Id, bool IsOptional, object? Default);

    private static readonly Dictionary<Type, TypePlan> Plans = [];

    private TypePlan(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        if (!type.IsAbstract)
        {
            var constructors = type.GetConstructors(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
            Constructor = constructors.FirstOrDefault(c => c.IsDefined(typeof(InjectAttribute)))
                ?? constructors.Where(c => c.IsPublic).MaxBy(c => c.GetParameters().Length) ?? constructors.FirstOrDefault();
            Parameters = Wishes(Constructor);
        }

        var fields = new List<(FieldInfo, Wish)>();
        var methods = new List<(MethodInfo, Wish[])>();
        var line = new Stack<Type>();
        for (var t = type; t is not null && t != typeof(object) && t != typeof(Component); t = t.BaseType) line.Push(t);
        var seen = new HashSet<MethodInfo>();
        foreach (var t in line)
        {
            foreach (var field in t.GetFields(own))
                if (field.GetCustomAttribute<InjectAttribute>() is { } a) fields.Add((field, new(field.FieldType, field.Name, a.Id, a.Optional, null)));
            foreach (var method in t.GetMethods(own))
                if (method.IsDefined(typeof(InjectAttribute)) && seen.Add(method.GetBaseDefinition())) methods.Add((method, Wishes(method)));
        }

        Fields = [.. fields];
        Methods = [.. methods];
    }

    public ConstructorInfo? Constructor { get; }
    public Wish[] Parameters { get; } = [];
    public (FieldInfo Field, Wish Wish)[] Fields { get; }
    public (MethodInfo Method, Wish[] Wishes)[] Methods { get; }
    public bool WantsNothing => Fields.Length == 0 && Methods.Length == 0;

    public static TypePlan Of(Type type)
    {
        if (!Plans.TryGetValue(type, out var plan)) Plans[type] = plan = new(type);
        return plan;
    }

    private static Wish[] Wishes(MethodBase? method) => [.. method?.GetParameters().Select(p =>
    {
        var a = p.GetCustomAttribute<InjectAttribute>();
        return new Wish(p.ParameterType, p.Name ?? "", a?.Id, a?.Optional == true || p.HasDefaultValue, p.HasDefaultValue ? p.DefaultValue : null);
    }) ?? []];
}
