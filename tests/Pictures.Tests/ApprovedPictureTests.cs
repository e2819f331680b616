using System.Runtime.CompilerServices;
using Pexil.ParentMenus;
using SkiaSharp;

namespace Pexil.Pictures.Tests;

/// <summary>
/// What a child sees, beside small pictures that somebody has looked at. After a change that is meant,
/// PEXIL_APPROVE=1 ./test approved takes the present ones: look at them before they are kept.
/// </summary>
public class ApprovedPictureTests : GamePlay
{
    private const int Width = 320, Height = 180;

    // Somebody may just blink or wave.
    private const double MostChanged = 0.04;

    [Theory]
    [InlineData("logo", nameof(PexilSceneName.PexilLogo), 3.5)]
    [InlineData("introduction", nameof(PexilSceneName.MetaIntro), 3)]
    [InlineData("letters", nameof(PexilSceneName.MetaLobby), 6)]
    [InlineData("boxes", nameof(PexilSceneName.PexilLobby), 4)]
    public void Scenes_look_as_approved(string name, string scene, double seconds)
    {
        Launcher.Start(scene);
        Play(seconds);
        Compare(name);
    }

    [Fact]
    public void The_round_and_the_gate_look_as_approved()
    {
        Launcher.Start(nameof(PexilSceneName.PexilMiniGame));
        Play(1.5);
        Compare("round");
        ParentalGate.GateService.CreateUIView(_ => { });
        Seconds(1);
        Compare("gate");
    }

    // What is loaded beside comes now sooner, now later: whoever draws lots in a frame gets the same ones.
    private static void Play(double seconds)
    {
        for (var i = 0; i < seconds * 60; i++)
        {
            Chance.Seed(i);
            Frames();
        }
    }

    private static void Compare(string name, [CallerFilePath] string source = "")
    {
        var file = Path.Combine(Path.GetDirectoryName(source)!, "Approved", name + ".png");
        if (Environment.GetEnvironmentVariable("PEXIL_APPROVE") is not null)
        {
            using var now = Small();
            Save(now, file);
            return;
        }

        using var approved = SKBitmap.Decode(file);
        using var beside = new SKBitmap(Width * 3, Height);
        // Boxes may just jump: then they stand still a moment later.
        for (var tries = 10; !IsAlike(approved, beside); tries--)
        {
            if (tries == 0)
            {
                var seen = Path.Combine(Path.GetTempPath(), $"pexil-{name}.png");
                Save(beside, seen);
                Assert.Fail($"'{name}' looks different: {seen} shows it as approved, as it is now, and where they differ");
            }

            Play(0.2);
        }
    }

    private static bool IsAlike(SKBitmap approved, SKBitmap beside)
    {
        using var now = Small();
        var changed = 0;
        for (var y = 0; y < Height; y++)
        {
            for (var x = 0; x < Width; x++)
            {
                var (a, b) = (approved.GetPixel(x, y), now.GetPixel(x, y));
                var by = Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));
                if (by > 40) changed++;
                beside.SetPixel(x, y, a);
                beside.SetPixel(x + Width, y, b);
                beside.SetPixel(x + Width * 2, y, new((byte)by, (byte)by, (byte)by));
            }
        }

        return changed <= Width * Height * MostChanged;
    }

    private static SKBitmap Small()
    {
        using var large = Picture();
        return large.Resize(new SKSizeI(Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    private static void Save(SKBitmap picture, string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var output = File.Create(file);
        picture.Encode(output, SKEncodedImageFormat.Png, 100);
    }
}
