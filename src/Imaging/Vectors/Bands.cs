using System.Runtime.ExceptionServices;

namespace Pexil.Imaging;

internal static class Bands
{
    // Below this, starting threads costs more than they save.
    private const int WorthThreads = 1 << 20;

    /// <summary>Divides lines among the processors where an image is large, always after a multiple of the step.</summary>
    public static void Run(int lines, int step, int pixels, Action<int, int> run)
    {
        var bands = pixels < WorthThreads ? 1 : Math.Min(Environment.ProcessorCount, lines / step);
        if (bands <= 1)
        {
            run(0, lines);
            return;
        }

        try
        {
            Parallel.For(0, bands, i => run(Edge(i), i == bands - 1 ? lines : Edge(i + 1)));
        }
        catch (AggregateException e)
        {
            // The caller gets the error itself, as it would without threads.
            ExceptionDispatchInfo.Throw(e.InnerExceptions[0]);
        }

        int Edge(int band) => (int)((long)(lines / step) * band / bands) * step;
    }
}
