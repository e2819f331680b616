using SkiaSharp;

namespace Pexil.Pictures.Tests;

/// <summary>The window draws only where something has changed. What stays must look as if all of it had just been drawn.</summary>
public class KeptPictureTests : GamePlay
{
    private const int Width = 640, Height = 360;

    private readonly SKSurface kept = Surface(), whole = Surface();
    private readonly List<string> traces = [];
    private int frame;

    public KeptPictureTests() => Screen.Resize(Width, Height);

    [Theory]
    [InlineData(nameof(PexilSceneName.PexilLogo))]
    [InlineData(nameof(PexilSceneName.MetaLobby))]
    [InlineData(nameof(PexilSceneName.PexilLobby))]
    [InlineData(nameof(PexilSceneName.MetaIntro))]
    public void A_scene_that_moves_leaves_no_traces(string scene)
    {
        Launcher.Start(scene);
        for (var i = 0; i < 500; i++) Watch(() => Frames());
        Assert.Empty(traces);
    }

    [Fact]
    public void A_round_leaves_no_traces()
    {
        Launcher.Start(nameof(PexilSceneName.PexilLobby));
        var player = RoundPlayer.Begin(Alphabet.CharacterType.Cat);
        for (var i = 0; i < 10000 && !player.IsFinished; i++) Watch(player.Step);
        Assert.True(player.IsFinished);
        Assert.Empty(traces);
    }

    /// <summary>Each time something reaches beyond where it was, or leaves a place that nothing else fills.</summary>
    [Fact]
    public void A_camera_a_line_and_bones_that_change_leave_no_traces()
    {
        var camera = AddCamera(z: -1000);
        camera.Background = Color.Black;
        var line = new SceneObject("Line").Add<LineRenderer>();
        line.Points = [new(-300, -200, 0), new(-250, 200, 0), new(-200, -200, 0)];
        var cloth = new SceneObject("Cloth").Add<SkinnedMeshRenderer>();
        var bone = new SceneObject("Bone").Transform;
        cloth.Mesh = new()
        {
            Vertices = [new(0, 0, 0), new(0, 100, 0), new(100, 0, 0)],
            Triangles = [0, 1, 2],
            BoneWeights = [new(0), new(0), new(0)],
            BindPoses = [Matrix.Identity],
        };
        cloth.Bones = [bone];
        var crop = new SceneObject("Crop").Add<Crop>();
        crop.Size = new(150, 100);
        var cropped = new SceneObject("Cropped", crop.Transform).Add<PictureRenderer>();
        (cropped.Size, cropped.Color) = (new(300, 60), Color.Parse("#20D040"));
        (line.Color, cloth.Color) = (Color.Parse("#D02040"), Color.Parse("#2040D0"));
        for (var i = 0; i < 300; i++)
        {
            Watch(() =>
            {
                line.Width = 10 + i % 100;
                bone.Position = new(i, i - 150, 0);
                if (i % 3 == 0) crop.Transform.Position = new(200 - i, -200, 0);
                cropped.Transform.LocalPosition = new(i * 7 % 400 - 200, 0, 0);
                if (i % 50 == 15) camera.Viewport = new(0, 0, 1 - i / 500f, 1);
                Frames();
            });
        }

        Assert.Empty(traces);
    }

    private void Watch(Action step)
    {
        if (frame == 0) Compare().Forget();
        Screen.Canvas = kept.Canvas;
        step();
        Screen.KeepsPicture = true;
    }

    // Begun before all others that wait for a frame's end, it is the first to go on there: nothing has moved since the drawing.
    private async Task Compare()
    {
        for (; ; frame++)
        {
            await Wait.EndOfFrame();
            if (frame % 10 != 0) continue;
            whole.Canvas.Clear(SKColors.Black);
            Painter.Draw(whole.Canvas);
            // An image of another size may have come since: some edges are a little softer or sharper.
            if (Differences() is { Length: > 20 } wrong)
                traces.Add($"frame {frame}: {wrong.Length} pixels, the first at {wrong[0] % Width}, {wrong[0] / Width}");
        }
    }

    private int[] Differences()
    {
        using var first = whole.PeekPixels();
        using var second = kept.PeekPixels();
        var a = first.GetPixelSpan();
        var b = second.GetPixelSpan();
        var found = new List<int>();
        for (var i = 0; i < a.Length; i++)
            if (Math.Abs(a[i] - b[i]) > 64 && (found.Count == 0 || found[^1] != i / 4)) found.Add(i / 4);
        return [.. found];
    }

    private static SKSurface Surface() => SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));

    public override void Dispose()
    {
        whole.Dispose();
        kept.Dispose();
        base.Dispose();
    }
}
