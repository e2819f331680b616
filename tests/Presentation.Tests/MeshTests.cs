namespace Pexil.Presentation.Tests;

public sealed class MeshTests : GameTest
{
    private static readonly Vector2[] Square = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
    private static readonly int[] TwoTriangles = [0, 1, 2, 0, 2, 3];

    private static Vector2[] Box(float x, float y, float width, float height) => Array.ConvertAll(Square, p => new Vector2(x + p.X * width, y + p.Y * height));

    private static Mesh Decode(byte[] bytes) => MeshUnParser.Decode("shape", bytes);

    // The triangle codec -----------------------------------------------------------------------------------------------

    [Theory]
    [InlineData(new[] { 0, 1, 2 }, "01000000210200", new[] { 2, 0, 1 })]
    [InlineData(new[] { 0, 1, 2, 2, 1, 3 }, "02000100210002", new[] { 1, 2, 0, 3 })]
    public void Triangles_have_their_known_bytes(int[] triangles, string bytes, int[] order)
    {
        var stream = new MemoryStream();
        // One vertex that nobody uses.
        var remap = new int[order.Length + 1];
        Assert.Equal(order.Length, TriSerializer.Write(stream, triangles, remap));
        Assert.Equal(bytes, Convert.ToHexString(stream.ToArray()));
        Assert.Equal([.. order, -1], remap);
        var at = 0;
        Assert.Equal(triangles.Length, TriSerializer.Read(stream.ToArray(), ref at).Length);
        Assert.Equal(stream.Length, at);
    }

    [Fact]
    public void Any_mesh_comes_back_with_its_triangles_and_their_winding()
    {
        var random = new Random(5);
        for (var run = 0; run < 200; run++)
        {
            // A grid with holes; rolled up into a ring or a closed surface in two of three runs.
            int width = random.Next(1, 12), height = random.Next(1, 12), roll = run % 3;
            List<int> triangles = [];
            for (var x = 0; x < width; x++)
            {
                for (var y = 0; y < height; y++)
                {
                    if (roll < 2 && random.Next(4) == 0) continue;
                    int a = At(x, y), b = At(x, y + 1), c = At(x + 1, y + 1), d = At(x + 1, y);
                    triangles.AddRange(random.Next(2) == 0 ? [a, b, c, a, c, d] : [a, b, d, b, c, d]);
                }
            }

            if (roll > 0 && (width < 3 || roll == 2 && height < 3)) continue;
            var places = new Vector3[(width + 1) * (height + 1)];
            for (var i = 0; i < places.Length; i++) places[i] = new(i, 0, 0);
            TriSerializer.TrisToBytes(places, [.. triangles], out var moved, out var bytes);
            var at = 0;
            var back = TriSerializer.Read(bytes, ref at);
            Assert.Equal(bytes.Length, at);
            Assert.Equal(Turned(triangles), Turned([.. back.Select(i => (int)moved[i].X)]));

            int At(int x, int y) => (roll > 0 ? x % width : x) * (height + 1) + (roll > 1 ? y % height : y);
        }

        // Each triangle from its smallest corner on, so that only its winding is left.
        static List<(int, int, int)> Turned(List<int> all) => [.. all.Chunk(3).Select(t => Array.IndexOf(t, t.Min()) is var i ? (t[i], t[(i + 1) % 3], t[(i + 2) % 3]) : default).Order()];
    }

    [Fact]
    public void What_cannot_be_written_says_so_and_writes_nothing()
    {
        var stream = new MemoryStream();
        foreach (var wrong in (int[][])[[0, 1, 2, 0, 1, 3], [0, 1, 2, 1, 0, 3, 0, 1, 4]])
            Assert.Equal("Mesh is non-manifold!", Assert.Throws<ArgumentException>(() => TriSerializer.Write(stream, wrong, new int[5])).Message);
        var tooMany = Enumerable.Range(0, 3 * 32768).ToArray();
        Assert.Throws<ArgumentException>(() => TriSerializer.Write(stream, tooMany, new int[tooMany.Length]));
        var bits = new BitWriter(stream);
        Assert.Equal("n", Assert.Throws<ArgumentOutOfRangeException>(() => bits.Write(1, 33)).ParamName);
        Assert.Equal(0, stream.Length);
        bits.Write(0x1234, 16);
        bits.Write(1, 3);
        bits.Write(uint.MaxValue, 32);
        bits.Close();
        Assert.Equal("3412F9FFFFFF07", Convert.ToHexString(stream.ToArray()));
    }

    // The file format --------------------------------------------------------------------------------------------------

    [Fact]
    public void A_file_of_one_triangle_is_read()
    {
        var mesh = Decode(Convert.FromHexString("0003000100" + "0A0300" + "000000000101" + "0204" + "01000000210200"));
        Assert.Equal([new(0, 0, -0.1f), new(1, 0, -0.1f), new(0, 1, -0.1f)], mesh.Vertices);
        Assert.Equal([0, 1, 2], mesh.Triangles);
        Assert.Empty(mesh.UV);
    }

    [Fact]
    public void Parts_have_places_gradients_and_bones()
    {
        var mesh = Decode(new PackedShape(accuracy: 3, meshType: 2)
            .Part(Box(-2, 0, 2.125f, 1), TwoTriangles, depth: 5, gradient: 0, index: 5)
            .Part(Box(0, 0, 4, 8), TwoTriangles, gradient: 1, index: 1, vectors: [0, 0, 0, 8])
            .Part(Box(3, 3, 2, 4), TwoTriangles, gradient: 2, index: 2, vectors: [3, 3, 2, 0, 0, 4])
            .Part(Box(0, 0, 1, 1), TwoTriangles, gradient: 3, index: 3, vectors: [0, 0, 1, 0, 0, 1]).Bytes);
        Assert.Equal(16, mesh.Vertices.Length);
        Assert.Equal(0.125f, mesh.Vertices[..4].Max(v => v.X));
        Assert.Equal((-0.05f, 4, 15), (mesh.Vertices[0].Z, mesh.Triangles[6], mesh.Triangles.Max()));
        for (var i = 0; i < 16; i++)
        {
            var v = mesh.Vertices[i];
            (Vector2 uv, Vector2 kind) = (i / 4) switch
            {
                0 => (default(Vector2), new Vector2(-1, 5)),
                1 => (new Vector2(v.Y / 8, 0), new Vector2(0, 1)),
                2 => (new Vector2((v.X - 3) / 2, (v.Y - 3) / 4), new Vector2(1, 2)),
                _ => (default(Vector2), default(Vector2)),
            };
            Assert.Equal((uv, kind), (mesh.UV[i], mesh.GetUV(1)[i]));
        }

        mesh = Decode(new PackedShape(meshType: 1).Part(Square, TwoTriangles, index: 5).Bytes);
        Assert.All(mesh.UV, uv => Assert.Equal(new(0, 5), uv));
        Assert.Empty(mesh.GetUV(1));

        mesh = Decode(new PackedShape(bones: 3).Part(Square[..3], [0, 1, 2], weights: file =>
        {
            PackedShape.Bits(file, [2, 0, 1], 2);
            PackedShape.Bits(file, [2, 1, 0, 1, 0, 2], 2);
            file.Write([128, 64, 51]);
        }).Bytes);
        Assert.Equal(new(2, 1, 0, 0, 128 / 255f, 64 / 255f, 1 - 128 / 255f - 64 / 255f), mesh.BoneWeights[0]);
        Assert.Equal((new BoneWeight(1), 0.8f, -20), (mesh.BoneWeights[1], mesh.BoneWeights[2].Weight1, mesh.BindPoses[2].M03));
    }

    /// <summary>Each file is cut off anywhere or has a wrong byte: it decodes to something drawable or fails with a reason.</summary>
    [Fact]
    public void A_broken_file_gives_an_error_and_nothing_worse()
    {
        new SceneObject("Camera").Add<Camera>();
        var shown = new SceneObject("Shown") { Transform = { LocalPosition = new(0, 0, 5) } };
        shown.Add<MeshRenderer>().SharedMaterial = new("VemoUber/RGBA/T/Blend: Alpha") { MainTexture = Palette };
        var whole = new PackedShape(accuracy: 2, meshType: 2, bones: 2)
            .Part(Box(0, 0, 300, 200), TwoTriangles, gradient: 2, vectors: [3, 3, 2, 0, 0, 4], weights: file => file.Write(new byte[2]))
            .Part(Box(-300, 0, 200, 200), [0, 1, 2, 2, 3, 0], gradient: 1, vectors: [3, 3, 2, 0], weights: file => file.Write(new byte[2])).Bytes;
        Assert.NotNull(Decode(whole));
        for (var length = 0; length < whole.Length; length++) Assert.Contains("ends at byte", Assert.Throws<ArgumentOutOfRangeException>(() => Decode(whole[..length])).Message);
        var random = new Random(1);
        var errors = new HashSet<Type>();
        for (var run = 0; run < 2000; run++)
        {
            var bytes = whole.ToArray();
            bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            try
            {
                MeshUnParser.SetMesh(shown.Transform, Decode(bytes));
                if (run % 20 == 0) Picture().Dispose();
            }
            catch (Exception e) when (e is not Xunit.Sdk.IAssertionException)
            {
                errors.Add(e.GetType());
            }
        }

        Assert.Equal([typeof(ArgumentOutOfRangeException), typeof(InvalidDataException)], errors.OrderBy(e => e.Name));
    }

    // Objects that show packed meshes ----------------------------------------------------------------------------------

    /// <summary>One colour in each row, the first at the bottom.</summary>
    private static Texture2D Palette
    {
        get
        {
            var texture = new Texture2D(1, 4) { Filter = TextureFilter.Point };
            texture.SetPixels(Array.ConvertAll(["#FF8A1E", "#7A3B12", "#FFFFFF", "#3A7BD5"], Color.Parse));
            return texture;
        }
    }

    /// <summary>A toy boat of four parts, each with a colour of the palette.</summary>
    private void PackBoat() => Asset("data/boat.bytes", new PackedShape(accuracy: 1, meshType: 1)
        .Part([new(-200, 0), new(200, 0), new(140, -100), new(-140, -100)], TwoTriangles, index: 1)
        .Part(Box(-6, 0, 12, 260), TwoTriangles, index: 1)
        .Part([new(10, 20), new(10, 240), new(150, 20)], [0, 1, 2], depth: 1, index: 2)
        .Part([new(-6, 260), new(-80, 235), new(-6, 210)], [0, 1, 2], depth: 1, index: 0).Bytes);

    private static BytesLinkContainer Show(float x = 0, bool mirror = false, bool render = false, float angle = 0)
    {
        var o = new SceneObject("Boat") { IsOn = false, Transform = { LocalPosition = new(x, 0, 10) } };
        o.Add<MeshRenderer>().SharedMaterial = new("VemoUber/RGBA/T/Blend: Alpha") { MainTexture = Palette, TextureScale = new(1, 0.25f), TextureOffset = new(0, 0.125f) };
        var container = o.Add<BytesLinkContainer>();
        (container.link, container.mirror, container.render, container.optimalAngle) = (Assets.Need<FileAsset>("boat"), mirror, render, angle);
        o.IsOn = true;
        return container;
    }

    private static Mesh MeshOf(Component c) => c.Owner.Need<MeshFilter>().Mesh!;

    [Fact]
    public void A_packed_shape_looks_the_same_as_triangles_and_as_a_texture()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.HalfHeight, camera.Background) = (360, Color.Parse("#CDEBFF"));
        PackBoat();
        Show(-400);
        Show(0, mirror: true);
        Show(400, render: true, angle: 30);
        KeepPicture("boats");
        using var picture = Picture();
        foreach (var (x, y, colour) in ((int, int, string)[])[(0, -50, "#7A3B12"), (0, 250, "#7A3B12"), (40, 60, "#FFFFFF"), (-30, 235, "#FF8A1E"), (-40, 60, "#CDEBFF"), (180, -80, "#CDEBFF")])
        {
            foreach (var (middle, way) in ((int, int)[])[(-400, 1), (0, -1), (400, 1)])
            {
                var seen = picture.GetPixel(640 + middle + way * x, 360 - y);
                Color32 wanted = Color.Parse(colour);
                Assert.True(Math.Abs(seen.Red - wanted.R) + Math.Abs(seen.Green - wanted.G) + Math.Abs(seen.Blue - wanted.B) < 6, $"{seen} at {x}, {y} of the boat at {middle}, not {colour}");
            }
        }
    }

    [Fact]
    public void Objects_share_a_mesh_until_the_last_one_goes()
    {
        PackBoat();
        BytesLinkContainer a = Show(), b = Show(), mirrored = Show(mirror: true);
        var mesh = MeshOf(a);
        Assert.Same(mesh, MeshOf(b));
        Assert.Equal(mesh.Vertices[5].X, -MeshOf(mirrored).Vertices[5].X);
        Assert.Equal((mesh.Triangles[1], mesh.Triangles[2]), (MeshOf(mirrored).Triangles[2], MeshOf(mirrored).Triangles[1]));
        Close(a);
        Assert.False(mesh.IsDestroyed);
        Close(b);
        Assert.True(mesh.IsDestroyed && !MeshOf(mirrored).IsDestroyed);

        BytesLinkContainer baked = Show(render: true), twin = Show(mirror: true, render: true);
        var (material, quad) = (baked.Owner.Need<Renderer>().SharedMaterial!, MeshOf(baked));
        Assert.Same(material, twin.Owner.Need<Renderer>().SharedMaterial);
        Assert.Equal((400, 360), (material.MainTexture!.Width, material.MainTexture.Height));
        Close(baked);
        Assert.True(quad.IsDestroyed && !material.IsDestroyed);
        Close(twin);
        Assert.True(material.IsDestroyed && material.MainTexture.IsDestroyed);

        static void Close(Component c)
        {
            c.Owner.Destroy();
            Frames();
        }
    }

    [Fact]
    public void An_object_whose_file_is_broken_takes_nothing_from_the_others()
    {
        ExpectReport("the packed mesh ends at byte 3");
        Asset("data/boat.bytes", [0, 3, 0]);
        var broken = Show();
        Assert.Null(broken.Owner.Get<MeshFilter>());
        broken.Owner.Destroy();
        Frames();

        Asset("data/boat.bytes", new PackedShape().Part([new(0, 0), new(0.2f, 0), new(0, 0)], [0, 1, 2]).Bytes);
        Assert.Empty(MeshOf(Show(render: true)).Vertices);
        Assert.NotEmpty(MeshOf(Show()).Vertices);
    }

    [Fact]
    public void An_object_shows_the_mirror_image_of_a_mesh()
    {
        var o = new SceneObject("Mirror") { IsOn = false };
        var filter = o.Add<MeshFilter>();
        var mirror = o.Add<InstanceMeshMirror>();
        mirror.origMesh = Mesh.Quad(new(1, 0, 4, 2));
        o.IsOn = true;
        Assert.Equal(-5, filter.Mesh!.Bounds.Min.X);
        for (var i = 0; i < 2; i++)
        {
            mirror.MirrorMeshTransform();
            Assert.Equal(-5, filter.Mesh.Bounds.Transformed(o.Transform.World).Min.X);
        }
    }
}
