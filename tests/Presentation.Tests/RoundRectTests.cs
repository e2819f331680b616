using SkiaSharp;

namespace Pexil.Presentation.Tests;

public sealed class RoundRectTests : GameTest
{
    public RoundRectTests()
    {
        var camera = AddCamera();
        (camera.HalfHeight, camera.Background) = (360, new(0.8f, 0.9f, 1));
    }

    private static RoundRectMesh Panel(string name = "Panel", float z = 10)
    {
        var panel = new SceneObject(name) { Transform = { LocalPosition = new(0, 0, z) } }.Add<RoundRectMesh>();
        panel.roundRect.shadowColor = Color.Clear;
        return panel;
    }

    private static Material Drawn(RoundRectFront panel)
    {
        using var picture = Picture();
        return panel.Owner.Need<MeshRenderer>().SharedMaterial!;
    }

    [Fact]
    public void A_panel_looks_like_its_values()
    {
        var panel = Panel();
        panel.size = new(600, 300);
        panel.roundRect = new()
        {
            borderRadius = 80,
            borderSize = 16,
            borderColor = Color.Parse("#7A3B12"),
            gradientType = RoundRect.GradientType.Linear,
            gradientRelative = true,
            gradientAngle = 90,
            gradientColor0 = Color.Parse("#FF8A1E"),
            gradientColor1 = Color.Parse("#FFE27A"),
            shadowColor = Color.Black.WithAlpha(0.4f),
            shadowPosition = new(20, -30),
            shadowDeltaBlur = 30,
        };
        KeepPicture("roundrect");
        using var picture = Picture();
        SKColor At(int x, int y) => picture.GetPixel(640 + x, 360 - y);
        var ground = At(-400, 0);
        // Its corners are round, its border lies inside, the fill grows lighter upwards, the shadow falls to the lower right.
        Assert.Equal(ground, At(-296, 146));
        Assert.Equal(new(0x7A, 0x3B, 0x12), At(-292, 0));
        Assert.True(At(0, 120).Green > At(0, 0).Green && At(0, 0).Green > At(0, -120).Green);
        Assert.True(At(310, -100).Red < ground.Red - 40 && At(0, -165).Red < ground.Red - 40);
        Assert.Equal(ground, At(0, 160));
    }

    [Fact]
    public void The_quad_grows_with_the_displacement_and_its_bounds_with_the_shadow()
    {
        var panel = Panel();
        Drawn(panel);
        var mesh = panel.Owner.Need<MeshFilter>();
        Assert.Equal((new(-50, -50, 0), new(50, 50, 0), new(0.5f)), (mesh.Mesh!.Vertices[0], mesh.Mesh.Vertices[2], mesh.Mesh.UV[2]));

        (panel.roundRect.displaceConst, panel.roundRect.displaceFactor) = (0.5f, 10);
        Frames();
        Assert.Equal(new(0, 0, 100, 100), Drawn(panel).GetVector("_QuadXYWH"));
        Assert.Equal((new(55, 55, 0), new(0.55f)), (mesh.Mesh!.Vertices[2], mesh.Mesh.UV[2]));
        Assert.Equal(110, panel.Owner.Need<MeshRenderer>().LocalBounds.Size.X);

        panel.roundRect.displaceFactor = 0;
        panel.roundRect.shadowColor = Color.Black;
        panel.roundRect.shadowPosition = new(30, 0);
        Frames();
        Drawn(panel);
        Assert.Equal(80, panel.Owner.Need<MeshRenderer>().LocalBounds.Max.X, 1f);
    }

    [Fact]
    public void Fingers_hit_the_whole_panel_at_any_size_but_nothing()
    {
        var panel = Panel();
        panel.size = new(10);
        panel.roundRect.borderRadius = 8;
        Drawn(panel);
        var box = panel.Owner.Need<BoxCollider2D>();
        Assert.Equal((Vector2.One, 8), (box.Size, box.EdgeRadius));
        panel.Transform.LocalScale = default;
        Frames();
        Drawn(panel);
        Assert.True(float.IsFinite(box.Size.X) && box.EdgeRadius == 8);
        panel.Transform.LocalScale = new(2);
        Frames();
        Drawn(panel);
        Assert.Equal(16, box.EdgeRadius);
        panel.raycastTarget = false;
        Frames();
        Drawn(panel);
        Assert.False(box.IsEnabled);
    }

    [Fact]
    public void A_shadow_of_its_own_follows_even_a_panel_that_grows_from_nothing()
    {
        var (panel, shade) = (Panel(), Panel("Shade", 50));
        (panel.roundRect.shadowColor, panel.roundRect.shadowPosition) = (new(1, 0, 0), new(0, -50));
        panel.shadowObject = shade;
        panel.Transform.LocalScale = default;
        Frames();
        Drawn(panel);
        panel.Transform.LocalPosition = new(100, 50, 10);
        panel.Transform.LocalScale = new(2, 2, 1);
        Frames();
        Assert.Equal(0, Drawn(panel).GetColor("_ShadowColor").A);
        Assert.True(shade.isShadow && !panel.isShadow);
        Assert.Equal(new(1, 0, 0), shade.Owner.Need<MeshRenderer>().SharedMaterial!.GetColor("_ShadowColor"));
        Assert.Equal((0, 255), (ColourAt(new(100, -130, 0)).Green, ColourAt(new(100, 100, 0)).Green));
        Assert.Equal((new(100, 50, 50), new(2, 2, 1)), (shade.Transform.Position, shade.Transform.LocalScale));
        panel.Owner.Destroy();
        Frames();
        Assert.True(shade.IsDestroyed);
    }

    [Fact]
    public void A_source_material_gives_what_is_not_overridden()
    {
        var panel = Panel();
        var source = new Material("VemoUI/RoundRect");
        source.SetFloat("_BorderRadius", 33);
        source.SetFloat("_BorderSize", 5);
        source.SetVector("_ShadowXYSB", new(1, 2, 3, 4));
        panel.material = source;
        panel.roundRect.overrides = RoundRect.Overrides.borderSize | RoundRect.Overrides.gradientType | RoundRect.Overrides.shadowDeltaSize;
        (panel.roundRect.borderSize, panel.roundRect.gradientType) = (7, RoundRect.GradientType.Radial);
        var drawn = Drawn(panel);
        Assert.Equal((33, 7), (drawn.GetFloat("_BorderRadius"), drawn.GetFloat("_BorderSize")));
        Assert.Equal(default, drawn.GetVector("_ShadowXYSB"));
        // Both colours are the same.
        Assert.False(drawn.IsKeywordOn("_GRADIENT_RADIAL"));

        panel.material = new("Sprites/Default");
        Frames();
        Assert.Equal(0, Drawn(panel).GetFloat("_BorderRadius"));
    }

    [Fact]
    public void A_panel_of_another_size_is_touched_there_at_once()
    {
        var panel = Panel();
        Frames();
        Drawn(panel);
        panel.size = new(600, 300);
        Assert.Equal(600, panel.Owner.Need<BoxCollider2D>().Bounds.Size.X, 1f);
    }

    [Fact]
    public void A_panel_fits_what_stands_below_it()
    {
        foreach (var isGraphic in (bool[])[false, true])
        {
            var o = new SceneObject("Fit");
            RoundRectFront panel = isGraphic ? o.Add<RoundRectGraphic>() : o.Add<RoundRectMesh>();
            panel.roundRect.fitToChildren = true;
            panel.roundRect.fitMargin = new(5, 10);
            var child = new SceneObject("Child", o.Transform) { Transform = { LocalPosition = new(40, 0, 0) } };
            child.Add<UIRect>().SizeDelta = new(200, 100);
            var shade = new SceneObject("Shade", o.Transform);
            panel.shadowObject = isGraphic ? shade.Add<RoundRectGraphic>() : shade.Add<RoundRectMesh>();
            Frames();
            Drawn(panel);
            Frames();
            Drawn(panel);
            Assert.Equal(new(-65, -60, 210, 120), panel.rect);

            (panel.roundRect.displaceConst, panel.roundRect.displaceFactor) = (0.5f, 40);
            Frames();
            Drawn(panel);
            // At once the displacement may add 20 on each side of what is drawn, and touched.
            var corners = o.Need<MeshFilter>().Mesh!.Vertices;
            Assert.Equal((new(-85, -80, 0), new(165, 80, 0)), (corners[0], corners[2]));
            Assert.Equal((corners[0], corners[2]), (corners[4], corners[5]));
            Assert.Equal(40, o.Need<BoxCollider2D>().Bounds.Center.X, 0.01f);
        }
    }
}
