using SkiaSharp;

namespace Pexil.Engine;

/// <summary>The places of the picture that must be drawn anew, by squares of a grid. They come out as few rectangles that do not overlap.</summary>
internal sealed class Changes
{
    private const int Columns = 32;

    // A bit for each square of a row.
    private readonly uint[] rows = new uint[Columns * 2];
    private readonly List<SKRectI> areas = [];
    private int side = 1;

    public void Clear()
    {
        Array.Clear(rows);
        side = Math.Max(Math.Max(1, (Screen.Width + Columns - 1) / Columns), (Screen.Height + rows.Length - 1) / rows.Length);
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

    private static uint Bits(int from, int to) => (uint)((1ul << to) - (1ul << from));
}
