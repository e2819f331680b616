using System.Linq.Expressions;
using System.Reflection;
using Tree = System.Linq.Expressions.Expression;

namespace Pexil.Engine;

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
        // Only fields need code of their own, which takes long to make.
        if (property is not null) return property.SetMethod!.CreateDelegate<Action<T>>(target);
        if (setter is not Action<object, T> set)
        {
            ParameterExpression o = Tree.Parameter(typeof(object)), value = Tree.Parameter(typeof(T));
            setter = set = Tree.Lambda<Action<object, T>>(Tree.Assign(Access(o), value), o, value).Compile();
        }

        return value => set(target, value);
    }

    internal Func<T> Getter<T>(object target)
    {
        if (property is not null) return property.GetMethod!.CreateDelegate<Func<T>>(target);
        if (getter is not Func<object, T> get)
        {
            var o = Tree.Parameter(typeof(object));
            getter = get = Tree.Lambda<Func<object, T>>(Access(o), o).Compile();
        }

        return () => get(target);
    }

    private MemberExpression Access(Tree o) => Tree.Field(Tree.Convert(o, field!.DeclaringType!), field);
}
