using System.Diagnostics;
using Pexil.Benchmarks;
using Pexil.Tools;

var words = new Words(args, """
    Tells how fast the engine and the game are, and what memory they need, beside what it should be:

    dotnet run -c Release --project tests/Benchmarks
    """);
var isBareWindow = words.Has(Start.BareWindow);
words.End();
if (OwnScreen.IsNeeded)
{
    OwnScreen.Run(args);
    return;
}

if (isBareWindow)
{
    Start.ShowBareWindow();
    return;
}

// What is saved on the way must not touch anybody's progress.
var data = Directory.CreateTempSubdirectory("pexil-benchmarks");
Environment.SetEnvironmentVariable("PEXIL_DATA", data.FullName);
Measure.Report("a step with 5000 objects, 1000 of them moving", Steps.Moving(), "ms", 1);
Measure.Report("memory taken in such a frame at rest", Steps.BytesAtRest(), "bytes", 0);
Measure.Report("a step with 200 scripts that run", Steps.Scripts(), "ms", 1);
Measure.Report("loading a scene of 1000 objects", Steps.Loading(), "ms", 50);
Measure.Report("unpacking a mesh of 50,000 triangles", PackedMeshes.Unpacking(), "ms", 10);
Play.Run();
if (Drawing.Open())
{
    Drawing.Run();
    Maps.Run();
    Round.Run();
    OtherGames.Run();
    Start.Run();
}

data.Delete(recursive: true);

internal static class Measure
{
    public static void Report(string what, double value, string unit, double most) =>
        Console.WriteLine(FormattableString.Invariant($"{(value <= most ? "  ok" : "SLOW")}  {what}: {value:0.00} {unit} (at most {most:0.#})"));

    /// <summary>Milliseconds of one run: the middle one of many, since other programs run beside.</summary>
    public static double Middle(int runs, Action action)
    {
        var times = new double[runs];
        for (var i = 0; i < runs; i++)
        {
            var start = Stopwatch.GetTimestamp();
            action();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        Array.Sort(times);
        return times[runs / 2];
    }
}
