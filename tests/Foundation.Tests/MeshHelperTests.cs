namespace Pexil.Foundation.Tests;

public class MeshHelperTests : GameTest
{
    private static Mesh Cube(float size)
    {
        var box = new Bounds(default, new(size));
        return new() { Vertices = [.. MeshUtils.IterateTransformedBoundingBoxCorners(box, Matrix.Identity)], Triangles = [0, 1, 2] };
    }

    [Fact]
    public void Bounds_hold_all_that_is_drawn_below_an_object()
    {
        // Everything lies below a parent that is moved, turned and scaled; bounds are asked in its own space.
        var root = new SceneObject("ROOT");
        root.Transform.LocalPosition = new(100, 50, 0);
        root.Transform.LocalDegrees = new(0, 0, 90);
        root.Transform.LocalScale = new(2);
        Bounds bounds = new(new(999), new(1));
        Assert.Equal(0, root.Transform.UpdateBounds(ref bounds));
        Assert.Equal(new(999), bounds.Center);

        var cube = Child("CUBE", 10);
        cube.Add<MeshRenderer>();
        cube.Add<MeshFilter>().Mesh = Cube(2);
        Assert.Equal(8, root.Transform.UpdateBounds(ref bounds, useVertices: false));
        Near(9, -1, 11, 1);

        var panel = Child("PANEL", 20);
        panel.Add<UIRect>().SizeDelta = new(4, 6);
        panel.IsOn = false;
        Child("BARE", 1000).Add<MeshRenderer>();
        Child("TEXT", 15).Add<TextRenderer>().Size = new(2);
        Child("PLAIN", 15).Add<PictureRenderer>().Size = new(2);
        var bones = Child("BONES", 0);
        var skin = bones.Add<SkinnedMeshRenderer>();
        skin.Mesh = Cube(1);
        skin.Mesh.BoneWeights = [.. Enumerable.Repeat(new BoneWeight(0, 1, Weight0: 0.5f, Weight1: 0.5f), 8)];
        skin.Mesh.BindPoses = [Matrix.Identity, Matrix.Identity];
        skin.Bones = [Child("BONE1", -4).Transform, Child("BONE2", -8).Transform];
        Assert.Equal(8 + 4 + 4 + 4 + 8, root.Transform.UpdateBounds(ref bounds));
        Near(-6.5f, -3, 22, 3);
        Assert.Equal(4, panel.Transform.UpdateBounds(root.Transform.WorldToLocal, ref bounds));
        Near(18, -3, 22, 3);
        Assert.Equal(0, panel.Transform.UpdateBounds(ref bounds, includeSelf: false));

        var places = skin.GetSkinnedVertices(Space.Self, maxBones: 1)!;
        Assert.Equal(-4, places.Average(p => p.X), 1e-3);
        Assert.Equal(skin.Mesh.Vertices[0], skin.GetSkinnedVertices(Matrix.Identity, maxBones: 0)![0]);
        skin.Bones = [];
        Assert.Equal(0, bones.Transform.UpdateBounds(ref bounds));

        SceneObject Child(string name, float x)
        {
            var child = new SceneObject(name, root.Transform);
            child.Transform.LocalPosition = new(x, 0, 0);
            return child;
        }

        void Near(float left, float bottom, float right, float top)
        {
            var (min, max) = (bounds.Min, bounds.Max);
            Assert.True(Vector4.Distance(new(left, bottom, right, top), new(min.X, min.Y, max.X, max.Y)) < 1e-3f, $"{bounds}");
        }
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1, 2, 0)]
    [InlineData(-1, 0, 1)]
    [InlineData(5, 2, 0)]
    public void A_rectangles_first_corner_may_be_any(int index, float x, float y)
    {
        var mesh = new Mesh();
        MeshSpriteHelper.SetSpriteMesh(mesh, null, new(0, 0, 2, 1), index);
        Assert.Equal(new(x, y, 0), mesh.Vertices[0]);
        Assert.Equal(default, mesh.Vertices[index & 3]);
    }

    [Fact]
    public void Rectangles_become_meshes()
    {
        var lying = MeshSpriteHelper.SpriteMesh(new Rect(0, 0, 2, 1), horizontal: true);
        Assert.Equal([new(0, 0, 0), new(0, 0, 1), new(2, 0, 1), new(2, 0, 0)], lying.Vertices);
        Assert.Equal([new(0, 0), new(0, 1), new(1, 1), new(1, 0)], lying.UV);
        Assert.Equal(new(2.5f, 0, 2.5f, 10), MeshSpriteHelper.SpriteSubregion(new Rect(0, 0, 10, 10), new Rect(16, 0, 16, 32), new Vector2(64, 32)));

        var sprite = MeshSpriteHelper.Sprite(new Bounds(new(5, 5, 0), new(2)));
        Assert.Equal(new(5, 5, 0), sprite.Need<Renderer>().Bounds.Center);
        var target = new SceneObject("COPY");
        sprite.Get<Renderer>().CopyTo(target);
        Assert.Same(sprite.GetRendererMesh(), target.GetRendererMesh());

        var part = MeshSpriteHelper.SpriteMesh(new Rect(0, 0, 1, 1));
        part.SetUV(0, [new(0.25f, 0.25f), new(0.25f, 0.75f), new(0.75f, 0.75f), new(0.75f, 0.25f)]);
        Assert.Equal(new(-0.5f, -0.5f, 2, 2), MeshUtils.FullUVRect(part));
        var copy = new Mesh();
        MeshUtils.CopyMesh(part, copy);
        Assert.Equal((part.Bounds, part.UV[2], part.Triangles[5]), (copy.Bounds, copy.UV[2], copy.Triangles[5]));
        part.SetUV(0, new Vector2[4]);
        Assert.Equal(default, MeshUtils.FullUVRect(part));
        Assert.Equal(new(0, -1, 2, 2), new Rect(0, 0, 1, 1).Encapsulate(new Vector2(2, -1)));
    }

    [Fact]
    public void The_weights_of_bones_are_read_and_set_by_their_place()
    {
        var record = new BoneWeight(7, Weight0: 1, Weight1: 1);
        Assert.Equal((0.5f, 0.5f), (record.Normalized().Weight0, record.Normalized().GetWeight(1)));
        Assert.Equal(default, default(BoneWeight).Normalized());
        Assert.Equal((7, -1), (record.GetIndex(0), record.GetIndex(4)));
        Assert.Equal(record, record.SetWeight(4, 9));
        Assert.Equal((3, 0.1f), (record.Set(3, 3, 0.1f).Index3, record.Set(3, 3, 0.1f).Weight3));
        Assert.Equal((4, 2, 0), (SkinnedMeshHelper.GetMaxBoneCount(), SkinnedMeshHelper.GetMaxBoneCount(SkinQuality.Bone2), SkinnedMeshHelper.GetMaxBoneCount(SkinWeights.Unlimited)));
    }
}
