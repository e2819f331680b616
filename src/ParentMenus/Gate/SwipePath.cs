namespace Pexil.ParentMenus;

/// <summary>A line to be traced. Each of its points holds, beside x and y, which part of the way ends there: from 0 to 1.</summary>
public sealed class SwipePath(IReadOnlyList<Vector3> points)
{
    private readonly Vector3[] pathData = AddProgressInfo(points);

    public Vector3 Start => pathData[0];

    /// <summary>Cuts a line into pieces that are no longer than the resolution. Points that lie closer than half of it go into the next one.</summary>
    public static List<Vector3> Resample(IEnumerable<Vector3> points, float resolution)
    {
        var cut = new List<Vector3>();
        Vector3? pending = null;
        foreach (var point in points)
        {
            var next = point with { Z = 0 };
            if (cut.Count == 0)
            {
                cut.Add(next);
                continue;
            }

            // Points that were too close are left out: the line goes on from the last one that was kept.
            var from = cut[^1];
            var distance = Vector3.Distance(from, next);
            pending = next;
            if (distance < resolution / 2) continue;
            var count = (int)MathF.Ceiling(distance / resolution);
            for (var i = 1; i <= count; i++) cut.Add(Vector3.Lerp(from, next, (float)i / count));
            pending = null;
        }

        if (pending is { } last) cut.Add(last);
        return cut;
    }

    /// <summary>The indices of the piece on which a part of the way ends.</summary>
    public (int Start, int End) GetSegmentIndices(float progress)
    {
        var last = pathData.Length - 1;
        var end = Math.Min(pathData.InsertionSearch(progress, (wanted, point) => wanted.CompareTo(point.Z)), last);
        return end == 0 && last > 0 ? (0, 1) : (Math.Max(end - 1, 0), end);
    }

    public Vector3 PointAt(float progress)
    {
        var (start, end) = GetSegmentIndices(progress);
        var length = pathData[end].Z - pathData[start].Z;
        return Vector3.Lerp(pathData[start], pathData[end], Math.Clamp((progress - pathData[start].Z) / length, 0, 1));
    }

    /// <summary>
    /// The point of the line that is nearest to a place. It is looked for along the line, from where the progress is, so that the knob cannot jump
    /// to another part that lies nearer.
    /// </summary>
    /// <param name="reach">How far from the line the place counts.</param>
    public Vector3 FindNearestPoint(Vector2 place, float progress, float reach)
    {
        var last = pathData.Length - 1;
        var (start, end) = GetSegmentIndices(progress);
        var t = ProjectOnSegment(place, start, end);
        if (t is >= 0 and <= 1) return Vector3.Lerp(pathData[start], pathData[end], t);

        var onLine = Flat(start) + (Flat(end) - Flat(start)) * t;
        var offset = place - onLine;
        if (offset.Length() > reach) place = onLine + offset * (reach / offset.Length());
        var (nearest, _) = pathData.FindMinimum(start, point => Vector2.DistanceSquared(point.To2D(), place));
        if (nearest < start || nearest == end) (start, end) = (nearest, Math.Min(nearest + 1, last));
        else if (nearest > end || nearest == start) (start, end) = (Math.Max(nearest - 1, 0), nearest);
        return Vector3.Lerp(pathData[start], pathData[end], Math.Clamp(ProjectOnSegment(place, start, end), 0, 1));
    }

    /// <summary>0 at the start of a piece, 1 at its end, and on beyond both.</summary>
    private float ProjectOnSegment(Vector2 place, int start, int end)
    {
        var along = Flat(end) - Flat(start);
        var share = 1 / along.LengthSquared();
        return Vector2.Dot(place - Flat(start), along) * (float.IsFinite(share) ? share : 1);
    }

    private Vector2 Flat(int index) => pathData[index].To2D();

    private static Vector3[] AddProgressInfo(IReadOnlyList<Vector3> points)
    {
        var data = new Vector3[points.Count];
        var length = 0f;
        for (var i = 0; i < data.Length; i++)
        {
            if (i > 0) length += Vector2.Distance(points[i].To2D(), points[i - 1].To2D());
            data[i] = points[i] with { Z = length };
        }

        return Array.ConvertAll(data, point => point with { Z = point.Z / length });
    }
}
