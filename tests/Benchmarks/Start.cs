using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Pexil.Benchmarks;

/// <summary>From a program's start to its first picture: the game as ./play builds it, beside an empty window of the same libraries.</summary>
internal static partial class Start
{
    public const string BareWindow = "--bare-window";

    private const int Runs = 5;

    public static void Run()
    {
        var game = Path.Combine(Assets.Root, "../build/Release/Pexil");
        if (!File.Exists(game))
        {
            Console.WriteLine("      the start is not measured: ./play --help builds the game first");
            return;
        }

        var bare = Middle(Environment.ProcessPath!, BareWindow);
        Console.WriteLine(FormattableString.Invariant($"      first picture of an empty window: {bare:0} ms"));
        Measure.Report("first picture of the game", Middle(game, "--fps", "--seconds", "0.5", "--data", Directory.CreateTempSubdirectory("pexil-start").FullName), "ms", 3 * bare);
    }

    /// <summary>What the program started with <see cref="BareWindow"/> does.</summary>
    public static void ShowBareWindow()
    {
        if (!Drawing.Open()) return;
        Drawing.Clear();
        using var process = Process.GetCurrentProcess();
        Console.WriteLine(FormattableString.Invariant($"first picture after {(DateTime.Now - process.StartTime).TotalMilliseconds:0} ms"));
    }

    private static double Middle(string program, params string[] words)
    {
        var times = new List<double>();
        for (var i = 0; i < Runs; i++)
        {
            using var process = Process.Start(new ProcessStartInfo(program, words) { RedirectStandardOutput = true })!;
            var said = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            times.Add(double.Parse(FirstPicture().Match(said).Groups[1].Value, CultureInfo.InvariantCulture));
        }

        times.Sort();
        return times[Runs / 2];
    }

    [GeneratedRegex("first picture after ([0-9]+) ms")]
    private static partial Regex FirstPicture();
}
