using Pexil.Core;
using Pexil.Game;

namespace Pexil.Benchmarks;

/// <summary>The fullest scenes of the game: how soon they stand, and how they run while their rows do.</summary>
internal static class Maps
{
    public static void Run()
    {
        Run(PexilSceneName.PexilLobby, "the box map", () =>
        {
            var mover = Search.First<ConveyorScrollerModules>()!.Mover;
            return () => mover.ScrollOneItem(ScrollDirection.Right);
        });
        Run(PexilSceneName.MetaLobby, "the letters map", () =>
        {
            var (mover, direction) = (Search.First<HorizontalMover>()!, ScrollDirection.Right);
            return () =>
            {
                if (mover.IsScrolling) return;
                var (at, last) = (mover.Content.CurrentItemIndex, mover.Content.Settings.Items.Count - 1);
                if (at == 0 || at == last) direction = at == 0 ? ScrollDirection.Right : ScrollDirection.Left;
                mover.ScrollOneItem(direction);
            };
        });
    }

    /// <param name="find">Finds what scrolls the scene's row, to be called in every frame.</param>
    private static void Run(PexilSceneName scene, string name, Func<Action> find)
    {
        Steps.Begin();
        Launcher.Prepare();
        Measure.Report($"loading {name}, with its first picture", Measure.Middle(7, Load), "ms", 500);
        for (var i = 0; i < 240; i++) Drawing.Step();
        Measure.Report($"{name} at rest", Measure.Middle(200, Drawing.Step), "ms a frame", 1000 / 60.0);
        var drawn = Enumerable.Range(0, 300).Average(_ =>
        {
            Drawing.Step();
            return Screen.Changes.Sum(area => area.Width * area.Height);
        });
        Measure.Report("drawn anew in such a frame", drawn / 1000, "thousand pixels", 250);

        var move = find();
        for (var i = 0; i < 600; i++)
        {
            move();
            Drawing.Step();
        }

        Drawing.Report($"{name} while it scrolls", move);
        for (var i = 0; i < 600; i++) Stage.Step(1 / 60.0);
        var taken = Enumerable.Range(0, 300).Select(_ => Steps.BytesOf(1)).Order().ToArray();
        Measure.Report("memory that most of its frames take at rest", taken[150], "bytes", 0);

        void Load()
        {
            Scenes.Load(scene.ToString());
            Drawing.Step();
            Drawing.Step();
        }
    }
}
