using SkiaSharp;

namespace Pexil.Engine.Tests;

public class MaterialTests : GameTest
{
    private readonly Camera camera;

    public MaterialTests()
    {
        Screen.Resize(160, 90);
        camera = AddCamera(z: -100);
        camera.HalfHeight = 45;
    }

    private static MeshRenderer Quad(float x, Material? material = null)
    {
        var o = new SceneObject("quad");
        o.Transform.Position = new(x, 0, 0);
        o.Add<MeshFilter>().Mesh = Mesh.Quad(new(-20, -20, 40, 40));
        var renderer = o.Add<MeshRenderer>();
        renderer.SharedMaterial = material;
        return renderer;
    }

    private static SKColor At(float x, float y = 0) => ColourAt(new(x, y, 0));

    [Fact]
    public void A_material_is_shared_until_someone_asks_for_an_own_one()
    {
        var shared = new Material("Unlit/AndroidTransparentQuobar") { Color = new(1, 0, 0) };
        var (a, b) = (Quad(-40, shared), Quad(40, shared));
        Assert.Equal(SKColors.Red, At(-40));
        shared.Color = new(0, 0, 1);
        Assert.Equal((SKColors.Blue, SKColors.Blue), (At(-40), At(40)));
        a.Material.Color = new(1, 0, 0);
        Assert.Equal((SKColors.Red, SKColors.Blue), (At(-40), At(40)));
        b.Values = new();
        b.Values.SetColor("_Color", new(0, 0, 0));
        Assert.Equal(SKColors.Black, At(40));
        b.Values = null;
        Assert.Equal(SKColors.Blue, At(40));
        Assert.Null(Shader.Find("Nothing/Such"));
        Assert.False(new Material("VemoUber/RGBA/T/Blend: Alpha").HasProperty("_Color"));
        Assert.True(new Material("VemoUber/RGB+A/TVC/Blend: Alpha").HasProperty("_MainTex_Alpha"));
    }

    [Fact]
    public void A_picture_shows_the_common_material_and_what_is_set_by_hand()
    {
        var picture = new SceneObject("picture").Add<PictureRenderer>();
        picture.Size = new(40);
        picture.Texture = Plain(new(0, 0, 255));
        Assert.True(picture.SharedMaterial!.HasProperty("_Alpha"));
        Assert.Equal(SKColors.Blue, At(0));
        picture.Values = new();
        picture.Values.SetFloat("_Alpha", 0);
        Assert.Equal(SKColors.White, At(0));
        picture.Values.SetFloat("_Alpha", 1);
        picture.Values.SetTexture("_MainTex", Plain(new(255, 0, 0)));
        Assert.Equal(SKColors.Red, At(0));
        picture.Values = null;
        Assert.Equal(SKColors.Blue, At(0));

        static Texture2D Plain(Color32 color)
        {
            var texture = new Texture2D(1, 1);
            texture.SetPixels([color]);
            return texture;
        }
    }

    [Fact]
    public void Alpha_may_come_from_another_texture()
    {
        var mask = new Texture2D(2, 1) { Filter = TextureFilter.Point };
        mask.SetPixels([new Color32(255, 255, 255), new Color32(0, 0, 0)]);
        var apart = new Material("VemoUber/RGB+A/TC/Blend: Alpha") { Color = new(1, 0, 0) };
        apart.SetTexture("_MainTex_Alpha", mask);
        Quad(0, apart);
        Assert.Equal((SKColors.Red, SKColors.White), (At(-10), At(10)));
    }

    [Fact]
    public void Materials_lie_over_each_other()
    {
        Material clear = new("SVG/Color") { Color = Color.Clear }, red = new("SVG/Color") { Color = new(1, 0, 0) }, blue = new("SVG/Color") { Color = new(0, 0, 1) };
        var quad = Quad(0);
        quad.SharedMaterials = [blue, clear];
        Assert.Equal(SKColors.Blue, At(0));
        quad.SharedMaterials = [red, blue];
        Assert.Equal(SKColors.Blue, At(0));
    }

    [Fact]
    public void Pixels_come_back_as_they_were_written_and_row_0_is_at_the_bottom()
    {
        var texture = new Texture2D(2, 2) { Filter = TextureFilter.Point };
        Color32[] pixels = [new(255, 0, 0), new(10, 200, 30, 1), new(0, 0, 255), new(1, 2, 3, 0)];
        texture.SetPixels(pixels);
        texture.Apply();
        Assert.Equal(pixels, texture.GetPixels32());
        Assert.Throws<ArgumentException>(() => texture.SetPixels(new Color32[3]));
        Quad(0, new("Unlit/Transparent") { MainTexture = texture });
        Assert.Equal((SKColors.Red, SKColors.Blue), (At(-10, -10), At(-10, 10)));
    }

    [Fact]
    public void A_camera_draws_one_object_into_a_texture_and_a_silhouette_keeps_its_shape()
    {
        var red = Quad(-40, new("SVG/Color") { Color = new(1, 0, 0) });
        red.Owner.Layer = 10;
        red.Transform.LocalScale = new(0.5f, 1, 1);
        var target = new RenderTexture(40, 40);
        var eye = new SceneObject("eye").Add<Camera>();
        eye.Transform.Position = new(-40, 0, -100);
        (eye.HalfHeight, eye.Background, eye.Mask, eye.Target) = (20, Color.Clear, 1 << 10, target);
        eye.Draw();
        eye.Owner.Destroy();
        var shot = new Texture2D(40, 40);
        shot.ReadFrom(target);
        Assert.Equal(new Color32(255, 0, 0), shot.GetPixels32()[20 * 40 + 20]);
        Assert.Equal(0, shot.GetPixels32()[20 * 40 + 5].A);

        var shape = new Material("Custom/SiluetteShader") { MainTexture = target, Color = new(0, 0, 1) };
        shape.SetTexture("_AlphaMap", target);
        Quad(40, shape);
        Assert.Equal((SKColors.Blue, SKColors.White), (At(40), At(25)));
    }

    [Fact]
    public void What_is_drawn_at_the_end_of_a_frame_covers_the_picture_until_the_next()
    {
        async Task Cover()
        {
            await Wait.EndOfFrame();
            Immediate.Quad(new(0, 0, 80, 90), new("Sprites/Default") { Color = new(0, 0, 0, 0.5f) });
        }

        Cover().Forget();
        Frames();
        Assert.Equal((128, 255), (At(-40).Red, At(40).Red), (a, b) => Math.Abs(a.Item1 - b.Item1) <= 1 && a.Item2 == b.Item2);
        Frames();
        Assert.Equal(255, At(-40).Red);
    }

    [Fact]
    public void Screen_and_world_are_two_ways_of_one_road()
    {
        camera.Viewport = new(0.5f, 0, 0.5f, 1);
        camera.Transform.Position = new(100, 50, -100);
        Assert.Equal(80f / 90, camera.Aspect, 3);
        Assert.Equal(new Vector3(120, 45, 100), camera.ToScreen(new(100, 50, 0)));
        Assert.Equal(new Vector3(110, 60, 0), camera.ToWorld(new(130, 55), 100));
        Assert.Equal(new Vector3(60, 5, -90), camera.ViewportToWorld(default, 10));
        Assert.Equal(new Vector3(110, 60, -99), camera.RayAt(new(130, 55)).Origin);
        camera.FrameRect = new(0, 0.2f, 1, 0.5f);
        Assert.Equal(new Rect(80, 18, 80, 45), camera.PixelRect);
        camera.FrameRect = new(0, 0, 1, 1);
        camera.Transform.LocalDegrees = new(0, 0, 90);
        var turned = camera.ToScreen(new(100, 60, 0));
        Assert.Equal((130, 45), (MathF.Round(turned.X), MathF.Round(turned.Y)));
        Assert.Same(camera, Camera.Main);
        camera.IsEnabled = false;
        Assert.Null(Camera.Main);
    }
}
