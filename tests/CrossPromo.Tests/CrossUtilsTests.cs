namespace Pexil.CrossPromo.Tests;

public class CrossUtilsTests : GameTest
{
    private static SceneObject Tile(string name, SceneObject? parent, float x, float width = 10, float height = 10)
    {
        var tile = new SceneObject(name, parent?.Transform);
        tile.Transform.LocalPosition = new(x, 0, 0);
        if (width >= 0) tile.Add<PictureRenderer>().Size = new(width, height);
        return tile;
    }

    [Fact]
    public void What_the_artists_exclude_is_not_measured()
    {
        var icon = Tile("icon", null, 0, 1000);
        Tile("picture", icon, 100);
        var alone = Tile("glow_excl", icon, 500);
        Tile("sparkle", alone, -300);
        Tile("star", Tile("far_exclgr", icon, 900), 0);
        Tile("flat", icon, 700).Transform.LocalScale = new(1, 0, 1);
        Tile("off", icon, 400).IsOn = false;

        static (float, float) Sides(Bounds b) => (b.Min.X, b.Max.X);
        Assert.Equal((95, 405), Sides(CrossUtils.GetBoundsOfFilteredObjectGroup(icon)));
        Assert.Equal((-500, 905), Sides(CrossUtils.GetBoundsOfObjectGroup(icon)));
        Assert.Equal(["icon", "picture", "sparkle", "flat", "off"], CrossUtils.GetAllAcceptableRenderers(icon).Select(r => r.Owner.Name));
        Assert.Equal(default, CrossUtils.GetBoundsOfObjectGroup(icon.Find("flat")));

        icon.Transform.LocalScale = new(2, 4, 1);
        Assert.Equal((new(2000, 40, 0), new Vector3(1000, 10, 0)), (CrossUtils.GetRendSize(icon, false), CrossUtils.GetRendSize(icon, true)));
    }

    [Fact]
    public void An_object_is_fitted_below_any_parent()
    {
        var parent = Tile("parent", null, 0);
        parent.Transform.LocalScale = new(2, 2, 1);
        var icon = Tile("icon", parent, 5).Transform;

        CrossUtils.SetSize(icon, new(800, 800, 10), new(400, 200, 10));
        Assert.Equal(new(0.25f, 0.25f, 1), icon.WorldScale);
        CrossUtils.SetScale(icon, new(3), scaleIsLocal: true);
        Assert.Equal(new(3, 3, 1), icon.LocalScale);
        CrossUtils.SetParent(icon, null, resetToParent: false);
        Assert.Equal((new(10, 0, 0), new Vector3(6, 6, 1)), (icon.LocalPosition, icon.LocalScale));
        CrossUtils.SetParent(icon, parent.Transform, resetToParent: true);
        Assert.Equal((Vector3.Zero, Vector3.One), (icon.LocalPosition, icon.LocalScale));
        CrossUtils.SetPosition(icon, new(8, 0, 0), positionIsLocal: false);
        Assert.Equal(new(4, 0, 0), icon.LocalPosition);

        var renderer = icon.Owner.Get<PictureRenderer>();
        Assert.Same(renderer, CrossUtils.SafeAddComponent<PictureRenderer>(icon.Owner));
    }

    [Fact]
    public void What_cannot_be_done_changes_nothing_and_is_named_while_developing()
    {
        ExpectReport("failed!");
        var log = ReportLog.Begin();
        var bare = Tile("bare", null, 0, -1);
        Assert.Equal(default, CrossUtils.GetRendBounds(bare));
        CrossUtils.SetSize(bare.Transform, Vector3.Zero, new(1));
        Assert.Equal(Vector3.One, bare.Transform.LocalScale);
        Device.IsDevelopment = false;
        Assert.Null(CrossUtils.SafeAddComponent<PictureRenderer>(null));
        Assert.Equal(["GetRendBounds() failed!", "SetScale() failed!"], log.Lines.Select(c => string.Join(' ', c.Split(' ')[..2])));
    }
}
