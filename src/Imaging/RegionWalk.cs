namespace Pexil.Imaging;

/// <summary>Goes through the positions of a region row by row, or column by column, from its first corner towards the second, which is not reached. A flipped region is walked backwards.</summary>
internal struct RegionWalk
{
    private readonly Int2D first, end, step;
    private readonly bool byColumns;
    private Int2D at;

    public RegionWalk(IntRect region, bool byColumns = false)
    {
        this.byColumns = byColumns;
        (first, end) = (Turned(region.Min), Turned(region.Max));
        // A region without columns becomes one without rows, at which the walk ends at once.
        if (first.X == end.X) end = new(first.X + 1, first.Y);
        step = new(first.X < end.X ? 1 : -1, first.Y < end.Y ? 1 : -1);
        at = new(first.X - step.X, first.Y);
    }

    public readonly Int2D Current => Turned(at);

    public readonly RegionWalk GetEnumerator() => this;

    public bool MoveNext()
    {
        at.X += step.X;
        if (at.X == end.X) at = new(first.X, at.Y + step.Y);
        return at.Y != end.Y;
    }

    private readonly Int2D Turned(Int2D p) => byColumns ? new(p.Y, p.X) : p;
}
