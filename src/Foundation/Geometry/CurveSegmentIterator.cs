namespace Pexil.Foundation;

/// <summary>
/// Goes along points and gives each segment, from <see cref="Point1"/> to <see cref="Point2"/>, with the points before and after it. Where there is
/// none, the first or the last point stands in. The enumerator that it is given is not disposed.
/// </summary>
public sealed class CurveSegmentIterator<T>(IEnumerator<T> enumerator)
{
    public T Point0 = default!, Point1 = default!, Point2 = default!, Point3 = default!;

    // Whether a stretch to the last point follows even when no more points come.
    private bool nextSegment;

    public CurveSegmentIterator(IEnumerable<T> points) : this(points.GetEnumerator()) { }

    public bool MoveNext()
    {
        if (enumerator.MoveNext())
        {
            if (nextSegment)
            {
                (Point0, Point1, Point2, Point3) = (Point1, Point2, Point3, enumerator.Current);
                return true;
            }

            Point0 = Point1 = Point2 = Point3 = enumerator.Current;
            if (!enumerator.MoveNext()) return false;
            Point2 = Point3 = enumerator.Current;
            nextSegment = enumerator.MoveNext();
            if (nextSegment) Point3 = enumerator.Current;
            return true;
        }

        if (!nextSegment) return false;
        (Point0, Point1, Point2, nextSegment) = (Point1, Point2, Point3, false);
        return true;
    }
}
