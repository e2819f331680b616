using System.Diagnostics;
using Pexil.Imaging.Benchmarks;
using Pexil.Tools;

var words = new Words(args, """
    Sets the image library beside its own general paths and beside what one would install instead: milliseconds, the middle of many rounds.

    dotnet run -c Release --project tests/ImagingBenchmarks -- [WORD…]

    With words, only what has one of them in its name. All use as many threads as the program sees processors: with
    DOTNET_PROCESSOR_COUNT=1 in front, one.
    """);
if (args.FirstOrDefault(word => !Contests.All.Any(contest => IsNamed(contest, word))) is { } unknown) words.Refuse($"No name here has '{unknown}' in it.");

Libraries.LimitThreads(Environment.ProcessorCount);
Console.WriteLine($"{Environment.ProcessorCount} threads");
Console.WriteLine($"{"",-44}{"general",9}{"Imaging",9}{"gain",7}   others");
foreach (var contest in Contests.All.Where(contest => args.Length == 0 || args.Any(word => IsNamed(contest, word))))
{
    Action[] ways = [contest.General, contest.Imaging, .. contest.Others.Select(other => other.Run)];
    foreach (var way in ways) way();

    // In turns, so that whatever else the computer does slows all of them down.
    var times = ways.Select(_ => new List<double>()).ToArray();
    var clock = Stopwatch.StartNew();
    for (var round = 0; round < 5 || round < 41 && clock.Elapsed.TotalSeconds < 5; round++)
        for (var i = 0; i < ways.Length; i++)
        {
            var start = Now();
            ways[i]();
            times[i].Add((Now() - start).TotalMilliseconds);
        }

    var middle = times.Select(list => list.Order().ElementAt(list.Count / 2)).ToArray();
    var others = contest.Others.Select((other, i) => $"{other.Name} {middle[i + 2]:0.00}");
    Console.WriteLine($"{contest.Name,-44}{middle[0],9:0.00}{middle[1],9:0.00}{middle[0] / middle[1],6:0.0}×   {string.Join(", ", others)}");
}

static bool IsNamed(Contest contest, string word) => contest.Name.Contains(word, StringComparison.OrdinalIgnoreCase);

// One thread is measured by the time that it had a processor, which busy neighbours don't stretch.
static TimeSpan Now() => Environment.ProcessorCount == 1 ? Environment.CpuUsage.TotalTime : Stopwatch.GetElapsedTime(0);
