using System.Collections.Concurrent;
using System.Reflection;

namespace Pexil.Engine;

/// <summary>One dependency of a type.</summary>
internal sealed record Dependency(Type Type, string Name, object? Id, bool IsOptional, object? Default);

/// <summary>A field that is marked with <see cref="InjectAttribute"/>.</summary>
internal sealed record InjectedField(FieldInfo Field, Dependency Dependency);

/// <summary>A constructor or a marked method.</summary>
internal sealed record InjectedCall(MethodBase Method, Dependency[] Dependencies);

/// <summary>A type's dependencies, found by reflection once.</summary>
internal sealed class TypePlan
{
    private static readonly ConcurrentDictionary<Type, TypePlan> Plans = [];

    private TypePlan(Type type)
    {
        if (!type.IsAbstract && FindConstructor(type) is { } constructor) Constructor = ReadCall(constructor);
        AddMembers(type, []);
    }

    public InjectedCall? Constructor { get; }
    public List<InjectedField> Fields { get; } = [];
    public List<InjectedCall> Methods { get; } = [];

    public static TypePlan Of(Type type) => Plans.GetOrAdd(type, static t => new(t));

    /// <summary>The marked one, or else the public one that takes most.</summary>
    private static ConstructorInfo? FindConstructor(Type type)
    {
        ConstructorInfo? best = null;
        var mostParameters = -1;
        foreach (var constructor in type.GetConstructors(TypeTable.DeclaredMembers))
        {
            if (constructor.IsDefined(typeof(InjectAttribute))) return constructor;
            var count = constructor.IsPublic ? constructor.GetParameters().Length + 1 : 0;
            if (count > mostParameters) (best, mostParameters) = (constructor, count);
        }

        return best;
    }

    // Base classes come first. An overridden method is listed once, and the override is what runs.
    private void AddMembers(Type? type, HashSet<MethodInfo> listedMethods)
    {
        // Neither the runtime nor the engine asks for services.
        if (type is null || type.Assembly == typeof(object).Assembly || type.Assembly == typeof(TypePlan).Assembly) return;
        AddMembers(type.BaseType, listedMethods);
        foreach (var field in type.GetFields(TypeTable.DeclaredMembers))
        {
            if (field.GetCustomAttribute<InjectAttribute>() is { } mark)
                Fields.Add(new(field, new(field.FieldType, field.Name, mark.Id, mark.Optional, null)));
        }

        foreach (var method in type.GetMethods(TypeTable.DeclaredMembers))
            if (method.IsDefined(typeof(InjectAttribute)) && listedMethods.Add(method.GetBaseDefinition())) Methods.Add(ReadCall(method));
    }

    private static InjectedCall ReadCall(MethodBase method)
    {
        var parameters = method.GetParameters();
        var dependencies = new Dependency[parameters.Length];
        for (var i = 0; i < dependencies.Length; i++)
        {
            var p = parameters[i];
            var mark = p.GetCustomAttribute<InjectAttribute>();
            dependencies[i] = new(p.ParameterType, p.Name ?? "", mark?.Id, mark?.Optional == true || p.HasDefaultValue, p.HasDefaultValue ? p.DefaultValue : null);
        }

        return new(method, dependencies);
    }
}
