namespace Pexil.Presentation;

/// <summary>
/// Reads a flat shape of several layers. Places are offsets of a few bits from each part's own corner; texture coordinates are not
/// stored but follow from the part's gradient.
/// </summary>
internal ref struct PackedMesh(ReadOnlySpan<byte> file)
{
    private const int HasAccuracy = 128, HasBones = 64;

    private PackedBytes bytes = new(file);
    private int accuracy, boneCountBits;

    /// <summary>0: no gradients; 1: linear ones; 2: linear and radial ones, told apart by the second texture coordinates.</summary>
    private int meshType;

    private Vector3[] vertices = [];
    private Vector2[] uv = [], uv2 = [];
    private BoneWeight[] boneWeights = [];

    public Mesh Read()
    {
        var flags = bytes.Byte();
        meshType = flags & 3;
        if (meshType == 3) throw new InvalidDataException("there are no packed meshes of type 3");
        if ((flags & HasAccuracy) != 0) accuracy = bytes.Byte();
        var isSkinned = (flags & HasBones) != 0;
        var poses = isSkinned ? ReadBindPoses() : [];
        boneCountBits = poses.Length < 2 ? 0 : BitOperations.Log2((uint)(poses.Length - 1)) + 1;

        var vertexCount = bytes.Count();
        vertices = new Vector3[vertexCount];
        if (isSkinned) boneWeights = new BoneWeight[vertexCount];
        if (meshType >= 1) uv = new Vector2[vertexCount];
        if (meshType == 2) uv2 = new Vector2[vertexCount];

        var partCount = bytes.Count();
        PackedBits types = default, indices = default;
        if (meshType > 0)
        {
            types = bytes.Bits(partCount, meshType);
            var width = bytes.Byte();
            if (width == 0 && partCount > 0) throw new InvalidDataException("the packed mesh numbers its gradients with 0 bits");
            indices = bytes.Bits(partCount, width);
        }

        List<int> triangles = [];
        for (int part = 0, first = 0; part < partCount; part++)
            first += meshType == 0 ? ReadMeshPart(first, 0, 0, triangles) : ReadMeshPart(first, types[part], indices[part], triangles);
        var mesh = new Mesh { Vertices = vertices, Triangles = [.. triangles], BoneWeights = boneWeights, BindPoses = poses };
        if (meshType >= 1) mesh.UV = uv;
        if (meshType == 2) mesh.SetUV(1, uv2);
        return mesh;
    }

    private Matrix[] ReadBindPoses()
    {
        var poses = new Matrix[bytes.Byte()];
        for (var i = 0; i < poses.Length; i++)
        {
            float m00 = bytes.Float(), m10 = bytes.Float(), m01 = bytes.Float(), m11 = bytes.Float();
            poses[i] = Matrix.Identity with { M00 = m00, M10 = m10, M01 = m01, M11 = m11, M03 = bytes.Float(), M13 = bytes.Float() };
        }

        return poses;
    }

    /// <summary>Tells how many vertices the part has.</summary>
    private int ReadMeshPart(int first, int gradType, int gradIndex, List<int> triangles)
    {
        var z = -bytes.Byte() / 100f;
        var count = bytes.Count();
        if (count > vertices.Length - first) throw new ArgumentOutOfRangeException(nameof(file), $"the parts of the packed mesh have more than its {vertices.Length} vertices");
        var gradient = Gradient.Read(ref bytes, gradType);

        float left = bytes.Int16() / 8f, bottom = bytes.Int16() / 8f;
        int widthX = accuracy + bytes.Byte(), widthY = accuracy + bytes.Byte();
        var mult = MathF.ScaleB(1, -accuracy);
        PackedBits x = bytes.Bits(count, widthX), y = bytes.Bits(count, widthY);
        for (var i = 0; i < count; i++) vertices[first + i] = new(left + x[i] * mult, bottom + y[i] * mult, z);
        if (boneWeights.Length > 0) ReadBoneWeights(boneWeights.AsSpan(first, count));

        for (var i = first; i < first + count && meshType > 0 && gradType < 3; i++)
        {
            var place = gradient.At(vertices[i].To2D());
            uv[i] = meshType == 1 ? new(place.X, gradIndex) : place;
            if (meshType == 2) uv2[i] = new(gradType - 1, gradIndex);
        }

        foreach (var corner in TriSerializer.Read(ref bytes))
        {
            if (corner >= count) throw new ArgumentOutOfRangeException(nameof(file), $"a triangle of the packed mesh asks for vertex {corner} of {count}");
            triangles.Add(first + corner);
        }

        return count;
    }

    private void ReadBoneWeights(Span<BoneWeight> weights)
    {
        var further = bytes.Bits(weights.Length, 2);
        var total = weights.Length;
        for (var i = 0; i < weights.Length; i++) total += further[i];
        var bones = bytes.Bits(total, boneCountBits);
        var nextBone = 0;
        for (var i = 0; i < weights.Length; i++)
        {
            // The last share is what the others leave.
            var remainingWeight = 1f;
            var weight = new BoneWeight(0, Weight0: 0);
            for (var k = 0; k <= further[i]; k++)
            {
                var boneWeight = k < further[i] ? bytes.Byte() / 255f : remainingWeight;
                remainingWeight -= boneWeight;
                weight = weight.Set(k, bones[nextBone++], boneWeight);
            }

            weights[i] = weight;
        }
    }
}

/// <summary>Where a part's colours begin and how far they reach.</summary>
internal readonly record struct Gradient(Vector2 Center, Vector2 Across, Vector2 Up)
{
    /// <summary>0: one colour; 1: along a line; from 2 on in an ellipse.</summary>
    public static Gradient Read(ref PackedBytes bytes, int type)
    {
        if (type == 0) return default;
        Vector2 center = bytes.Place(), vr = bytes.Place();
        if (type == 1) return new(center, vr / vr.LengthSquared(), default);
        var vu = bytes.Place();
        var area = vr.X * vu.Y - vr.Y * vu.X;
        return new(center, new Vector2(vu.Y, -vu.X) / area, new Vector2(-vr.Y, vr.X) / area);
    }

    public Vector2 At(Vector2 p) => new(Vector2.Dot(p - Center, Across), Vector2.Dot(p - Center, Up));
}
