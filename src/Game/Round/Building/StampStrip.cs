namespace Pexil.Game;

/// <summary>A strip of paper out of one picture in thirds: a left end, a middle that repeats, a right end.</summary>
internal static class StampStrip
{
    private const float Third = 0.333f, Piece = 77 * Third, HalfHeight = 113.3f;

    /// <summary>Reaches one and a half pieces or more beyond either side of what it carries.</summary>
    public static Mesh Make(float width)
    {
        var count = (int)(width / 77 / Third);
        var half = (count + 2) / 2f;
        var pieces = count + 4;
        var (places, uv, triangles) = (new Vector3[pieces * 4], new Vector2[pieces * 4], new int[pieces * 6]);
        for (var i = 0; i < pieces; i++)
        {
            var left = (i - 1 - half) * Piece;
            var (u0, u1) = i == 0 ? (0, Third) : i == pieces - 1 ? (2 * Third, 1) : (Third, 2 * Third);
            var v = i * 4;
            (places[v], places[v + 1]) = (new(left, -HalfHeight, 0), new(left, HalfHeight, 0));
            (places[v + 2], places[v + 3]) = (new(left + Piece, -HalfHeight, 0), new(left + Piece, HalfHeight, 0));
            (uv[v], uv[v + 1], uv[v + 2], uv[v + 3]) = (new(u0, 0), new(u0, 1), new(u1, 0), new(u1, 1));
            ((ReadOnlySpan<int>)[v, v + 1, v + 3, v, v + 3, v + 2]).CopyTo(triangles.AsSpan(i * 6));
        }

        return new() { Name = "Strip", Vertices = places, UV = uv, Triangles = triangles };
    }
}
