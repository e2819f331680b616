using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Pexil.Testing;

/// <summary>A test over the real engine without a window: everything process-wide starts afresh, frames are stepped by hand.</summary>
public abstract class GameTest : IDisposable
{
    private readonly List<string> expected = [];
    private string? assets;

    protected GameTest()
    {
        Environment.SetEnvironmentVariable("PEXIL_DATA", DataFolder);
        ReportedFaults.Take();
        Statics.Reset();
        Chance.Seed(1);
        MainThread.Enter();
        TypeTable.Register(GetType().Assembly);
        AudioClip.OtherWords = Game.SoundAddresses.ToFile;
    }

    /// <summary>The test's own place for saved data, which outlives a reset as it would a restart.</summary>
    protected string DataFolder { get; } = Path.Combine(Path.GetTempPath(), $"pexil-data-{Path.GetRandomFileName()}");

    /// <summary>
    /// The game will report an exception or a missing voice with these words. One that nobody has named fails the test, and so does one
    /// that was named in vain. What a test throws into the game itself says "as the test asks".
    /// </summary>
    protected void ExpectReport(string words) => expected.Add(words);

    /// <summary>Steps frames of a sixtieth of a second.</summary>
    protected internal static void Frames(int count = 1, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < count; i++) Stage.Step(seconds);
    }

    /// <summary>How many bytes a frame takes.</summary>
    protected static long MemoryOfFrame() => MemoryOf(() => Frames());

    /// <summary>How many bytes something takes, as the mean of ten times. The runtime itself takes some now and then, when it compiles a method anew: the least of many means counts.</summary>
    protected static long MemoryOf(Action action)
    {
        var least = long.MaxValue;
        for (var tries = 0; tries < 20; tries++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 10; i++) action();
            least = Math.Min(least, (GC.GetAllocatedBytesForCurrentThread() - before) / 10);
        }

        return least;
    }

    /// <summary>The window is hidden and comes back: all is saved then, and the disk waited for.</summary>
    protected static void HideWindow()
    {
        Stage.Pause(true);
        Stage.Pause(false);
    }

    protected internal static void Seconds(double seconds) => Frames((int)Math.Ceiling(seconds * 60 - 1e-6));

    /// <summary>Steps until something holds, and fails after so many game seconds. Unless it has a name, the failure shows its code.</summary>
    protected internal static void StepUntil(Func<bool> condition, double seconds = 10, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (var left = seconds * 60; !condition(); left--)
        {
            if (left <= 0) throw new TimeoutException($"Not within {seconds} s: {what}");
            Frames();
        }
    }

    /// <summary>Frames pass while the network takes its time.</summary>
    protected static void WaitFor(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") => StepUntil(() =>
    {
        if (condition()) return true;
        Thread.Sleep(1);
        return false;
    }, seconds: 500, what);

    /// <summary>Writes a file into an asset folder of the test's own.</summary>
    protected void Asset(string path, string text) => Asset(path, System.Text.Encoding.UTF8.GetBytes(text));

    protected void Asset(string path, byte[] bytes)
    {
        assets ??= Directory.CreateTempSubdirectory("pexil-assets").FullName;
        var file = Path.Combine(assets, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, bytes);
        Assets.Root = assets;
    }

    /// <summary>The main camera of a scene that has none.</summary>
    protected static Camera AddCamera(float z = 0) => new SceneObject("Camera") { Tag = "MainCamera", Transform = { Position = new(0, 0, z) } }.Add<Camera>();

    /// <summary>From now on objects hear of the fingers on them.</summary>
    protected static void TrackTouches()
    {
        _ = InputMT.mousePosition;
        Frames(3);
    }

    /// <summary>Where the main camera shows a place, in pixels of the window.</summary>
    protected internal static Vector2 Pixel(Vector3 place) => Camera.Main!.ToScreen(place).To2D();

    /// <summary>A finger on a place, down and up again. It may slip to another one meanwhile.</summary>
    protected internal static void Tap(Vector3 place = default, Vector3? slipsTo = null) => TapPixel(Pixel(place), slipsTo is { } end ? Pixel(end) : null);

    /// <summary>The same where the main camera shows nothing.</summary>
    protected static void TapPixel(Vector2 pixel, Vector2? slipsTo = null)
    {
        Touches.Press(1, pixel);
        Frames(2);
        if (slipsTo is { } end)
        {
            Touches.Move(1, end);
            Frames();
        }

        Touches.Release(1);
        Frames(2);
    }

    /// <summary>A finger goes along the middle of the picture, and stays down.</summary>
    protected static void Drag(float from, float to, int frames, double frame = 1 / 60.0)
    {
        Touches.Press(1, Pixel(new(from, 0, 0)));
        Frames(1, frame);
        for (var i = 1; i <= frames; i++)
        {
            Touches.Move(1, Pixel(new(from + (to - from) * i / frames, 0, 0)));
            Frames(1, frame);
        }
    }

    /// <summary>The addresses of all pages that open from now on.</summary>
    protected static List<string> NotePages()
    {
        var opened = new List<string>();
        Links.Opener = address =>
        {
            opened.Add(address);
            return Task.FromResult(true);
        };
        return opened;
    }

    /// <summary>The addresses of all sounds that begin from now on.</summary>
    protected static List<string> NoteSounds()
    {
        var heard = new List<string>();
        Mixer.Begun += sound => heard.Add(sound.Clip.Address);
        return heard;
    }

    /// <summary>The addresses of all that fall silent before their end from now on.</summary>
    protected static List<string> NoteCutSounds()
    {
        var cut = new List<string>();
        Mixer.CutShort += sound => cut.Add(sound.Clip.Address);
        return cut;
    }

    protected static void Near(Vector3 expected, Vector3 actual) =>
        Xunit.Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{expected} expected, {actual} found");

    protected static Scene Load(string scene)
    {
        var load = Scenes.Load(scene);
        Frames();
        return load.Task.GetAwaiter().GetResult()!;
    }

    /// <summary>Draws what all cameras see now.</summary>
    protected static SKBitmap Picture() => Screenshot.Take();

    /// <summary>In which colour the main camera shows a place now.</summary>
    protected static SKColor ColourAt(Vector3 place = default)
    {
        using var picture = Picture();
        var pixel = Pixel(place);
        return picture.GetPixel((int)pixel.X, Screen.Height - (int)pixel.Y);
    }

    /// <summary>Saves what a test has built as a picture, to be looked at, in the folder that PEXIL_PICTURES names. Does nothing without one.</summary>
    protected static void KeepPicture(string name)
    {
        if (Environment.GetEnvironmentVariable("PEXIL_PICTURES") is { } folder) Screenshot.Save(Path.Combine(folder, name + ".png"));
    }

    public virtual void Dispose()
    {
        Statics.Reset();
        if (assets is not null) Directory.Delete(assets, recursive: true);
        DeleteData();
        GC.SuppressFinalize(this);

        var reported = ReportedFaults.Take();
        Xunit.Assert.All(expected, words => Xunit.Assert.Contains(reported, r => r.Contains(words)));
        expected.Add("as the test asks");
        var surprises = reported.Where(r => !expected.Exists(r.Contains)).ToArray();
        Xunit.Assert.True(surprises.Length == 0, $"The game reported: {string.Join("\n\n", surprises)}");
    }

    // A download may still be on its way to the disk.
    private void DeleteData()
    {
        for (var tries = 100; Directory.Exists(DataFolder); tries--)
        {
            try
            {
                Directory.Delete(DataFolder, recursive: true);
            }
            catch (IOException) when (tries > 0)
            {
                Thread.Sleep(10);
            }
        }
    }
}
