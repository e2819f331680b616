using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Benchmarks;

/// <summary>The game as ./play builds it, in a window: how soon it is there, beside an empty window of the same libraries, and what it needs.</summary>
internal static partial class Start
{
    public const string BareWindow = "--bare-window";

    private const int Runs = 21;

    private static readonly string Data = Path.Combine(Device.DataFolder, "start");

    public static void Run()
    {
        var home = Path.GetFullPath("..", Assets.Root);
        var game = Path.Combine(home, "build/Release/Pexil");
        if (!File.Exists(game))
        {
            Console.WriteLine("      the start is not measured: ./play --help builds the game first");
            return;
        }

        // In turns: what else runs beside them slows them all down alike.
        var (bare, direct, played) = (new List<double>(), new List<double>(), new List<double>());
        for (var i = 0; i < Runs; i++)
        {
            bare.Add(FirstPicture(Say(Environment.ProcessPath!, BareWindow)));
            direct.Add(FirstPicture(Play(game, "0.3")));
            played.Add(FirstPicture(Play(Path.Combine(home, "play"), "0.3")));
        }

        Console.WriteLine(FormattableString.Invariant($"      first picture of an empty window: {Middle(bare):0} ms"));
        Measure.Report("first picture of the game", Middle(direct), "ms", 2 * Middle(bare));
        Measure.Report("what ./play adds to it", Middle(played) - Middle(direct), "ms", 50);
        foreach (var scene in Assets.Addresses("scenes"))
        {
            var needs = Needs().Match(Play(game, "12", "--scene", scene));
            // In the two films all of the picture moves all the time.
            Measure.Report($"{scene}, work of all cores", Number(needs, 1), "cores", scene is "PexilLogo" or "MetaIntro" ? 1 : 0.5);
            Measure.Report($"{scene}, memory", Number(needs, 2), "MB", 160);
        }
    }

    /// <summary>Shows an empty window, without anything of the game: the game's start is compared with it.</summary>
    public static unsafe void ShowBareWindow()
    {
        const int width = 1280, height = 720;
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        var window = SDL_CreateWindow("Empty"u8, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        SDL_GL_CreateContext(window);
        SDL_GL_SetSwapInterval(0);
        using var graphics = GRContext.CreateGl(GRGlInterface.Create());
        using var surface = SKSurface.Create(graphics, new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, 0x8058)), GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        surface.Canvas.Clear(SKColors.White);
        graphics.Flush();
        SDL_GL_SwapWindow(window);
        using var process = Process.GetCurrentProcess();
        Console.WriteLine(FormattableString.Invariant($"first picture after {(DateTime.Now - process.StartTime).TotalMilliseconds:0} ms"));
    }

    private static string Play(string program, string seconds, params string[] words) => Say(program, ["--fps", "--data", Data, "--seconds", seconds, .. words]);

    private static string Say(string program, params string[] words)
    {
        using var process = Process.Start(new ProcessStartInfo(program, words) { RedirectStandardOutput = true })!;
        var said = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return said;
    }

    private static double FirstPicture(string said) => Number(Times().Match(said), 1);
    private static double Number(Match found, int group) => double.Parse(found.Groups[group].Value, CultureInfo.InvariantCulture);
    private static double Middle(List<double> times) => times.Order().ElementAt(times.Count / 2);

    [GeneratedRegex("first picture after ([0-9]+) ms")]
    private static partial Regex Times();

    [GeneratedRegex("([0-9.]+) cores, ([0-9]+) MB")]
    private static partial Regex Needs();
}
