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
    private int side = 1;

    public void Clear()
    {
        Array.Clear(rows);
        side = Math.Max(1, (Math.Max(Screen.Width, Screen.Height) + Squares - 1) / Squares);
    }

    public void Add(SKRectI area)
    {
        int left = Math.Max(area.Left, 0) / side, right = (Math.Min(area.Right, Screen.Width) + side - 1) / side;
        int top = Math.Max(area.Top, 0) / side, bottom = (Math.Min(area.Bottom, Screen.Height) + side - 1) / side;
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
                var run = Bits(left, right);
                var end = row;
                while (end < rows.Length && (rows[end] & run) == run) rows[end++] &= ~run;
                areas.Add(new(left * side, row * side, Math.Min(right * side, Screen.Width), Math.Min(end * side, Screen.Height)));
            }
        }

        return areas;
    }

    private static ulong Bits(int from, int to) => ulong.MaxValue >> (Squares - (to - from)) << from;
}
