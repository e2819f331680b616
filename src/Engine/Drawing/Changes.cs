using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// The picture's dirty rectangles: what must be drawn anew, by squares of a grid. They come out as few rectangles that do not overlap.
/// </summary>
internal sealed class Changes
{
    // Along the picture's longer side: as many as a number has bits.
    private const int Squares = 64;

    private readonly ulong[] rows = new ulong[Squares];
    private readonly List<SKRectI> areas = [];
    private int squareSide = 1;

    public void Clear()
    {
        Array.Clear(rows);
        squareSide = Math.Max(1, (Math.Max(Screen.Width, Screen.Height) + Squares - 1) / Squares);
    }

    public void Add(SKRectI area)
    {
        int left = Math.Max(area.Left, 0) / squareSide, right = (Math.Min(area.Right, Screen.Width) + squareSide - 1) / squareSide;
        int top = Math.Max(area.Top, 0) / squareSide, bottom = (Math.Min(area.Bottom, Screen.Height) + squareSide - 1) / squareSide;
        if (left >= right) return;
        for (var row = top; row < bottom; row++) rows[row] |= Bits(left, right);
    }

    /// <summary>Valid until the next call.</summary>
    public List<SKRectI> Take()
    {
        areas.Clear();
        for (var row = 0; row < rows.Length; row++)
        {
            while (rows[row] != 0)
            {
                var left = BitOperations.TrailingZeroCount(rows[row]);
                var right = left + BitOperations.TrailingZeroCount(~(rows[row] >> left));
                var mask = Bits(left, right);
                var end = row;
                while (end < rows.Length && (rows[end] & mask) == mask) rows[end++] &= ~mask;
                areas.Add(new(left * squareSide, row * squareSide, Math.Min(right * squareSide, Screen.Width), Math.Min(end * squareSide, Screen.Height)));
            }
        }

        return areas;
    }

    private static ulong Bits(int from, int to) => ulong.MaxValue >> (Squares - (to - from)) << from;
}
