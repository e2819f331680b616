namespace Pexil.CrossPromo.Tests;

/// <summary>Builds what an app's pack brings. The intro moves a picture to the right in 1 s, the background moves it up in half a second.</summary>
public abstract class PromoTest : GamePlay
{
    private readonly Pack pack;

    protected PromoTest()
    {
        Store = new("Store") { Transform = { LocalPosition = new(-10000, -10000, 10000) } };
        pack = Pack.Read("farm", Zipped.Files(
            ("animations/intro.json", """{ "length": 1, "objects": { "": { "position.x": [[0, 0], [1, 100]] } } }"""),
            ("animations/background.json", """{ "length": 0.5, "objects": { "": { "position.y": [[0, 0], [0.5, 50]] } } }"""),
            ("animations/wave.json", """{ "length": 0.5, "objects": { "": { "rotation.z": [[0, 0], [0.5, 90]] } } }"""),
            ("pictures/square.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="100" height="100" fill="red"/></svg>"""))).Result;
    }

    /// <summary>Where originals are kept, far from every camera.</summary>
    protected SceneObject Store { get; }

    protected AnimationClip Clip(string name) => pack.Find<AnimationClip>(name)!;

    /// <summary>The root; below it "CTRL" with what moves, "ICO_CTRL" or "BANNER_CTRL".</summary>
    protected SceneObject Tree(string name = "farm", bool isIcon = true, string clips = "intro background", Transform? parent = null)
    {
        var root = new SceneObject(name, parent);
        var container = Child(root, "CTRL");
        var moved = Child(container, isIcon ? "ICO_CTRL" : "BANNER_CTRL");
        if (clips != "")
        {
            var player = moved.Add<ClipPlayer>();
            foreach (var clip in clips.Split(' ')) player.Add(Clip(clip));
        }

        Square(moved, "Picture");
        return root;
    }

    protected static SceneObject Child(SceneObject parent, string name, Vector3 position = default) => new(name, parent.Transform) { Transform = { LocalPosition = position } };

    protected SceneObject Anchored(Vector3 leftTop, Vector3 rightBottom, float depth = 0)
    {
        var tree = Tree();
        var bounds = Child(tree.Find("CTRL")!, "Bounds");
        Child(bounds, "left_top", leftTop);
        Child(bounds, "right_bottom", rightBottom);
        Square(tree.FindChild("ICO_CTRL")!, "Behind", new(0, 0, depth));
        return tree;
    }

    protected PromoIconOriginal Icon(SceneObject? template = null, string tag = "farm", int revision = 1)
    {
        var holder = Child(Store, $"{tag}-ico-en");
        (template ?? Tree()).Transform.SetParent(holder.Transform, keepWorld: false);
        var icon = holder.Add<PromoIconOriginal>();
        icon.Init(tag, OrunAppUILang.en, revision);
        icon.Init("paint", OrunAppUILang.de, 2);
        return icon;
    }

    protected SceneObject Square(SceneObject parent, string name, Vector3 position = default)
    {
        var square = Child(parent, name, position);
        square.Add<PictureRenderer>().Picture = pack.Find<Picture>("square");
        return square;
    }
}
