namespace Pexil.Engine.Tests;

public class ObjectTests : GameTest
{
    public class Holder : Component
    {
        public SceneObject? Target;
        public Holder? Other;
        public List<SceneObject> Many = [];
        public Dictionary<string, float> Numbers = [];
        [Stored] private string hidden = "";
        public string Heard = "";

        public string Hidden
        {
            get => hidden;
            set => hidden = value;
        }

        private void OnHello(string text) => Heard += text;
        protected virtual void OnBare() => Heard += "bare";
    }

    public class Child : Holder
    {
        protected override void OnBare() => Heard += "child";
    }

    [Fact]
    public void A_copy_points_into_itself_and_keeps_its_own_switch()
    {
        var outside = new SceneObject("outside");
        var root = new SceneObject("root");
        root.Transform.LocalPosition = new(1, 2, 3);
        var inner = new SceneObject("inner", root.Transform) { IsOn = false };
        var holder = root.Add<Holder>();
        (holder.Target, holder.Hidden, holder.Many, holder.Numbers) = (inner, "kept", [outside, inner], new() { ["a"] = 1 });
        holder.Other = inner.Add<Holder>();

        var parent = new SceneObject("parent") { IsOn = false };
        parent.Transform.LocalPosition = new(10, 0, 0);
        var copy = root.Copy(parent.Transform);
        var twin = copy.Need<Holder>();
        Assert.Equal("root(Clone)", copy.Name);
        Assert.True(copy.IsOn && !copy.IsActive && !copy.Find("inner")!.IsOn);
        Assert.Equal(new Vector3(11, 2, 3), copy.Transform.Position);
        Assert.Same(copy.Find("inner"), twin.Target);
        Assert.Same(copy.Find("inner")!.Get<Holder>(), twin.Other);
        Assert.Equal([outside, copy.Find("inner")!], twin.Many);
        Assert.Equal("kept", twin.Hidden);
        twin.Numbers["a"] = 2;
        Assert.Equal(1, holder.Numbers["a"]);
    }

    [Fact]
    public void Placements_follow_parents_and_survive_a_new_parent()
    {
        var parent = new SceneObject("parent");
        parent.Transform.LocalPosition = new(10, 0, 0);
        parent.Transform.LocalDegrees = new(0, 0, 90);
        var child = new SceneObject("child", parent.Transform);
        child.Transform.LocalPosition = new(2, 0, 0);
        child.Transform.LocalScale = new(2, 3, 1);
        Near(new(10, 2, 0), child.Transform.Position);
        Near(new(10, 4, 0), child.Transform.ToWorld(new(1, 0, 0)));
        Near(new(1, 0, 0), child.Transform.ToLocal(new(10, 4, 0)));

        // Mirrored and turned parents, there and back again.
        var mirror = new SceneObject("mirror");
        mirror.Transform.LocalScale = new(-2, 2, 1);
        mirror.Transform.LocalDegrees = new(0, 0, 30);
        var before = child.Transform.ToWorld(new(1, 1, 0));
        foreach (var next in new[] { mirror.Transform, null, parent.Transform })
        {
            child.Transform.SetParent(next);
            Near(new(10, 2, 0), child.Transform.Position);
        }

        Near(before, child.Transform.ToWorld(new(1, 1, 0)));
        child.Transform.SetParent(null, keepWorld: false);
        Near(new(2, 0, 0), child.Transform.Position);

        var flat = new SceneObject("flat");
        flat.Transform.LocalScale = Vector3.Zero;
        child.Transform.SetParent(flat.Transform);
        child.Transform.SetParent(null);
        Assert.False(float.IsNaN(child.Transform.Position.X + child.Transform.Rotation.W));

        Near(new(20, 300, 40), Maths.Degrees(Maths.Turn(new(20, 300, 40))));
    }

    [Fact]
    public void Messages_reach_the_most_derived_handler_once()
    {
        var o = new SceneObject("o") { IsOn = false };
        var child = o.Add<Child>();
        o.Send("OnHello", "hi ");
        o.Send("OnBare");
        o.Send("OnNobody");
        Assert.Equal("hi child", child.Heard);
    }

    [Fact]
    public void What_is_destroyed_is_absent_but_keeps_its_place_until_the_frame_ends()
    {
        var root = new SceneObject("root");
        var a = new SceneObject("a", root.Transform);
        _ = new SceneObject("b", root.Transform);
        var late = new SceneObject("late");
        late.Destroy(after: 0.05);
        a.Destroy();
        Assert.Null(root.Find("a"));
        Assert.Equal(["root", "b"], root.Walk().Select(o => o.Name));
        Assert.Equal(2, root.Transform.ChildCount);
        Frames();
        Assert.Equal(1, root.Transform.ChildCount);
        Assert.True(late.IsLive());
        Frames(4);
        Assert.False(late.IsLive());
    }

    [Fact]
    public void What_comes_to_a_destroyed_object_goes_with_it()
    {
        var gone = new SceneObject("gone");
        gone.Destroy();
        var holder = gone.Add<Holder>();
        var child = new SceneObject("child", gone.Transform);
        var below = new SceneObject("below", child.Transform).Add<Holder>();
        Frames();
        Assert.False(holder.IsLive() || child.IsLive() || below.IsLive() || below.IsRunning);
        Assert.Empty(Scenes.Active.Roots);
    }

    [Fact]
    public void A_component_goes_by_its_objects_name()
    {
        var holder = new SceneObject("first").Add<Holder>();
        holder.Owner.Name = "second";
        Assert.Equal(("second", "second(Clone)"), (holder.Name, holder.Owner.Copy().Need<Holder>().Name));
    }
}
