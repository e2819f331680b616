using System.Diagnostics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Benchmarks;

/// <summary>Draws a full scene through the graphics device, or what stands in for one; it needs a screen.</summary>
internal static unsafe class Drawing
{
    private const int Width = 1280, Height = 720;

    private static SDL_Window* window;
    private static GRContext graphics = null!;
    private static SKSurface? surface;

    /// <summary>Opens the window; false without a screen.</summary>
    public static bool Open()
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            Console.WriteLine("There is no screen to draw on, and Xvfb, which would stand in for one, did not start");
            return false;
        }

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        window = SDL_CreateWindow("Benchmark"u8, Width, Height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        SDL_GL_CreateContext(window);
        SDL_GL_SetSwapInterval(0);
        graphics = GRContext.CreateGl(GRGlInterface.Create());
        surface = SKSurface.Create(graphics, new GRBackendRenderTarget(Width, Height, 0, 8, new GRGlFramebufferInfo(0, 0x8058)), GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        return true;
    }

    /// <summary>What is drawn from here on goes to the window.</summary>
    public static void Use()
    {
        Screen.Canvas = surface!.Canvas;
        Screen.Graphics = graphics;
    }

    public static void Clear()
    {
        surface!.Canvas.Clear(SKColors.White);
        Show();
    }

    public static void Step()
    {
        Stage.Step(1 / 60.0);
        Show();
    }

    private static void Show()
    {
        graphics.Flush();
        SDL_GL_SwapWindow(window);
    }

    /// <summary>Beside other programs the clock says little; what all cores did together says more.</summary>
    public static double WorkOfAllCores(int frames, Action frame)
    {
        using var process = Process.GetCurrentProcess();
        var worked = process.TotalProcessorTime;
        for (var i = 0; i < frames; i++) frame();
        process.Refresh();
        return (process.TotalProcessorTime - worked).TotalMilliseconds / frames;
    }

    public static void Run()
    {
        var turning = Fill();
        Use();
        var start = Stopwatch.GetTimestamp();
        Frame();
        Console.WriteLine($"      first picture after {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
        for (var i = 0; i < 60; i++) Frame();
        Measure.Report("200 pictures, 20 of them turning, and 10 lines of text", Measure.Middle(200, Frame), "ms a frame", 1000 / 60.0);

        Console.WriteLine($"      work of all cores for it: {WorkOfAllCores(60, Frame):0.0} ms a frame");

        turning.Clear();
        for (var i = 0; i < 60; i++) Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 60; i++) Frame();
        Measure.Report("memory taken in such a frame at rest", (GC.GetAllocatedBytesForCurrentThread() - before) / 60.0, "bytes", 0);
        GC.Collect(2, GCCollectionMode.Aggressive, true, true);
        using var process = Process.GetCurrentProcess();
        Measure.Report("memory of the whole program", process.WorkingSet64 / 1e6, "MB", 250);

        void Frame()
        {
            foreach (var t in turning) t.LocalRotation *= Maths.Turn(new(0, 0, 2));
            Step();
        }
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
