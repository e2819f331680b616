using System.Diagnostics;
using System.Globalization;

namespace Pexil.Desktop;

/// <summary>How long the pictures took, all of a frame and the game's own share, and what they needed of the computer.</summary>
internal sealed class FrameTimes
{
    // The number of pictures after which a scene has settled. Only from then on is the processor's work measured.
    private const int PicturesUntilSettled = 180;

    private readonly List<(double Seconds, double Work)> frames = [];
    private double secondsToFirst;
    private TimeSpan workBefore;

    public void Add(double seconds, double work)
    {
        if (frames.Count == 0) secondsToFirst = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
        frames.Add((seconds, work));
        if (frames.Count == PicturesUntilSettled) workBefore = Environment.CpuUsage.TotalTime;
    }

    public override string ToString()
    {
        // The first frame holds the loading, and is told apart.
        var laterFrames = frames.Skip(1).ToList();
        if (laterFrames.Count == 0) return "No picture was shown.";
        var slow = laterFrames.Select(f => f.Seconds).Order().ElementAt(laterFrames.Count * 99 / 100);
        var coresUsed = frames.Count > PicturesUntilSettled
            ? string.Create(CultureInfo.InvariantCulture, $"{(Environment.CpuUsage.TotalTime - workBefore).TotalSeconds / frames.Skip(PicturesUntilSettled).Sum(f => f.Seconds):0.00} cores, ")
            : "";
        return string.Create(CultureInfo.InvariantCulture,
            $"first picture after {secondsToFirst * 1000:0} ms; {frames.Count} pictures, {1 / laterFrames.Average(f => f.Seconds):0.0} a second; "
            + $"{laterFrames.Average(f => f.Work) * 1000:0.0} ms of work each; one in a hundred took over {slow * 1000:0.0} ms; {coresUsed}{Environment.WorkingSet / 1e6:0} MB");
    }
}
