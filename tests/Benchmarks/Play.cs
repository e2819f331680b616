namespace Pexil.Benchmarks;

/// <summary>What carries the play: animated figures, and machines that run.</summary>
internal static class Play
{
    private const int Figures = 50, Parts = 12, Machines = 100;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("pexil-benchmark").FullName;
        try
        {
            Write(folder, "animations/dance.json", $$"""{ "length": 1, "wrap": "Loop", "objects": { {{Dance()}} }, "events": [ { "time": 0.5, "call": "OnStep" } ] }""");
            Write(folder, "animations/figure.json", """
                { "parameters": { "Rest": "trigger", "Mood": 0 },
                  "layers": { "Base Layer": { "states": {
                      "Dance": { "clip": "dance", "to": { "Still": "Rest & Mood > 0" } }, "Still": { "to": { "Dance": "end" } } } } } }
                """);
            Write(folder, "machines/walk.json", """
                { "variables": { "n": 0.5, "place": [1, 2, 3] },
                  "states": [
                    { "name": "Walk", "actions": [ { "Set": { "place": "place * 0.5 + [0, 1, 0]" } }, { "Place": { "of": "self", "position": "place", "axes": "xy" } },
                        { "Test": { "if": "n * 2 > 5 or place.y < 0", "send": "END", "repeat": true } }, { "Wait": 0.25 } ], "on": { "END": "Rest" } },
                    { "name": "Rest" } ] }
                """);
            Steps.Begin();
            Assets.Root = folder;
            for (var i = 0; i < Figures; i++)
            {
                var figure = new SceneObject("figure");
                for (var part = 0; part < Parts; part++) _ = new SceneObject($"part{part}", figure.Transform);
                figure.Add<Animator>().Controller = Assets.Need<AnimatorController>("figure");
            }

            for (var i = 0; i < Machines; i++) new SceneObject("walker").Add<StateMachine>().Graph = Assets.Need<MachineGraph>("walk");
            for (var i = 0; i < 300; i++) Stage.Step(1 / 60.0);
            Measure.Report($"{Figures} animated figures of {Parts} parts and {Machines} machines", Measure.Middle(300, () => Stage.Step(1 / 60.0)), "ms", 2);
            Measure.Report("memory taken in such a frame", Steps.BytesOf(100), "bytes", 0);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static string Dance() => string.Join(", ", Enumerable.Range(0, Parts).Select(part =>
        $$"""
        "part{{part}}": { "rotation": [[0, 0], [0.3, {{part * 5}}], [1, 0]], "position": [[0, [0, 0, 0]], [0.5, [{{part}}, 10, 0]], [1, [0, 0, 0]]], "scale.y": [[0, 1], [0.7, 1.1], [1, 1]] }
        """));

    private static void Write(string folder, string name, string text)
    {
        var file = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
