namespace Pexil.Presentation;

/// <summary>
/// Walks over triangles from neighbour to neighbour, so that each brings one new vertex, and finds them again from that walk.
/// Corner 3t + k is corner k of triangle t, and stands for the edge opposite to it.
/// </summary>
public static class TriSpanner
{
    // After a triangle (d, b, e) the walk goes on over its edge (d, e), over (e, b), over both or over none.
    private const int First = 2, Second = 1;

    /// <summary>For each corner the one across its edge, or −1 where the mesh ends.</summary>
    public static int[] BuildAdjacency(int[] tris)
    {
        const int matched = -1;
        var adjacent = new int[tris.Length];
        var expected = new Dictionary<long, int>(tris.Length);
        for (var corner = 0; corner < tris.Length; corner++)
        {
            adjacent[corner] = -1;
            int a = tris[Turn(corner, 1)], b = tris[Turn(corner, 2)];
            if (expected.TryGetValue(Edge(a, b), out var other) && other != matched)
            {
                expected[Edge(a, b)] = matched;
                (adjacent[corner], adjacent[other]) = (other, corner);
            }
            else if (other == matched || !expected.TryAdd(Edge(b, a), corner)) throw new ArgumentException("Mesh is non-manifold!");
        }

        return adjacent;

        static long Edge(int from, int to) => (long)from << 32 | (uint)to;
    }

    /// <summary>A corner at the mesh's end, or any one of a closed mesh; −1 when every triangle is done.</summary>
    public static int FindStartEdge(int[] adjs, bool[] done)
    {
        var last = -1;
        for (var t = 0; t < done.Length; t++)
        {
            if (done[t]) continue;
            last = t * 3;
            for (var corner = last; corner < last + 3; corner++)
                if (adjs[corner] < 0) return corner;
        }

        return last;
    }

    /// <summary>Calls back for each walk with its vertices and with one code for each triangle.</summary>
    public static void Deconstruct(int[] tris, Action<List<int>, List<byte>> callback)
    {
        var adjacent = BuildAdjacency(tris);
        var visited = new bool[tris.Length / 3];
        var branches = new Queue<(int Code, int Corner)>();
        for (var corner = FindStartEdge(adjacent, visited); corner >= 0; corner = FindStartEdge(adjacent, visited))
        {
            List<int> vq = [tris[Turn(corner, 1)], tris[Turn(corner, 2)]];
            List<byte> hq = [];
            while (corner >= 0)
            {
                vq.Add(tris[corner]);
                visited[corner / 3] = true;
                int first = OpenNeighbor(Turn(corner, 2)), second = OpenNeighbor(Turn(corner, 1));
                hq.Add((byte)((first >= 0 ? First : 0) | (second >= 0 ? Second : 0)));
                if (first >= 0 && second >= 0) branches.Enqueue((hq.Count - 1, second));
                corner = first >= 0 ? first : second;
                while (corner < 0 && branches.TryDequeue(out var branch))
                {
                    // Another way has led there meanwhile.
                    if (visited[branch.Corner / 3]) hq[branch.Code] = First;
                    else corner = branch.Corner;
                }
            }

            callback(vq, hq);
        }

        int OpenNeighbor(int edge) => adjacent[edge] is >= 0 and var other && !visited[other / 3] ? other : -1;
    }

    /// <summary>The triangles of all walks, one after another.</summary>
    public static ushort[] Reconstruct(ReadOnlySpan<ushort> vq, ReadOnlySpan<byte> hq, int count)
    {
        var triangles = new ushort[count * 3];
        var branches = new Queue<int>();
        ushort d = 0, b = 0;
        var begins = true;
        var nextVertex = 0;
        for (var p = 0; p < triangles.Length; p += 3)
        {
            if (nextVertex + (begins ? 3 : 1) > vq.Length) throw new ArgumentOutOfRangeException(nameof(vq), $"{count} triangles need more than {vq.Length} vertices");
            if (begins) (d, b) = (vq[nextVertex++], vq[nextVertex++]);
            var e = vq[nextVertex++];
            (triangles[p], triangles[p + 1], triangles[p + 2]) = (d, b, e);
            var code = hq[p / 3];
            begins = false;
            if ((code & First) != 0)
            {
                if ((code & Second) != 0) branches.Enqueue(p);
                b = e;
            }
            else if ((code & Second) != 0) d = e;
            else if (branches.TryDequeue(out var from)) (d, b) = (triangles[from + 2], triangles[from + 1]);
            else begins = true;
        }

        return triangles;
    }

    /// <summary>The corner so many steps further in the same triangle.</summary>
    private static int Turn(int corner, int steps) => corner - corner % 3 + (corner + steps) % 3;
}
