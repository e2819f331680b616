namespace Pexil.Foundation;

/// <summary>A point or a size in pixels. Operators work on each component; results wrap around, and a division by zero gives zero.</summary>
public record struct Int2D(int X, int Y)
{
    public int X = X;
    public int Y = Y;

    public int this[int i]
    {
        readonly get => i switch { 0 => X, 1 => Y, _ => throw InvalidIndex(i) };
        set
        {
            if (i == 0) X = value;
            else if (i == 1) Y = value;
            else throw InvalidIndex(i);
        }
    }

    public readonly int SquaredMagnitude => X * X + Y * Y;

    /// <summary>Right also where <see cref="SquaredMagnitude"/> is too large for its 32 bits.</summary>
    public readonly float Magnitude => MathF.Sqrt((long)X * X + (long)Y * Y);

    public void Set(int x, int y) => (X, Y) = (x, y);

    /// <summary>If <paramref name="min"/> is above <paramref name="max"/>, what is below min becomes min, and all else max.</summary>
    public void Clamp(Int2D min, Int2D max) => (X, Y) = (Clamp(X, min.X, max.X), Clamp(Y, min.Y, max.Y));

    public readonly int Min() => Math.Min(X, Y);
    public readonly int Max() => Math.Max(X, Y);
    public readonly Int2D Abs() => new(X < 0 ? -X : X, Y < 0 ? -Y : Y);

    public static Int2D Min(Int2D a, Int2D b) => new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y));
    public static Int2D Max(Int2D a, Int2D b) => new(Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
    public static float Distance(Int2D a, Int2D b) => (b - a).Magnitude;
    public static int Dot(Int2D a, Int2D b) => a.X * b.X + a.Y * b.Y;

    public static Int2D Floor(Vector2 v) => new((int)MathF.Floor(v.X), (int)MathF.Floor(v.Y));
    public static Int2D Ceil(Vector2 v) => new((int)MathF.Ceiling(v.X), (int)MathF.Ceiling(v.Y));

    /// <summary>To the nearest, halves to the even neighbour.</summary>
    public static Int2D Round(Vector2 v) => new((int)MathF.Round(v.X), (int)MathF.Round(v.Y));

    public static Int2D operator -(Int2D a) => new(-a.X, -a.Y);
    public static Int2D operator +(Int2D a, Int2D b) => new(a.X + b.X, a.Y + b.Y);
    public static Int2D operator -(Int2D a, Int2D b) => new(a.X - b.X, a.Y - b.Y);
    public static Int2D operator *(Int2D a, Int2D b) => new(a.X * b.X, a.Y * b.Y);
    public static Int2D operator /(Int2D a, Int2D b) => new(Divide(a.X, b.X), Divide(a.Y, b.Y));

    public static Int2D operator +(Int2D a, int n) => a + new Int2D(n, n);
    public static Int2D operator -(Int2D a, int n) => a - new Int2D(n, n);
    public static Int2D operator *(Int2D a, int n) => a * new Int2D(n, n);
    public static Int2D operator /(Int2D a, int n) => a / new Int2D(n, n);

    public static Int2D operator +(int n, Int2D a) => new Int2D(n, n) + a;
    public static Int2D operator -(int n, Int2D a) => new Int2D(n, n) - a;
    public static Int2D operator *(int n, Int2D a) => new Int2D(n, n) * a;
    public static Int2D operator /(int n, Int2D a) => new Int2D(n, n) / a;

    public static explicit operator Int2D(Vector2 v) => new((int)v.X, (int)v.Y);
    public static implicit operator Vector2(Int2D a) => new(a.X, a.Y);
    public static implicit operator Int2D((int X, int Y) pair) => new(pair.X, pair.Y);
    public static implicit operator (int X, int Y)(Int2D a) => (a.X, a.Y);

    public readonly override int GetHashCode() => X * 33 ^ Y;
    public readonly override string ToString() => FormattableString.Invariant($"Int2D({X}, {Y})");

    internal static IndexOutOfRangeException InvalidIndex(int i) => new(FormattableString.Invariant($"Invalid index: {i}"));

    private static int Clamp(int value, int min, int max) => value < min ? min : value > max ? max : value;

    // The processor refuses both a zero divisor and the lowest number ÷ -1.
    private static int Divide(int a, int b) => b switch { 0 => 0, -1 => -a, _ => a / b };
}
