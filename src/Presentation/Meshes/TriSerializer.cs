namespace Pexil.Presentation;

/// <summary>
/// Triangles as few bytes: two bits for each, and vertices numbered in the order in which a walk over the mesh meets them,
/// so that nearly every number is the one before it and one more.
/// </summary>
public static class TriSerializer
{
    // A flag in the byte that holds the width of the steps: all steps are +1, and none is written.
    private const int AllInOrder = 32;

    /// <summary>Writes triangles and brings what belongs to the vertices into their new order; unused vertices are dropped.</summary>
    public static void TrisToBytes(Vector3[] oldVert, int[] oldTriangle, out Vector3[] newVert, out byte[] newTrianglesBytes) =>
        TrisToBytes(oldVert, oldTriangle, [], out newVert, out newTrianglesBytes, out _);

    public static void TrisToBytes(
        Vector3[] oldVert, int[] oldTriangle, BoneWeight[] bw, out Vector3[] newVert, out byte[] newTrianglesBytes, out BoneWeight[] newBW)
    {
        using var stream = new MemoryStream();
        var remap = new int[oldVert.Length];
        var count = Write(stream, oldTriangle, remap);
        newVert = Remap(oldVert, remap, count);
        newBW = bw.Length == 0 ? [] : Remap(bw, remap, count);
        newTrianglesBytes = stream.ToArray();
    }

    /// <summary>Fills the new number of each old vertex, −1 for unused ones, and tells how many there are.</summary>
    public static int Write(Stream stream, int[] triangles, int[] id_remap)
    {
        if (triangles.Length / 3 > short.MaxValue) throw TooMany();
        Array.Fill(id_remap, -1);
        var (usedCount, writtenCount, previous) = (0, 0, 0);
        var (minStep, maxStep) = (int.MaxValue, int.MinValue);
        List<int> steps = [];
        List<byte> codes = [];
        TriSpanner.Deconstruct(triangles, (vertices, spanCodes) =>
        {
            foreach (var vertex in vertices)
            {
                ref var number = ref id_remap[vertex];
                if (number < 0) number = usedCount++;
                if (writtenCount++ >= 3)
                {
                    steps.Add(number - previous);
                    (minStep, maxStep) = (Math.Min(minStep, number - previous), Math.Max(maxStep, number - previous));
                }

                previous = number;
            }

            codes.AddRange(spanCodes);
        });

        // Without any step the subtraction overflows, and the width comes out as 1.
        var width = RangeBits(unchecked(maxStep - minStep + 1));
        var offset = unchecked(1 - minStep);
        if (steps.Count > short.MaxValue || steps.Count > 0 && offset > short.MaxValue) throw TooMany();
        var inOrder = steps.FindIndex(s => s != 1) is >= 0 and var first ? first : steps.Count;

        var writer = new BitWriter(stream);
        writer.Write((uint)codes.Count, 16);
        writer.Write((uint)steps.Count, 16);
        writer.Write((uint)(inOrder == steps.Count ? width | AllInOrder : width), 8);
        writer.Write((uint)offset, width > 8 ? 16 : 8);
        if (inOrder < steps.Count) writer.Write((uint)inOrder, 16);
        foreach (var code in codes) writer.Write(code, 2);
        writer.Flush();
        foreach (var step in steps[inOrder..]) writer.Write((uint)(step - minStep), width);
        writer.Flush();
        return usedCount;

        ArgumentException TooMany() => new($"{triangles.Length / 3} triangles are too many for one part", nameof(triangles));
    }

    /// <summary>Reads triangles from a place on, and moves it behind them.</summary>
    public static ushort[] Read(byte[] bytes, ref int bIndex)
    {
        var packed = new PackedBytes(bytes, bIndex);
        var triangles = Read(ref packed);
        bIndex = packed.Position;
        return triangles;
    }

    internal static ushort[] Read(ref PackedBytes bytes)
    {
        int count = bytes.Count(), steps = bytes.Count(), flags = bytes.Byte();
        var width = flags & (AllInOrder - 1);
        var minStep = 1 - (width > 8 ? bytes.Int16() : bytes.Byte());
        var inOrder = (flags & AllInOrder) != 0 ? steps : Math.Min(bytes.Count(), steps);

        var packedCodes = bytes.Bits(count, 2);
        var codes = new byte[count];
        for (var i = 0; i < codes.Length; i++) codes[i] = (byte)packedCodes[i];

        var vertices = new ushort[steps + 3];
        for (var i = 0; i < inOrder + 3; i++) vertices[i] = (ushort)i;
        var packedSteps = bytes.Bits(steps - inOrder, width);
        for (var i = inOrder + 3; i < vertices.Length; i++) vertices[i] = (ushort)(vertices[i - 1] + minStep + packedSteps[i - inOrder - 3]);
        return TriSpanner.Reconstruct(vertices, codes, count);
    }

    /// <summary>Puts what belongs to the old vertices where the new ones stand; the same array without new numbers.</summary>
    public static T[] Remap<T>(T[] src, int[]? id_remap, int vr_count)
    {
        if (id_remap is null) return src;
        var remapped = new T[vr_count];
        for (var i = 0; i < id_remap.Length; i++)
            if (id_remap[i] >= 0) remapped[id_remap[i]] = src[i];
        return remapped;
    }

    /// <summary>The bits that tell apart so many values, at least one.</summary>
    public static int RangeBits(int count) => count <= 2 ? 1 : BitOperations.Log2((uint)(count - 1)) + 1;

    public static IEnumerable<int[]> GetSubmeshes(Mesh mesh)
    {
        for (var part = 0; part < mesh.PartCount; part++) yield return mesh.GetIndices(part);
    }

    public static void SetSubmeshes(Mesh mesh, IReadOnlyList<int[]> submeshes)
    {
        mesh.PartCount = submeshes.Count;
        for (var part = 0; part < submeshes.Count; part++) mesh.SetIndices(part, submeshes[part]);
    }
}
