using System.Diagnostics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Benchmarks;

/// <summary>Draws a full scene through the graphics device, or what stands in for one; it needs a screen.</summary>
internal static unsafe class Drawing
{
    private const int Width = 1280, Height = 720;

    public static void Run()
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            Console.WriteLine("There is no screen to draw on: xvfb-run brings one");
            return;
        }

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        var window = SDL_CreateWindow("Benchmark"u8, Width, Height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        SDL_GL_CreateContext(window);
        SDL_GL_SetSwapInterval(0);
        using var graphics = GRContext.CreateGl(GRGlInterface.Create());
        using var target = new GRBackendRenderTarget(Width, Height, 0, 8, new GRGlFramebufferInfo(0, 0x8058));
        using var surface = SKSurface.Create(graphics, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);

        var turning = Fill();
        Screen.Canvas = surface.Canvas;
        Screen.Graphics = graphics;
        var start = Stopwatch.GetTimestamp();
        Frame();
        Console.WriteLine($"      first picture after {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
        for (var i = 0; i < 60; i++) Frame();
        Measure.Report("200 pictures, 20 of them turning, and 10 lines of text", Measure.Middle(200, Frame), "ms a frame", 1000 / 60.0);

        // Beside other programs the clock says little; what all cores did together says more.
        using var process = Process.GetCurrentProcess();
        var worked = process.TotalProcessorTime;
        for (var i = 0; i < 60; i++) Frame();
        process.Refresh();
        Console.WriteLine($"      work of all cores for it: {(process.TotalProcessorTime - worked).TotalMilliseconds / 60:0.0} ms a frame");

        turning.Clear();
        for (var i = 0; i < 60; i++) Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 60; i++) Frame();
        Measure.Report("memory taken in such a frame at rest", (GC.GetAllocatedBytesForCurrentThread() - before) / 60.0, "bytes", 0);
        GC.Collect(2, GCCollectionMode.Aggressive, true, true);
        process.Refresh();
        Measure.Report("memory of the whole program", process.WorkingSet64 / 1e6, "MB", 250);

        void Frame()
        {
            foreach (var t in turning) t.LocalRotation *= Maths.Turn(new(0, 0, 2));
            Stage.Step(1 / 60.0);
            graphics.Flush();
            SDL_GL_SwapWindow(window);
        }
    }

    private static List<Transform> Fill()
    {
        Steps.Begin();
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.Transform.Position = new(0, 0, -10000);
        camera.HalfHeight = Height / 2f;
        var turning = new List<Transform>();
        var pictures = Assets.Addresses("pictures").Where(a => a.StartsWith("characters/", StringComparison.Ordinal)).Take(40).ToArray();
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
