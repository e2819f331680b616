using SkiaSharp;

namespace Pexil.Engine.Tests;

public class DrawingTests : GameTest
{
    private readonly Camera camera;

    public DrawingTests()
    {
        Screen.Resize(640, 360);
        camera = AddCamera(z: -10000);
        camera.HalfHeight = 180;
        camera.Background = Color.White;
    }

    private const string Face = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 100">
          <defs><linearGradient id="fur"><stop offset="0" stop-color="#FF0000"/><stop offset="1" stop-color="#FF0000"/></linearGradient></defs>
          <g stroke="#000000" stroke-width="4">
            <g id="EAR"><rect x="10" y="10" width="40" height="80" fill="url(#fur)"/></g>
            <g id="HEAD"><rect x="60" y="20" width="100" height="60" fill="#00FF00"/>
              <g id="EYE"><rect x="100" y="40" width="20" height="20" fill="#0000FF" stroke="none"/></g>
              <rect x="130" y="40" width="20" height="20" fill="#FFFF00" stroke="none"/></g>
          </g>
        </svg>
        """;

    [Fact]
    public void A_mistake_in_a_drawing_is_named()
    {
        Asset("pictures/face.svg", Face.Replace("</g>", ""));
        using var canvas = new SKCanvas(new SKBitmap(8, 8));
        Assert.StartsWith("face: svg: The 'g' start tag", Assert.Throws<ContentException>(() => Assets.Need<Picture>("face").DrawOn(canvas)).Message);
        Assert.StartsWith("face: svg: The 'g' start tag", Assert.Throws<ContentException>(() => Assets.Need<Picture>("face").Parts).Message);
        Asset("pictures/empty.svg", "");
        Assert.StartsWith("empty: svg: ", Assert.Throws<ContentException>(() => Assets.Need<Picture>("empty")).Message);
    }

    [Fact]
    public void A_picture_opens_into_parts_that_look_like_the_whole()
    {
        Asset("pictures/face.svg", Face);
        var face = Assets.Need<Picture>("face");
        var parts = new SceneObject("parts");
        face.Open(parts.Transform);
        Assert.Equal(["parts", "EAR", "HEAD", "HEAD_2", "EYE"], parts.Walk().Select(o => o.Name));
        var ear = parts.Find("EAR")!;
        Assert.Equal(new Vector3(-70, 0, 0), ear.Transform.Position);
        Assert.Equal(new Vector3(44, 84, 0), ear.Need<MeshRenderer>().Bounds.Size);
        Assert.Equal(new Vector3(10, 0, -2), parts.Find("HEAD/EYE")!.Transform.Position);

        using var inParts = Picture();
        parts.IsOn = false;
        var whole = new SceneObject("whole").Add<PictureRenderer>();
        whole.Picture = face;
        using var atOnce = Picture();
        Assert.Equal(new SKColor(255, 0, 0), atOnce.GetPixel(320 - 70, 180));
        Assert.Equal(new SKColor(0, 0, 255), atOnce.GetPixel(320 + 10, 180));
        Assert.Equal(atOnce.Pixels, inParts.Pixels);
        whole.FlipX = true;
        Assert.Equal(new SKColor(255, 0, 0), ColourAt(new(70, 0, 0)));
        whole.Size = new(face.Size.X / 2, 0);
        Assert.Equal(face.Size / 2, whole.ShownSize);
    }

    [Fact]
    public void What_stands_in_a_crop_is_seen_only_there_and_takes_no_more_pixels()
    {
        var frame = new SceneObject("frame").Add<Crop>();
        frame.Size = new(100, 60);
        frame.Transform.Position = new(40, 0, 0);
        var holder = new SceneObject("holder", frame.Transform);
        var sizes = new List<SKSizeI>();
        var large = new SceneObject("large", holder.Transform).Add<PictureRenderer>();
        large.Texture = new Artwork(SKRect.Create(1000, 1000), canvas =>
        {
            sizes.Add(canvas.DeviceClipBounds.Size);
            canvas.Clear(SKColors.Red);
        });
        // An image that grows is drawn with some room, but not beyond the crop.
        large.Size = new(50, 50);
        Picture().Dispose();
        large.Size = new(100_000, 100_000);
        string Seen()
        {
            using var picture = Picture();
            (int X, int Y)[] places = [(360, 180), (313, 180), (407, 180), (360, 153), (360, 207), (300, 180), (420, 180), (360, 140), (360, 220)];
            return string.Concat(places.Select(p => picture.GetPixel(p.X, p.Y) == SKColors.Red ? 'x' : '.'));
        }

        Assert.Equal("xxxxx....", Seen());
        Assert.All(sizes, s => Assert.InRange(s.Width, 1, 110));
        // What comes after it is whole, and it moves along with its frame.
        var after = new SceneObject("after").Add<PictureRenderer>();
        (after.Size, after.Color) = (new(20, 20), Color.Parse("#FF0000"));
        after.Transform.Position = new(-20, 0, -5);
        Assert.Equal("xxxxxx...", Seen());
        frame.Transform.Position = new(1000, 0, 0);
        Assert.Equal(".....x...", Seen());
        frame.IsEnabled = false;
        Assert.Equal("xxxxxxxxx", Seen());
    }

    [Fact]
    public void What_covers_a_crop_over_and_over_is_left_out()
    {
        var frame = new SceneObject("frame").Add<Crop>();
        frame.Size = new(100, 100);
        int Drawn(float size)
        {
            var drawn = 0;
            var holder = new SceneObject("holder", frame.Transform);
            for (var i = 0; i < 60; i++) new SceneObject("layer", holder.Transform).Add<PictureRenderer>().Texture = new Artwork(SKRect.Create(size, size), _ => Interlocked.Increment(ref drawn));
            Picture().Dispose();
            holder.IsOn = false;
            return drawn;
        }

        Assert.Equal(60, Drawn(20));
        Assert.InRange(Drawn(100), 10, 15);

        bool Sparkles(float size)
        {
            var sparks = new SceneObject("sparks", frame.Transform).Add<ParticleSystem>();
            (sparks.Burst, sparks.Size, sparks.Speed, sparks.Colors) = (300, new(size), default, [Color.Black]);
            sparks.Play();
            var colour = ColourAt();
            sparks.Owner.IsOn = false;
            return colour != SKColors.White;
        }

        Assert.Equal((true, false), (Sparkles(5), Sparkles(100)));
    }

    [Fact]
    public void Sparks_fly_up_fall_and_go_out_and_a_fountain_of_them_lasts()
    {
        var sparks = new SceneObject("sparks").Add<ParticleSystem>();
        (sparks.Directions, sparks.Speed, sparks.Life, sparks.Colors) = (new(90, 0), new(300), new(1.5f), [Color.Black]);
        sparks.Play();
        string Seen() => string.Concat(((float[])[75, 0, -105]).Select(y => ColourAt(new(0, y, 0)) == SKColors.White ? '.' : 'x'));
        Seconds(0.5);
        Assert.Equal("x..", Seen());
        Seconds(0.75);
        Assert.Equal("..x", Seen());
        Seconds(0.3);
        Assert.Equal("...", Seen());

        // Dots would not be seen in this colour.
        Asset("pictures/face.svg", Face);
        (sparks.Burst, sparks.Rate, sparks.IsLoop, sparks.Colors, sparks.Picture) = (0, 60, true, [Color.White], Assets.Need<Picture>("face"));
        sparks.Play();
        Seconds(3);
        Assert.Equal("xxx", Seen());
        sparks.Stop();
        Seconds(1.6);
        Assert.Equal("...", Seen());
        sparks.Transform.Position = new(0, 75, 0);
        sparks.EmitAt(new(0, -105, 0), 5);
        Assert.Equal("..x", Seen());
    }

    [Theory]
    [InlineData(float.NaN, 1)]
    [InlineData(float.PositiveInfinity, 1)]
    [InlineData(1e30f, 3)]
    public void What_is_nowhere_takes_nothing_else_out_of_the_picture(float scale, int times)
    {
        Transform? outer = null;
        for (var i = 0; i < times; i++)
        {
            outer = new SceneObject("nowhere", outer).Transform;
            (outer.LocalPosition, outer.LocalScale) = (new(0, 1, 1), new(scale, -scale, scale));
        }

        new SceneObject("lost", outer).Add<PictureRenderer>().Size = new(10, 10);
        var near = new SceneObject("near").Add<PictureRenderer>();
        (near.Size, near.Color) = (new(20, 20), Color.Parse("#FF0000"));
        near.Transform.Position = new(0, 0, -5);
        Assert.Equal(SKColors.Red, ColourAt());
    }

    [Fact]
    public void Near_things_cover_far_ones_and_equals_follow_the_tree()
    {
        var far = Square("far", 10, "#FF0000");
        var near = Square("near", 5, "#00FF00");
        Assert.Equal(new SKColor(0, 255, 0), ColourAt());
        near.Transform.LocalPosition = new(0, 0, 10);
        Assert.Equal(new SKColor(0, 255, 0), ColourAt());
        far.Transform.SiblingIndex = 5;
        Assert.Equal(new SKColor(255, 0, 0), ColourAt());
        far.Owner.Layer = 3;
        camera.Mask = 1;
        Assert.Equal(new SKColor(0, 255, 0), ColourAt());
        near.Transform.LocalPosition = new(0, 0, -10000 + camera.Near);
        Assert.Equal(new SKColor(0, 255, 0), ColourAt());
        near.Transform.LocalPosition = new(0, 0, -10000);
        Assert.Equal(SKColors.White, ColourAt());
    }

    [Fact]
    public void What_is_destroyed_is_not_drawn_again()
    {
        var square = Square("square", 0, "#FF0000");
        Assert.Equal(new SKColor(255, 0, 0), ColourAt());
        square.Owner.Destroy();
        Assert.False(square.IsRunning);
        Assert.Equal(SKColors.White, ColourAt());
        camera.Destroy();
        Assert.Null(Camera.Main);
    }

    [Fact]
    public void A_picture_comes_back_after_a_long_rest_and_stays_sharp_when_it_grows()
    {
        Asset("pictures/face.svg", Face);
        var face = new SceneObject("face").Add<PictureRenderer>();
        face.Picture = Assets.Need<Picture>("face");
        face.Pivot = new(0.15f, 0.5f);
        Assert.Equal(new SKColor(255, 0, 0), ColourAt());
        face.IsEnabled = false;
        Seconds(25);
        Assert.Equal(SKColors.White, ColourAt());
        face.IsEnabled = true;
        Assert.Equal(new SKColor(255, 0, 0), ColourAt());
        face.Transform.LocalScale = new(8);
        Assert.Equal(SKColors.Black, ColourAt(new(-174.5f, 0, 0)));
    }

    [Fact]
    public void Beside_the_main_cameras_picture_its_background_goes_on()
    {
        camera.FrameRect = new(0, 0, 1, 0.5f);
        camera.Background = Color.Parse("#BFE9FF");
        using var shown = ShownPicture();
        Assert.All(shown.Pixels, pixel => Assert.Equal(new(0xBF, 0xE9, 0xFF), pixel));
    }

    [Fact]
    public void What_hardly_moves_is_drawn_now_and_then_and_is_never_seen_far_from_its_place()
    {
        var square = Square("square", 0, "#000000").Transform;
        using var shown = ShownPicture();
        var drawn = 0;
        for (var i = 1; i <= 200; i++)
        {
            square.Position = new(i * 0.02f, 0, 0);
            Frames();
            if (Screen.Changes.Count > 0) drawn++;
            // Its left half, in pixels.
            var dark = Enumerable.Range(0, 320).Sum(x => 1 - shown.GetPixel(x, 180).Red / 255f);
            Assert.Equal(50 - square.Position.X, dark, 0.15f);
        }

        Assert.InRange(drawn, 20, 60);
        Frames();
        using var anew = Picture();
        Assert.Equal(anew.Pixels, shown.Pixels);
        Frames();
        Assert.Empty(Screen.Changes);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(20, 0.8f)]
    [InlineData(-135, 1.3f)]
    public void However_a_picture_is_turned_it_moves_as_its_drawing_would(float degrees, float size)
    {
        Asset("pictures/face.svg", Face);
        var face = new SceneObject("face").Add<PictureRenderer>();
        face.Picture = Assets.Need<Picture>("face");
        face.Transform.Degrees = new(0, 0, degrees);
        face.Transform.LocalScale = new(size);
        using var shown = ShownPicture();
        using var drawn = new SKBitmap(Screen.Width, Screen.Height);
        using var canvas = new SKCanvas(drawn);
        // Slowly, then faster and faster, and each time nearly at rest in the next frame.
        var step = 0.05f;
        for (var x = 0f; x < 100; x += step *= 1.1f)
        {
            MoveTo(x, Math.Clamp(step / 8, 0.125f, 0.5f));
            MoveTo(x + 0.01f, 0.125f);
        }

        // It was away for a moment, and has not run to where it comes back.
        MoveTo(50, 0.5f);
        MoveTo(50.01f, 0.125f);
        face.IsEnabled = false;
        Frames();
        face.IsEnabled = true;
        MoveTo(30.45f, 0.125f);

        face.Transform.Degrees = new(0, 90, 0);
        Frames();
        Assert.DoesNotContain(shown.Pixels, p => p != SKColors.White);

        void MoveTo(float x, float tolerance)
        {
            face.Transform.Position = new(x, 0.3f, 0);
            Frames();
            canvas.ResetMatrix();
            canvas.Clear(SKColors.White);
            canvas.Translate(320 + x, 180 - 0.3f);
            canvas.RotateDegrees(-degrees);
            canvas.Scale(size);
            canvas.Translate(-100, -50);
            face.Picture!.DrawOn(canvas);
            var off = Vector2.Abs(Middle(shown) - Middle(drawn));
            Assert.InRange(Math.Max(off.X, off.Y), 0, tolerance + 0.06f);
        }
    }

    [Fact]
    public void Something_new_takes_no_copies_of_what_stands_still_around_it()
    {
        Asset("pictures/face.svg", Face);
        for (var i = 0; i < 100; i++) new SceneObject("face").Add<PictureRenderer>().Picture = Assets.Need<Picture>("face");
        using var shown = ShownPicture();
        Frames(2);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Square("square", -5, "#FF0000");
        Frames();
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20_000);
    }

    [Fact]
    public void A_window_that_moves_shows_more_of_what_stands_still_behind_it()
    {
        var window = new SceneObject("window").Add<Crop>();
        window.Size = new(100, 100);
        var behind = Square("behind", 0, "#FF0000");
        behind.Size = new(600, 50);
        behind.Transform.SetParent(window.Transform);
        using var shown = ShownPicture();
        for (var i = 1; i <= 10; i++)
        {
            window.Transform.Position = new(i * 10, 0, 0);
            behind.Transform.Position = default;
            Frames();
            using var anew = Picture();
            Assert.Equal(anew.Pixels, shown.Pixels);
        }
    }

    [Fact]
    public void An_edge_looks_the_same_where_only_a_part_of_it_is_drawn_anew()
    {
        var board = new SceneObject("board").Add<PictureRenderer>();
        board.Texture = new Artwork(SKRect.Create(300, 100), canvas => canvas.Clear(SKColors.Black));
        board.Transform.Degrees = new(0, 0, 0.3f);
        var light = Square("light", -5, "#000000");
        light.Size = new(10, 10);
        using var shown = ShownPicture();
        for (var i = 1; i <= 100; i++)
        {
            board.Transform.Position = new(0, i * 0.03f, 0);
            light.Color = Color.Parse(i % 2 == 0 ? "#000000" : "#101010");
            Frames();
            using var anew = Picture();
            // It is off by an eighth of a pixel at most, which is 32 of 255.
            Assert.All(shown.Pixels.Zip(anew.Pixels), p => Assert.Equal(p.First.Red, p.Second.Red, 45f));
        }
    }

    [Theory]
    [InlineData("Custom/OutlineShader")]
    [InlineData("VemoUber/RGB+A/T/Blend: Alpha")]
    public void An_outline_and_a_mask_follow_a_picture_that_is_made_wider(string shader)
    {
        var face = new SceneObject("face").Add<PictureRenderer>();
        face.Texture = Disc(SKColors.Red);
        face.SharedMaterial = new(shader);
        face.SharedMaterial.SetTexture("_MainTex_Alpha", Disc(SKColors.White));
        using var narrow = Picture();
        face.Size = new(200, 100);
        using var wide = Picture();
        face.SharedMaterial = new(face.SharedMaterial);
        using var anew = Picture();
        Assert.NotEqual(narrow.Pixels, wide.Pixels);
        Assert.Equal(anew.Pixels, wide.Pixels);

        static Artwork Disc(SKColor colour) => new(SKRect.Create(100, 100), canvas => canvas.DrawCircle(50, 50, 40, new() { Color = colour }));
    }

    /// <summary>The middle of all that is not white, in pixels.</summary>
    private static Vector2 Middle(SKBitmap picture)
    {
        var (all, sum) = (0.0, (X: 0.0, Y: 0.0));
        var pixels = picture.Pixels;
        for (var i = 0; i < pixels.Length; i++)
        {
            var weight = 765 - pixels[i].Red - pixels[i].Green - pixels[i].Blue;
            all += weight;
            sum = (sum.X + weight * (i % picture.Width), sum.Y + weight * (i / picture.Width));
        }

        return new((float)(sum.X / all), (float)(sum.Y / all));
    }

    /// <summary>What a window shows: it stays from frame to frame, and is drawn anew only where something has changed.</summary>
    private static SKBitmap ShownPicture()
    {
        var shown = new SKBitmap(new SKImageInfo(Screen.Width, Screen.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        Screen.Canvas = new(shown);
        Frames();
        Screen.KeepsPicture = true;
        return shown;
    }

    private static PictureRenderer Square(string name, float z, string color)
    {
        var square = new SceneObject(name).Add<PictureRenderer>();
        square.Color = Color.Parse(color);
        square.Transform.LocalPosition = new(0, 0, z);
        return square;
    }
}
