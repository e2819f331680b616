namespace Pexil.Engine.Tests;

public class HitTests : GameTest
{
    private static readonly Vector3 Forward = Vector3.UnitZ;

    private static BoxCollider Box(string name, Vector3 place, Vector3 size, Transform? parent = null)
    {
        var box = new SceneObject(name, parent).Add<BoxCollider>();
        box.Transform.LocalPosition = place;
        box.Size = size;
        return box;
    }

    private static string? Under(float x, float y, float z = -100, int mask = -1, float length = 1e9f) =>
        Hits.First3D(new(new(x, y, z), Forward), mask, length)?.Owner.Name;

    [Fact]
    public void The_nearest_box_is_hit_and_of_equals_the_one_on_top()
    {
        var far = Box("far", new(0, 0, 50), new(100, 100, 0));
        Box("near", new(0, 0, 20), new(100, 100, 0));
        Assert.Equal("near", Under(10, 10));
        Assert.Null(Under(51, 0));
        Assert.Equal("near", Under(50, 50));
        Assert.Null(Under(0, 0, length: 119));
        Assert.Equal("far", Under(0, 0, z: 30));
        var equal = Box("equal", new(0, 0, 20), new(100, 100, 0));
        Assert.Equal("equal", Under(0, 0));
        equal.Transform.SiblingIndex = 0;
        Assert.Equal("near", Under(0, 0));
        far.Owner.Layer = 4;
        Assert.Equal("far", Under(0, 0, mask: 16));

        // A box around the ray's start is met at once, however near another one is.
        var cover = Box("cover", new(0, 0, -100), new(100, 100, 10));
        Assert.Equal(0, Hits.First3D(new(new(0, 0, -100), Forward))!.Value.Distance);
        cover.IsEnabled = false;
        Assert.Equal("near", Under(0, 0));
        Assert.NotNull(cover.Meet(new(new(0, 0, -200), Forward)));
    }

    [Fact]
    public void Turned_mirrored_and_flattened_boxes_are_where_they_are_seen()
    {
        var parent = new SceneObject("parent").Transform;
        parent.Position = new(100, 0, 0);
        parent.LocalScale = new(-2, 2, 2);
        var box = Box("box", new(10, 0, 0), new(40, 4, 0), parent);
        box.Transform.LocalDegrees = new(0, 0, 90);
        Assert.Equal("box", Under(80, 39));
        Assert.Null(Under(95, 0));
        parent.LocalScale = new(0, 1, 1);
        Assert.Equal("box", Under(100, 1));
        Assert.Null(Under(103, 0));
    }

    [Fact]
    public void A_flat_collider_has_round_edges()
    {
        var flat = new SceneObject("flat").Add<BoxCollider2D>();
        (flat.Size, flat.EdgeRadius) = (new(20, 20), 10);
        flat.Transform.LocalScale = new(2);
        Assert.NotNull(Hits.First2D(new(new(29, 0, -5), Forward)));
        Assert.NotNull(Hits.First2D(new(new(26, 26, -5), Forward)));
        Assert.Null(Hits.First2D(new(new(28, 28, -5), Forward)));
        Assert.Null(Hits.First2D(new(new(0, 0, 5), Forward)));
        Assert.Null(Hits.First3D(new(new(0, 0, -5), Forward)));
    }

    [Fact]
    public void What_a_finger_just_misses_is_found_apart_the_nearest_one_of_either_kind()
    {
        var solid = Box("solid", new(-100, 0, 20), new(100, 100, 0));
        var flat = new SceneObject("flat") { Transform = { Position = new(60, 0, 50) } }.Add<BoxCollider2D>();
        flat.Size = new(100, 100);
        Assert.Null(Passed(-20));
        (solid.Room, flat.Room) = (50, 50);
        Assert.Equal("solid", Passed(-22));
        Assert.Equal("flat", Passed(-18));
        Assert.Null(Under(-22, 0));
        Assert.Null(Passed(60));
        Assert.Null(Passed(-201));
        Assert.Equal("solid", Passed(-18, length: 130));
        Assert.Equal(new(100, 100, 0), flat.Bounds.Size);

        static string? Passed(float x, float y = 0, float length = 1e9f) => Hits.Passed(new(new(x, y, -100), Forward), length: length)?.Owner.Name;
    }

    [Fact]
    public void A_collider_that_is_added_has_the_size_of_its_picture()
    {
        var picture = new SceneObject("picture").Add<PictureRenderer>();
        (picture.Size, picture.Pivot) = (new(60, 20), new(0, 0.5f));
        picture.Owner.Add<BoxCollider>();
        Assert.Equal("picture", Under(59, 9));
        Assert.Null(Under(-1, 0));
        var copy = picture.Owner.Copy();
        copy.Transform.Position = new(0, 100, 0);
        Assert.Equal("picture(Clone)", Under(59, 109));
    }

    [Fact]
    public void A_mesh_tells_where_on_its_texture_it_was_hit()
    {
        var hit = Hits.MeetMesh(new(new(2.5f, 5, -10), Forward), Mesh.Quad(new(0, 0, 10, 10)), Matrix.Identity)!.Value;
        Assert.Equal((10f, new Vector2(0.25f, 0.5f)), hit);
        var texture = new Texture2D(2, 1);
        texture.SetPixels([new Color32(0, 0, 0, 0), new Color32(0, 0, 0)]);
        Assert.Equal(0, texture.Sample(new(0.25f, 0.5f)).A);
        Assert.Equal(0.5f, texture.Sample(new(0.5f, 0.5f)).A, 3);
    }
}
