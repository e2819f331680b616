using Pexil.Testing;

namespace Pexil.Benchmarks;

internal static class PackedMeshes
{
    /// <summary>Two parts, since a part holds at most 32,767 triangles.</summary>
    public static double Unpacking()
    {
        const int columns = 125, rows = 100;
        List<Vector2> places = [];
        List<int> triangles = [];
        for (var x = 0; x <= columns; x++)
        {
            for (var y = 0; y <= rows; y++)
            {
                places.Add(new(x * 8, y * 8));
                var a = x * (rows + 1) + y;
                if (x < columns && y < rows) triangles.AddRange([a, a + 1, a + rows + 2, a, a + rows + 2, a + rows + 1]);
            }
        }

        var bytes = new PackedShape(accuracy: 2).Part([.. places], [.. triangles]).Part([.. places], [.. triangles]).Bytes;
        return Measure.Middle(50, () => MeshUnParser.Decode("grid", bytes));
    }
}
