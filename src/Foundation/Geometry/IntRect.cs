namespace Pexil.Foundation;

/// <summary>
/// A rectangle of pixels between two corners; the second lies one past the last column and row.
/// Nothing keeps the corners in order: a flipped rectangle is what disjoint ones have in common, and what <see cref="Empty"/> starts from.
/// </summary>
public record struct IntRect
{
    /// <summary>Holds nothing yet: the first point or rectangle that is added to it is then all that it holds.</summary>
    public static readonly IntRect Empty = Between(new(int.MaxValue, int.MaxValue), new(int.MinValue, int.MinValue));

    public Int2D Min;
    public Int2D Max;

    public IntRect(Int2D position, Int2D size) => Set(position, size);
    public IntRect(int x, int y, int width, int height) : this(new(x, y), new Int2D(width, height)) { }

    public static IntRect Between(Int2D min, Int2D max) => new() { Min = min, Max = max };

    public void Set(Int2D position, Int2D size) => (Min, Max) = (position, position + size);
    public void Set(int x, int y, int width, int height) => Set(new(x, y), new(width, height));

    public readonly bool IsFlipped => Max.X < Min.X || Max.Y < Min.Y;

    public int X { readonly get => Min.X; set => Position = new(value, Min.Y); }
    public int Y { readonly get => Min.Y; set => Position = new(Min.X, value); }
    public int Width { readonly get => Max.X - Min.X; set => Max.X = Min.X + value; }
    public int Height { readonly get => Max.Y - Min.Y; set => Max.Y = Min.Y + value; }

    /// <summary>A rectangle that is moved keeps its size.</summary>
    public Int2D Position { readonly get => Min; set => Set(value, Size); }
    public Int2D Size { readonly get => Max - Min; set => Max = Min + value; }

    public readonly Int2D AbsMin => Int2D.Min(Min, Max);
    public readonly Int2D AbsMax => Int2D.Max(Min, Max);
    public readonly Int2D AbsSize => Size.Abs();
    public readonly IntRect Abs => Between(AbsMin, AbsMax);

    public readonly Vector2 Extents => (Vector2)Size * 0.5f;
    public readonly Vector2 Center => Min + Extents;
    public readonly int Area => Width * Height;

    /// <summary>The rectangle grows until the point is on its edge. The pixel that begins at that point may stay outside.</summary>
    public void Encapsulate(Int2D p) => Encapsulate(Between(p, p));
    public void Encapsulate(int x, int y) => Encapsulate(new Int2D(x, y));
    public void Encapsulate(IntRect r) => (Min, Max) = (Int2D.Min(Min, r.Min), Int2D.Max(Max, r.Max));

    public void Intersect(IntRect r) => this = Intersection(r);
    public readonly IntRect Intersection(IntRect r) => Between(Int2D.Max(Min, r.Min), Int2D.Min(Max, r.Max));

    public void Expand(Int2D d) => (Min, Max) = (Min - d, Max + d);
    public void Expand(int n) => Expand(n, n);
    public void Expand(int x, int y) => Expand(new Int2D(x, y));

    public void Move(Int2D d) => (Min, Max) = (Min + d, Max + d);
    public void Move(int x, int y) => Move(new Int2D(x, y));

    public readonly bool Contains(Int2D p, bool maxEdge = true) =>
        p.X >= Min.X && p.Y >= Min.Y && (maxEdge ? p.X <= Max.X && p.Y <= Max.Y : p.X < Max.X && p.Y < Max.Y);

    public readonly bool Contains(IntRect r) => r.Min.X >= Min.X && r.Min.Y >= Min.Y && r.Max.X <= Max.X && r.Max.Y <= Max.Y;

    /// <summary>A shared edge is enough.</summary>
    public readonly bool Overlaps(IntRect r) => !Intersection(r).IsFlipped;

    /// <summary>The largest whole rectangle inside another.</summary>
    public static IntRect Floor(Rect r) => Between(Int2D.Ceil(new(r.XMin, r.YMin)), Int2D.Floor(new(r.XMax, r.YMax)));

    /// <summary>The smallest whole rectangle around another.</summary>
    public static IntRect Ceil(Rect r) => Between(Int2D.Floor(new(r.XMin, r.YMin)), Int2D.Ceil(new(r.XMax, r.YMax)));

    /// <summary>Place and size are rounded, so that equal sizes stay equal.</summary>
    public static IntRect Round(Rect r) => new(Int2D.Round(new(r.X, r.Y)), Int2D.Round(r.Size));

    public static explicit operator IntRect(Rect r) => new((int)r.X, (int)r.Y, (int)r.Width, (int)r.Height);
    public static implicit operator Rect(IntRect r) => new(r.X, r.Y, r.Width, r.Height);
    public static implicit operator IntRect((int X, int Y, int Width, int Height) r) => new(r.X, r.Y, r.Width, r.Height);
    public static implicit operator (int X, int Y, int Width, int Height)(IntRect r) => (r.X, r.Y, r.Width, r.Height);

    public readonly override int GetHashCode() => Min.GetHashCode() * 33 ^ Max.GetHashCode();
    public readonly override string ToString() => FormattableString.Invariant($"IntRect({X}, {Y}, {Width}, {Height})");
}
