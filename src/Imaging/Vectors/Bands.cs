namespace Pexil.Imaging;

internal static class Bands
{
    // Below this, starting threads costs more than they save.
    private const int WorthThreads = 1 << 20;

    /// <summary>Divides lines among the processors where an image is large, always after a multiple of the step.</summary>
    public static void Run(int lines, int step, long pixels, Action<int, int> run)
    {
        var bands = pixels < WorthThreads ? 1 : Math.Min(Environment.ProcessorCount, (lines + step - 1) / step);
        if (bands <= 1) run(0, lines);
        else Parallel.For(0, bands, i => run(Edge(i), i == bands - 1 ? lines : Edge(i + 1)));

        int Edge(int band) => (int)((long)lines / step * band / bands) * step;
    }
}
