namespace Pexil.Foundation;

/// <summary>An <see cref="Int2D"/> that takes half the room: results are formed in 32 bits, and their low 16 bits are kept.</summary>
public record struct Short2D(short X, short Y)
{
    public short X = X;
    public short Y = Y;

    public Short2D(int x, int y) : this((short)x, (short)y) { }

    public short this[int i]
    {
        readonly get => i switch { 0 => X, 1 => Y, _ => throw Int2D.InvalidIndex(i) };
        set
        {
            if (i == 0) X = value;
            else if (i == 1) Y = value;
            else throw Int2D.InvalidIndex(i);
        }
    }

    public readonly int SquaredMagnitude => X * X + Y * Y;
    public readonly float Magnitude => ToInt2D(this).Magnitude;

    public void Set(int x, int y) => this = new(x, y);

    public void Clamp(Short2D min, Short2D max)
    {
        Int2D clamped = this;
        clamped.Clamp(min, max);
        this = clamped;
    }

    public readonly short Min() => Math.Min(X, Y);
    public readonly short Max() => Math.Max(X, Y);
    public readonly Short2D Abs() => ToInt2D(this).Abs();

    public static Short2D Min(Short2D a, Short2D b) => Int2D.Min(a, b);
    public static Short2D Max(Short2D a, Short2D b) => Int2D.Max(a, b);

    /// <summary>The difference wraps around before it is measured.</summary>
    public static float Distance(Short2D a, Short2D b) => (b - a).Magnitude;

    public static int Dot(Short2D a, Short2D b) => Int2D.Dot(a, b);

    public static Short2D Floor(Vector2 v) => Int2D.Floor(v);
    public static Short2D Ceil(Vector2 v) => Int2D.Ceil(v);
    public static Short2D Round(Vector2 v) => Int2D.Round(v);

    public static Short2D operator -(Short2D a) => -ToInt2D(a);
    public static Short2D operator +(Short2D a, Short2D b) => ToInt2D(a) + ToInt2D(b);
    public static Short2D operator -(Short2D a, Short2D b) => ToInt2D(a) - ToInt2D(b);
    public static Short2D operator *(Short2D a, Short2D b) => ToInt2D(a) * ToInt2D(b);
    public static Short2D operator /(Short2D a, Short2D b) => ToInt2D(a) / ToInt2D(b);

    public static Short2D operator +(Short2D a, int n) => ToInt2D(a) + n;
    public static Short2D operator -(Short2D a, int n) => ToInt2D(a) - n;
    public static Short2D operator *(Short2D a, int n) => ToInt2D(a) * n;
    public static Short2D operator /(Short2D a, int n) => ToInt2D(a) / n;

    public static Short2D operator +(int n, Short2D a) => n + ToInt2D(a);
    public static Short2D operator -(int n, Short2D a) => n - ToInt2D(a);
    public static Short2D operator *(int n, Short2D a) => n * ToInt2D(a);
    public static Short2D operator /(int n, Short2D a) => n / ToInt2D(a);

    public static implicit operator Short2D(Int2D a) => new(a.X, a.Y);
    public static implicit operator Int2D(Short2D a) => ToInt2D(a);
    public static explicit operator Short2D(Vector2 v) => (Int2D)v;
    public static implicit operator Vector2(Short2D a) => new(a.X, a.Y);
    public static implicit operator Short2D((int X, int Y) pair) => new(pair.X, pair.Y);
    public static implicit operator (int X, int Y)(Short2D a) => (a.X, a.Y);
    public static implicit operator Short2D((short X, short Y) pair) => new(pair.X, pair.Y);
    public static implicit operator (short X, short Y)(Short2D a) => (a.X, a.Y);

    public readonly override int GetHashCode() => Doubled(X) * 33 ^ Doubled(Y);
    public readonly override string ToString() => FormattableString.Invariant($"Short2D({X}, {Y})");

    private static Int2D ToInt2D(Short2D a) => new(a.X, a.Y);

    private static int Doubled(short v) => (ushort)v | v << 16;
}
