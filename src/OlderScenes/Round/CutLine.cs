namespace Pexil.OlderScenes;

/// <summary>Where a line leaves a picture whose corners are (0, 0) and (1, 1).</summary>
internal static class CutLine
{
    /// <summary>The left end first; an upright line has its lower end first if its slope is positive.</summary>
    public static (Vector2 First, Vector2 Second) Ends(Vector2 through, float slope)
    {
        var (below, above) = (slope < 0 ? 1 : 0, slope < 0 ? 0 : 1);
        if (float.IsInfinity(slope)) return (new(through.X, below), new(through.X, above));
        return (End(below, 0), End(above, 1));

        // Through the upper or lower edge, or else through the side.
        Vector2 End(float edge, float side)
        {
            var x = through.X + (edge - through.Y) / slope;
            return x is > 0 and < 1 ? new(x, edge) : new(side, through.Y + slope * (side - through.X));
        }
    }
}
