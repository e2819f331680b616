using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Pexil.Engine;

public enum ValueKind { Object, Bool, Int, Float, Text, Vector2, Vector3, Color }

/// <summary>A value of any kind that graphs know, without boxing numbers.</summary>
public readonly struct Value
{
    private readonly double number;
    private readonly Vector4 vector;
    private readonly object? thing;

    private Value(ValueKind kind, double number = 0, Vector4 vector = default, object? thing = null) =>
        (Kind, this.number, this.vector, this.thing) = (kind, number, vector, thing);

    public ValueKind Kind { get; }

    public static Value Of(bool v) => new(ValueKind.Bool, v ? 1 : 0);
    public static Value Of(int v) => new(ValueKind.Int, v);
    public static Value Of(double v) => new(ValueKind.Float, v);
    public static Value Of(string? v) => new(ValueKind.Text, thing: v ?? "");
    public static Value Of(Vector2 v) => new(ValueKind.Vector2, vector: new(v, 0, 0));
    public static Value Of(Vector3 v) => new(ValueKind.Vector3, vector: new(v, 0));
    public static Value Of(Color v) => new(ValueKind.Color, vector: new(v.R, v.G, v.B, v.A));

    /// <summary>An object, an asset, a list, or null.</summary>
    public static Value OfObject(object? v) => new(ValueKind.Object, thing: v);

    public static Value From<T>(T v)
    {
        if (typeof(T) == typeof(bool)) return Of(Unsafe.As<T, bool>(ref v));
        if (typeof(T) == typeof(int)) return Of(Unsafe.As<T, int>(ref v));
        if (typeof(T) == typeof(float)) return Of((double)Unsafe.As<T, float>(ref v));
        if (typeof(T) == typeof(double)) return Of(Unsafe.As<T, double>(ref v));
        if (typeof(T) == typeof(Vector2)) return Of(Unsafe.As<T, Vector2>(ref v));
        if (typeof(T) == typeof(Vector3)) return Of(Unsafe.As<T, Vector3>(ref v));
        if (typeof(T) == typeof(Color)) return Of(Unsafe.As<T, Color>(ref v));
        return v switch
        {
            string text => Of(text),
            bool or int or float or double or long or Vector2 or Vector3 or Color => FromBox(v),
            _ => OfObject(v),
        };
    }

    private static Value FromBox(object v) => v switch
    {
        bool b => Of(b),
        int i => Of(i),
        long l => Of((int)l),
        float f => Of((double)f),
        double d => Of(d),
        Vector2 a => Of(a),
        Vector3 a => Of(a),
        _ => Of((Color)v),
    };

    public double Number => Kind switch
    {
        ValueKind.Text => double.TryParse((string)thing!, CultureInfo.InvariantCulture, out var n) ? n : 0,
        ValueKind.Vector2 or ValueKind.Vector3 or ValueKind.Color => vector.X,
        _ => number,
    };

    public Vector3 Vector => Kind is ValueKind.Vector2 or ValueKind.Vector3 or ValueKind.Color ? new(vector.X, vector.Y, vector.Z) : new((float)number);

    public float Part(int axis) => vector[axis];

    /// <summary>The object or asset, unless it has been destroyed.</summary>
    public object? Thing => thing is EngineObject { IsDestroyed: true } ? null : thing;

    public bool IsTrue => Kind switch
    {
        ValueKind.Object => Thing is not null,
        ValueKind.Text => (string)thing! != "",
        ValueKind.Vector2 or ValueKind.Vector3 or ValueKind.Color => vector != Vector4.Zero,
        _ => number != 0,
    };

    public string Text => Kind switch
    {
        ValueKind.Text => (string)thing!,
        ValueKind.Object => Thing is EngineObject o ? o.Name : Thing?.ToString() ?? "",
        ValueKind.Bool => number != 0 ? "True" : "False",
        ValueKind.Vector2 or ValueKind.Vector3 or ValueKind.Color => vector.ToString("G", CultureInfo.InvariantCulture),
        _ => number.ToString("0.######", CultureInfo.InvariantCulture),
    };

    public T? To<T>()
    {
        if (typeof(T) == typeof(bool)) return As(IsTrue);
        if (typeof(T) == typeof(int)) return As((int)Number);
        if (typeof(T) == typeof(float)) return As((float)Number);
        if (typeof(T) == typeof(double)) return As(Number);
        if (typeof(T) == typeof(Vector2)) return As(new Vector2(Vector.X, Vector.Y));
        if (typeof(T) == typeof(Vector3)) return As(Vector);
        if (typeof(T) == typeof(Color)) return As(new Color(vector.X, vector.Y, vector.Z, vector.W));
        if (typeof(T) == typeof(string)) return (T)(object)Text;
        if (Thing is T fits) return fits;
        return Thing switch
        {
            SceneObject o when typeof(T) == typeof(Transform) => (T)(object)o.Transform,
            SceneObject o when typeof(Component).IsAssignableFrom(typeof(T)) => (T?)(object?)o.Get(typeof(T)),
            Component c when typeof(T) == typeof(SceneObject) => (T)(object)c.Owner,
            _ => default,
        };

        static T As<TValue>(TValue v) => Unsafe.As<TValue, T>(ref v);
    }

    /// <summary>The same value as another kind, as a variable of that kind keeps it.</summary>
    public Value As(ValueKind kind) => kind == Kind ? this : kind switch
    {
        ValueKind.Bool => Of(IsTrue),
        ValueKind.Int => Of((int)Number),
        ValueKind.Float => Of(Number),
        ValueKind.Text => Of(Text),
        ValueKind.Vector2 => Of(new Vector2(Vector.X, Vector.Y)),
        ValueKind.Vector3 => Of(Vector),
        ValueKind.Color => new(ValueKind.Color, vector: Kind == ValueKind.Color ? vector : new(Vector, 1)),
        _ => Kind == ValueKind.Object ? this : OfObject(Boxed),
    };

    private object? Boxed => Kind switch
    {
        ValueKind.Text => thing,
        ValueKind.Bool => IsTrue,
        ValueKind.Int => (int)number,
        ValueKind.Float => (float)number,
        _ => Vector,
    };

    public static bool Same(in Value a, in Value b)
    {
        if (a.Kind == ValueKind.Object || b.Kind == ValueKind.Object) return Equals(a.Thing, b.Thing);
        if (a.Kind == ValueKind.Text || b.Kind == ValueKind.Text) return a.Text == b.Text;
        return a.vector == b.vector && a.number == b.number;
    }

    public override string ToString() => Text;
}

/// <summary>A named place for a value of one kind.</summary>
public sealed class Variable(string name, Value value)
{
    private Value value = value;

    public string Name => name;
    public ValueKind Kind => value.Kind;

    public Value Value
    {
        get => value;
        set => this.value = value.As(this.value.Kind);
    }

    internal Variable Copy() => new(name, value.Thing is IList list and not Array ? Value.OfObject(Activator.CreateInstance(list.GetType(), list)) : value);
}
