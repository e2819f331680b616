using Pexil.Core;
using Pexil.Game;

namespace Pexil.Benchmarks;

/// <summary>The fullest scene of the game: how soon it stands, and how it runs while the belt does.</summary>
internal static class BoxMap
{
    public static void Run()
    {
        Steps.Begin();
        Launcher.Prepare();
        Drawing.Use();
        Measure.Report("loading the box map, with its first picture", Measure.Middle(7, Load), "ms", 500);
        for (var i = 0; i < 120; i++) Drawing.Step();
        Measure.Report("the box map at rest", Measure.Middle(200, Drawing.Step), "ms a frame", 1000 / 60.0);

        var mover = Search.First<ConveyorScrollerModules>()!.Mover;
        for (var i = 0; i < 600; i++) Scroll();
        Measure.Report("the box map while it scrolls", Measure.Middle(300, Scroll), "ms a frame", 1000 / 60.0);
        Console.WriteLine($"      work of all cores for it: {Drawing.WorkOfAllCores(300, Scroll):0.0} ms a frame");
        Screen.Canvas = null;
        Measure.Report("the game's own part of it", Measure.Middle(300, Scroll), "ms a frame", 2);
        for (var i = 0; i < 600; i++) Stage.Step(1 / 60.0);
        var taken = Enumerable.Range(0, 300).Select(_ => Steps.BytesOf(1)).Order().ToArray();
        Measure.Report("memory that most of its frames take at rest", taken[150], "bytes", 0);

        void Scroll()
        {
            mover.ScrollOneItem(ScrollDirection.Right);
            Drawing.Step();
        }
    }

    private static void Load()
    {
        Scenes.Load(nameof(PexilSceneName.PexilLobby));
        Drawing.Step();
        Drawing.Step();
    }
}
