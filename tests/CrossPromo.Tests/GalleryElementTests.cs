namespace Pexil.CrossPromo.Tests;

public class GalleryElementTests : GameTest
{
    private readonly Transform gallery = new SceneObject("gallery").Transform;

    private static Transform Piece(Vector2 size, Vector2 pivot)
    {
        var piece = new SceneObject("piece") { Transform = { LocalPosition = new(300, 20, -2), LocalScale = new(3) } };
        var picture = new SceneObject("picture", piece.Transform).Add<PictureRenderer>();
        (picture.Size, picture.Pivot) = (size, pivot);
        var button = new SceneObject("button", piece.Transform);
        button.Add<BoxCollider2D>();
        button.Add<ButtonWidget>().widgetSettings.isTouchEffect = false;
        return piece.Transform;
    }

    [Theory]
    [InlineData(ScaleMode.ScaleToFit, 0, "25 0 50 50")]
    [InlineData(ScaleMode.ScaleToFit, 10, "35 10 30 30")]
    [InlineData(ScaleMode.StretchToFill, 0, "0 0 100 50")]
    [InlineData(ScaleMode.ScaleAndCrop, 0, "0 -25 100 100")]
    public void A_piece_fills_its_rectangle_and_can_be_touched_in_all_of_it(ScaleMode mode, float padding, string shown)
    {
        var element = new BannerGalleryElement(Piece(new(10, 10), new(0, 0.3f)), gallery) { Enabled = true };
        element.Display(new(0, 0, 100, 50), mode, padding);
        var area = element.SceneObject!.GetBelow<Renderer>()!.Bounds;
        Assert.Equal(shown, FormattableString.Invariant($"{area.Min.X:0} {area.Min.Y:0} {area.Size.X:0} {area.Size.Y:0}"));
        Assert.Equal(-2, area.Center.Z);
        var touched = element.SceneObject!.GetBelow<Collider>()!.Bounds;
        Near(new(0, 0, -2), touched.Min);
        Near(new(100, 50, -2), touched.Max);
    }

    [Fact]
    public void A_piece_answers_touches_only_while_it_shows_and_a_catcher_shows_nothing()
    {
        var touches = 0;
        foreach (var element in (BannerGalleryElement[])[new(Piece(new(10, 10), default), gallery), new("catcher", gallery, 2)])
        {
            element.OnTouch += () => touches++;
            element.Trigger(touch: true);
            Frames(3);
            Assert.Equal((0, 0, false), (touches, ButtonWidget.countTouchInProcess, element.Enabled));
            element.Enabled = true;
            element.Display(new(0, 0, 1920, 240), ScaleMode.ScaleToFit);
            Assert.Equal(1920, element.SceneObject!.GetBelow<Collider>()!.Bounds.Size.X, 1f);
            element.Trigger(touch: false);
            element.Trigger(touch: true);
            Frames(5);
            Assert.Equal(1, touches);
            touches = 0;
        }
    }

    [Fact]
    public void Fading_a_piece_leaves_others_of_its_material_alone()
    {
        var shared = new Material("Sprites/Default");
        Transform one = Piece(new(10, 10), default), other = Piece(new(10, 10), default);
        foreach (var piece in (Transform[])[one, other]) piece.Owner.GetBelow<Renderer>()!.SharedMaterial = shared;
        BannerGalleryElement faded = new(one, gallery), full = new(other, gallery);
        Assert.Equal(1, faded.Opacity);
        faded.Opacity = 0.25f;
        Assert.Equal((0.25f, 1f, 1f), (faded.Opacity, full.Opacity, shared.GetFloat("_Alpha")));
    }

    [Fact]
    public void A_missing_piece_does_nothing()
    {
        var gone = new BannerGalleryElement(Piece(new(10, 10), default), gallery);
        gone.SceneObject!.Destroy();
        foreach (var element in (BannerGalleryElement[])[new((Transform?)null, gallery), gone, new(gone, gallery)])
        {
            element.Enabled = true;
            element.Opacity = 0.5f;
            element.Display(new(0, 0, 10, 10), ScaleMode.ScaleToFit);
            element.Trigger(touch: true);
            Assert.Equal((false, 0f), (element.Enabled, element.Opacity));
        }
    }
}
