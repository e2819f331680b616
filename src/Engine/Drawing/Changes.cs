using SkiaSharp;

namespace Pexil.Engine;

/// <summary>The places of a picture that must be drawn anew: a few rectangles that do not touch.</summary>
internal sealed class Changes
{
    private const int Most = 6;

    private readonly List<SKRectI> areas = [];

    public int Count => areas.Count;
    public SKRectI this[int index] => areas[index];

    public void Clear() => areas.Clear();

    public void Add(SKRectI area)
    {
        if (!area.IntersectsWith(new(0, 0, Screen.Width, Screen.Height))) return;
        area.Intersect(new(0, 0, Screen.Width, Screen.Height));
        // What overlaps is drawn together, and so is whatever that then reaches.
        for (var i = areas.Count - 1; i >= 0; i--)
        {
            if (!areas[i].IntersectsWith(area)) continue;
            area.Union(areas[i]);
            areas.RemoveAt(i);
            i = areas.Count;
        }

        areas.Add(area);
        if (areas.Count > Most) JoinNearest();
    }

    private void JoinNearest()
    {
        var (one, other, least) = (0, 1, long.MaxValue);
        for (var i = 0; i < areas.Count; i++)
        {
            for (var j = i + 1; j < areas.Count; j++)
            {
                var more = Size(SKRectI.Union(areas[i], areas[j])) - Size(areas[i]) - Size(areas[j]);
                if (more < least) (one, other, least) = (i, j, more);
            }
        }

        var both = SKRectI.Union(areas[one], areas[other]);
        areas.RemoveAt(other);
        areas.RemoveAt(one);
        Add(both);
    }

    private static long Size(SKRectI area) => (long)area.Width * area.Height;
}
