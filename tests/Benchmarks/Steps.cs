using System.Text;
using Pexil.Scenarios;

namespace Pexil.Benchmarks;

internal static class Steps
{
    public sealed class Mover : Component
    {
        public Vector3 Place;

        protected override void Frame()
        {
            Transform.LocalPosition += new Vector3(Clock.Delta, 0, 0);
            // Whoever moves is looked for: the placement in the world is worth nothing until it is asked for.
            Place = Transform.Position;
        }
    }

    public static double Moving()
    {
        Begin();
        Fill(moving: 1000);
        for (var i = 0; i < 100; i++) Stage.Step(1 / 60.0);
        return Measure.Middle(300, () => Stage.Step(1 / 60.0));
    }

    public static double BytesAtRest()
    {
        Begin();
        Fill(moving: 0);
        for (var i = 0; i < 200; i++) Stage.Step(1 / 60.0);
        return BytesOf(100);
    }

    /// <summary>200 scripts of which each reads two lines in every frame.</summary>
    public static double Scripts()
    {
        Begin();
        for (var i = 0; i < 200; i++) new SceneObject("player").Add<ScenarioPlayer>().Script = ["nested -1", "\tif [Time.time] < 0", "\t\tprint", "\twait 0"];
        for (var i = 0; i < 100; i++) Stage.Step(1 / 60.0);
        return Measure.Middle(300, () => Stage.Step(1 / 60.0));
    }

    /// <summary>The memory that one of the next frames takes. Its picture counts only if a step is given that draws it.</summary>
    public static double BytesOf(int frames, Action? step = null)
    {
        step ??= static () => Stage.Step(1 / 60.0);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < frames; i++) step();
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)frames;
    }

    public static double Loading()
    {
        var folder = Directory.CreateTempSubdirectory("pexil-benchmark").FullName;
        Directory.CreateDirectory(Path.Combine(folder, "scenes"));
        var text = new StringBuilder("[");
        for (var i = 0; i < 100; i++)
        {
            text.Append(i == 0 ? "" : ",").Append($$"""{ "name": "Group{{i}}", "position": [{{i}}, 0, 5], "children": [""");
            for (var j = 0; j < 9; j++)
                text.Append(j == 0 ? "" : ",").Append($$"""{ "name": "Part{{j}}", "position": [0, {{j}}], "PictureRenderer": { "Size": [10, 20], "Color": "#FF8040" }, "BoxCollider": {} }""");
            text.Append("] }");
        }

        File.WriteAllText(Path.Combine(folder, "scenes", "Large.json"), text.Append(']').ToString());
        var time = Measure.Middle(9, () =>
        {
            Begin();
            Assets.Root = folder;
            Scenes.Load("Large");
            Stage.Step(1 / 60.0);
        });
        Directory.Delete(folder, recursive: true);
        return time;
    }

    public static void Begin()
    {
        Statics.Reset();
        Chance.Seed(1);
        MainThread.Enter();
        TypeTable.Register(typeof(Mover).Assembly);
    }

    private static void Fill(int moving)
    {
        for (var i = 0; i < 500; i++)
        {
            var group = new SceneObject("group");
            for (var j = 0; j < 9; j++)
            {
                var o = new SceneObject("part", group.Transform);
                if (j % 3 == 0) o.Add<PictureRenderer>();
                if (i * 9 + j < moving * 4.5 && (i * 9 + j) * 2 / 9 != (i * 9 + j - 1) * 2 / 9) o.Add<Mover>();
            }
        }
    }
}
