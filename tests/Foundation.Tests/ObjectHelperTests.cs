namespace Pexil.Foundation.Tests;

public class ObjectHelperTests : GameTest
{
    public sealed class Marker : Component;

    // START ─ A ─ A1 ─ X
    //       └ B (off) ─ X2, X
    private readonly SceneObject start, a, a1, b, x;

    public ObjectHelperTests()
    {
        start = new("START");
        a = new("A", start.Transform);
        a1 = new("A1", a.Transform);
        b = new("B", start.Transform) { IsOn = false };
        x = new("X", a1.Transform);
        _ = new SceneObject("X2", b.Transform);
        _ = new SceneObject("X", b.Transform);
    }

    [Fact]
    public void Names_and_paths_lead_to_objects()
    {
        Assert.Same(x, start.FindChild("X"));
        Assert.Equal("START/B/X2", start.FindChild("X2")!.GetFullName());
        Assert.Same(start, start.FindChild("START"));
        Assert.Null(start.Transform.FindRecursive("START", includeSelf: false));
        Assert.Same(start, x.GetRoot());

        foreach (var (part, depthFirst, path) in new[]
        {
            ("X", false, "B/X2"), ("X", true, "A/A1/X"), ("START", true, null), ("/B/", true, "B"), ("B/X/", false, "B/X"),
            ("START/A/", false, "A"), ("1/", true, "A/A1"), ("Y", false, null),
        }) Assert.Equal(path, start.Transform.FindPartial(part, depthFirst)?.GetHierarchyPath(start.Transform));

        Assert.Equal("", x.Transform.GetHierarchyPath(x.Transform));
        Assert.Equal("START/A/A1/X", x.Transform.GetHierarchyPath());
        Assert.Null(x.Transform.GetHierarchyPath(b.Transform));
        Assert.True(x.Transform.HasParent(a.Transform) && x.Transform.HasParent(null) && !a.Transform.HasParent(x.Transform));
        Assert.True(!a.Transform.HasParent(a.Transform) && a.Transform.HasParent(a.Transform, checkSelf: true));

        a.Destroy();
        Assert.Equal("START/B/X", start.FindChild("X")!.GetFullName());
    }

    [Fact]
    public void Walks_visit_in_order_and_see_changes()
    {
        string Names(bool depthFirst)
        {
            var names = new List<string>();
            start.Transform.WalkHierarchy((Transform t) => names.Add(t.Owner.Name), depthFirst);
            return string.Join(' ', names);
        }

        Assert.Equal("START A A1 X B X2 X", Names(depthFirst: true));
        Assert.Equal("START A B A1 X2 X X", Names(depthFirst: false));

        b.Add<Marker>();
        x.Add<Marker>();
        Assert.Same(b.Transform, start.Transform.WalkHierarchy<Marker>(_ => true));
        Assert.Same(x.Transform, start.Transform.WalkHierarchy<Marker>(_ => true, depthFirst: true));
        Assert.Null(start.Transform.WalkHierarchy((Transform t) =>
        {
            if (t == a.Transform) a1.Destroy();
            return t.Owner.Name == "A1";
        }));
    }

    [Fact]
    public void Everything_loaded_can_be_asked()
    {
        Asset("templates/stone.json", """{ "name": "X", "Marker": {} }""");
        Assets.Need<SceneObject>("stone");
        Assert.Equal(["START/A/A1/X"], SceneObjects.ByName("X").Select(o => o.Path));
        Assert.Equal(["START/A/A1/X", "START/B/X", "X"], SceneObjects.ByName("X", includeInactive: true).Select(o => o.Path));
        b.Transform.RecursiveSetTag("pet");
        b.Flags = 1;
        Assert.Equal(["X2", "X"], SceneObjects.ByTag("pet", includeInactive: true).Select(o => o.Name));
        _ = new SceneObject("OFF") { IsOn = false };
        Assert.Equal([1, 2], [SceneObjects.Roots().Count(), SceneObjects.Roots(includeInactive: true).Count()]);

        Assert.Null(SceneObjects.Any<Marker>());
        var off = a.Add<Marker>();
        off.SetEnabled(false);
        Assert.Same(off, SceneObjects.Any<Marker>());
        var on = x.Add<Marker>();
        Assert.Same(on, SceneObjects.Any<Marker>(includeInactive: true));
        Assert.Same(off, SceneObjects.Any<Marker>(checkOnlySceneObjects: true));
        Assert.Null(on.Dispose());
        Assert.True(on.IsNotAlive() && !on.IsEnabled());
    }

    [Fact]
    public void A_borrowed_texture_is_given_back_instead_of_destroyed()
    {
        var texture = RenderTexture.Borrow(4, 4);
        Assert.Null(texture.Dispose());
        Assert.Same(texture, RenderTexture.Borrow(4, 4));
    }

    [Theory]
    [InlineData(true, true, false, "MeshFilter Marker BoxCollider2D")]
    [InlineData(true, false, true, "MeshFilter Marker BoxCollider2D")]
    [InlineData(false, true, true, "PictureRenderer BoxCollider ParticleSystem MeshFilter")]
    [InlineData(false, false, true, "PictureRenderer BoxCollider ParticleSystem MeshFilter Marker BoxCollider2D")]
    public void Kinds_of_components_are_switched_apart(bool nonBehaviors, bool behaviors, bool recursive, string on)
    {
        a.Add<PictureRenderer>();
        a.Add<BoxCollider>();
        a.Add<ParticleSystem>();
        a.Add<MeshFilter>();
        x.Add<Marker>();
        x.Add<BoxCollider2D>();
        a.EnableAllComponents(false, recursive, nonBehaviors, behaviors);
        var left = a.GetAllBelow<Component>().Where(c => c.IsEnabled(checkSceneObject: true)).Select(c => c.GetType().Name);
        Assert.Equal(on, string.Join(' ', left));
        Assert.True(a.Get<ParticleSystem>()!.IsEnabled);
    }

    [Fact]
    public void Places_are_right_below_a_moved_turned_and_scaled_parent()
    {
        a.Transform.LocalPosition = new(10, 0, 0);
        a.Transform.LocalDegrees = new(0, 0, 90);
        a.Transform.LocalScale = new(2);
        a1.Transform.ResetToParent(a.Transform, new(1, 0, 0), new Vector3(3));
        Near(new(10, 2, 0), a1.Transform.Position);
        Near(new(10, 8, 0), a1.Transform.GetLocalToObjectMatrix().Point(Vector3.UnitX));
        Near(Vector3.UnitX, a1.Transform.GetObjectToLocalMatrix().Point(new(10, 8, 0)));
        Near(new(4, 0, 0), a1.Transform.GetLocalToObjectMatrix(a.Transform).Point(Vector3.UnitX));
        Near(Vector3.UnitX, a1.Transform.GetObjectToLocalMatrix(a.Transform).Point(new(4, 0, 0)));
        Near(Vector3.UnitX, a1.Transform.GetParentToLocalMatrix().Point(a1.Transform.GetLocalToParentMatrix().Point(Vector3.UnitX)));

        a1.Transform.ResetToParent(b.Transform, new(5, 5, 5));
        Assert.Equal((b.Transform, new Vector3(5), Vector3.One), (a1.Transform.Parent, a1.Transform.Position, a1.Transform.LocalScale));
    }

    [Fact]
    public void Layers_go_down_the_tree()
    {
        var console = ReportLog.Begin();
        a.Transform.RecursiveSetLayer("UI");
        a.Transform.RecursiveSetLayer("none such");
        Assert.Equal((5, 5, 0), (a.Layer, x.Layer, b.Layer));
        Assert.Equal(ReportKind.Warning, console.Reports.Single().Kind);
    }

    [Fact]
    public void Clips_pose_without_playing()
    {
        var console = ReportLog.Begin();
        Asset("animations/rise.json", """{ "objects": { "": { "position.y": [[0, 1], [2, 5]] } } }""");
        var player = a.Add<ClipPlayer>();
        player.Add(Assets.Need<AnimationClip>("rise"));
        player.SetLastFrameOfAnimation("rise");
        Assert.Equal(5, a.Transform.LocalPosition.Y);
        player.SetFirstFrameOfAnimation("rise");
        Assert.Equal((1f, false), (a.Transform.LocalPosition.Y, player.IsPlaying));

        ExpectReport("has no clip 'fall'");
        player.SetFirstFrameOfAnimation("fall");
        Assert.StartsWith("SampleAnimation() failed! ", console.Reports.Single().Text);
        Assert.Throws<KeyNotFoundException>(() => player.SetLastFrameOfAnimation("fall"));
    }
}
