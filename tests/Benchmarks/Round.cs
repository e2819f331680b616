using Pexil.Alphabet;
using Pexil.Game;
using Pexil.Testing;

namespace Pexil.Benchmarks;

/// <summary>A round with many letters on their way, and what a child waits for before it.</summary>
internal static class Round
{
    public static void Run()
    {
        Steps.Begin();
        Launcher.Prepare();
        // Eight boxes, and as many letters that run about.
        var player = RoundPlayer.Begin(CharacterType.QueenBee);
        for (var i = 0; i < 600; i++) Drawing.Step();
        Drawing.Report("a round while its letters run about", () => { });
        GC.KeepAlive(player);
        // One after the other, as a child plays them who never goes home.
        Begin(10);
        var before = Kept();
        Begin(100);
        Measure.Report("memory that a hundred rounds leave behind", Kept() - before, "MB", 1);
    }

    private static void Begin(int rounds)
    {
        for (var i = 0; i < rounds; i++) RoundPlayer.Begin(i % 2 == 0 ? CharacterType.Cat : CharacterType.Airplane);
    }

    private static double Kept()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return GC.GetTotalMemory(forceFullCollection: true) / 1e6;
    }
}
