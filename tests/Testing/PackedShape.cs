namespace Pexil.Testing;

/// <summary>Writes packed meshes for the tests: the game has none of its own, and no tool that makes them.</summary>
public sealed class PackedShape(int accuracy = 0, int meshType = 0, int bones = 0)
{
    private readonly List<(Action<BinaryWriter> Write, int Vertices, int Gradient, int Index)> parts = [];

    /// <summary>A part of triangles, its vertices moved to the order in which the triangles meet them.</summary>
    public PackedShape Part(Vector2[] places, int[] triangles, int depth = 0, int gradient = 0, int index = 0, short[]? vectors = null, Action<BinaryWriter>? weights = null)
    {
        TriSerializer.TrisToBytes(Array.ConvertAll(places, p => new Vector3(p, 0)), triangles, out var vertices, out var packed);
        parts.Add((file =>
        {
            file.Write((byte)depth);
            file.Write((short)vertices.Length);
            foreach (var number in vectors ?? []) file.Write(number);
            float left = MathF.Floor(vertices.Min(v => v.X)), bottom = MathF.Floor(vertices.Min(v => v.Y));
            file.Write((short)(left * 8));
            file.Write((short)(bottom * 8));
            int[] x = Offsets(v => v.X - left), y = Offsets(v => v.Y - bottom);
            int widthX = Width(x), widthY = Width(y);
            file.Write((byte)(widthX - accuracy));
            file.Write((byte)(widthY - accuracy));
            Bits(file, x, widthX);
            Bits(file, y, widthY);
            weights?.Invoke(file);
            file.Write(packed);
        }, vertices.Length, gradient, index));
        return this;

        int[] Offsets(Func<Vector3, float> side) => Array.ConvertAll(vertices, v => (int)MathF.Round(side(v) * (1 << accuracy)));
        int Width(int[] values) => Math.Max(TriSerializer.RangeBits(values.Max() + 1), accuracy);
    }

    public byte[] Bytes
    {
        get
        {
            using var stream = new MemoryStream();
            using var file = new BinaryWriter(stream);
            file.Write((byte)(128 | (bones > 0 ? 64 : 0) | meshType));
            file.Write((byte)accuracy);
            if (bones > 0) file.Write((byte)bones);
            for (var i = 0; i < bones; i++)
                foreach (var number in (float[])[1, 0, 0, 1, -10 * i, 0]) file.Write(number);
            file.Write((short)parts.Sum(p => p.Vertices));
            file.Write((short)parts.Count);
            if (meshType > 0)
            {
                Bits(file, [.. parts.Select(p => p.Gradient)], meshType);
                file.Write((byte)3);
                Bits(file, [.. parts.Select(p => p.Index)], 3);
            }

            foreach (var part in parts) part.Write(file);
            return stream.ToArray();
        }
    }

    public static void Bits(BinaryWriter file, int[] values, int width)
    {
        file.Flush();
        var bits = new BitWriter(file.BaseStream);
        foreach (var value in values) bits.Write((uint)value, width);
        bits.Flush();
    }
}
