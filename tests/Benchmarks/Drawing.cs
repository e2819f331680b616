using System.Diagnostics;
using Pexil.Desktop;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Benchmarks;

/// <summary>Draws a full scene as the program does where there is no graphics card. It needs a screen.</summary>
internal static unsafe class Drawing
{
    private const int Width = 1280, Height = 720;

    private static Canvas canvas = null!;

    /// <summary>Opens the window; false without a screen.</summary>
    public static bool Open()
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            Console.WriteLine("There is no screen to draw on, and Xvfb, which would stand in for one, did not start");
            return false;
        }

        SKGraphics.Init();
        canvas = new PlainCanvas(SDL_CreateWindow("Benchmark"u8, Width, Height, 0));
        return true;
    }

    /// <summary>A frame as the program's window makes it.</summary>
    public static void Step()
    {
        Screen.Canvas = canvas.Begin(Width, Height, out var isNew);
        Screen.KeepsPicture = !isNew;
        Stage.Step(1 / 60.0);
        Screen.Canvas = null;
        if (Screen.Changes.Count > 0) canvas.Show(isNew);
    }

    /// <summary>Measures frames, before each of which something happens: with their pictures, and without.</summary>
    public static void Report(string what, Action happens)
    {
        Measure.Report(what, Measure.Middle(300, Seen), "ms a frame", 1000 / 60.0);
        // Beside other programs the clock says little; what all cores did together says more.
        var before = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < 300; i++) Seen();
        Console.WriteLine(FormattableString.Invariant($"      work of all cores for it: {(Environment.CpuUsage.TotalTime - before).TotalMilliseconds / 300:0.0} ms a frame"));
        Measure.Report("the game's own part of it", Measure.Middle(300, Unseen), "ms a frame", 2);

        void Seen()
        {
            happens();
            Step();
        }

        void Unseen()
        {
            happens();
            Stage.Step(1 / 60.0);
        }
    }

    public static void Run()
    {
        var turning = Fill();
        var start = Stopwatch.GetTimestamp();
        Step();
        Console.WriteLine($"      first picture after {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
        Report("200 pictures, 20 of them turning, and 10 lines of text", () =>
        {
            foreach (var t in turning) t.LocalRotation *= Maths.Turn(new(0, 0, 2));
        });

        for (var i = 0; i < 60; i++) Step();
        var taken = Enumerable.Range(0, 60).Select(_ => Steps.BytesOf(1, Step)).Order().ToArray();
        Measure.Report("memory that most frames take at rest", taken[30], "bytes", 0);
        GC.Collect(2, GCCollectionMode.Aggressive, true, true);
        using var process = Process.GetCurrentProcess();
        Measure.Report("memory of the whole program", process.WorkingSet64 / 1e6, "MB", 250);
    }

    private static List<Transform> Fill()
    {
        Steps.Begin();
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.Transform.Position = new(0, 0, -10000);
        camera.HalfHeight = Height / 2f;
        var turning = new List<Transform>();
        var pictures = Assets.Addresses("pictures", "characters/").Take(40).ToArray();
        Picture.Prepare(pictures).Wait();
        for (var i = 0; i < 200; i++)
        {
            var shown = new SceneObject("picture").Add<PictureRenderer>();
            shown.Picture = Assets.Need<Picture>(pictures[i % pictures.Length]);
            shown.Size = new(0, 200);
            shown.Transform.Position = new(i % 20 * 60 - 570, i / 20 * 55 - 250, i);
            if (i % 10 == 0) turning.Add(shown.Transform);
        }

        for (var i = 0; i < 10; i++)
        {
            var line = new SceneObject("text").Add<TextRenderer>();
            (line.Text, line.FontSize, line.Color) = ($"Line {i}: a cat, a whale and a parrot went to sea", 40, Color.Parse("#5A2E2A"));
            line.Transform.Position = new(0, i * 60 - 270, -1);
        }

        return turning;
    }
}
