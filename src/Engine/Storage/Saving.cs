using System.Collections.Concurrent;
using System.Diagnostics;

namespace Pexil.Engine;

/// <summary>Brings all saved values to the disk, on a thread of its own: no frame waits for it.</summary>
public static class Saving
{
    // Seconds for the last tries to save when the game ends. A virus scanner or a backup that holds a file lets go of it sooner.
    private const double LastPatience = 3;

    private static readonly BlockingCollection<Task> Saves = [];
    private static SavedValues[] savedValues = [];
    private static bool isFailureReported;

    static Saving()
    {
        new Thread(Run) { Name = "Saving", IsBackground = true }.Start();
        Statics.Begin(() =>
        {
            foreach (var values in savedValues) values.Step(waits: true);
            savedValues = [];
            isFailureReported = false;
        });
    }

    /// <summary>Something does not reach the disk at present.</summary>
    public static bool IsFailing => Failing is not null;

    private static SavedValues? Failing => Array.Find(savedValues, static values => values.Problem is not null);

    internal static void Add(SavedValues values)
    {
        lock (Saves) savedValues = [.. savedValues, values];
    }

    /// <summary>Hands a save to the thread for it, which takes one after another.</summary>
    internal static Task<T> Begin<T>(Func<T> write)
    {
        var save = new Task<T>(write);
        Saves.Add(save);
        return save;
    }

    /// <summary>Saves at the end of each frame what has <see cref="SavedValues.AutoSave"/>, and all values when the game is paused or ends.</summary>
    internal static void Step()
    {
        foreach (var values in savedValues)
        {
            values.Step();
            // What has failed is tried again once a second.
            if (Stage.IsPaused || (values.Problem is null ? values.AutoSave : Clock.FrameNumber % 60 == 0)) values.Save();
        }

        if (Stage.IsQuitting) TryLast();
        if (Failing is { } failing && !isFailureReported)
            Report.Error("Nothing can be saved in {0}, but --data can name another folder: {1}", Path.GetDirectoryName(failing.FilePath), failing.Problem);
        else if (!IsFailing && isFailureReported) Report.Tell("All is saved now");
        isFailureReported = IsFailing;
    }

    private static void TryLast()
    {
        for (var start = Stopwatch.GetTimestamp(); IsFailing && Stopwatch.GetElapsedTime(start).TotalSeconds < LastPatience; Thread.Sleep(50))
            foreach (var values in savedValues) values.Save();
        if (!IsFailing) return;
        foreach (var values in savedValues) values.SaveWithoutFile();
    }

    private static void Run()
    {
        foreach (var save in Saves.GetConsumingEnumerable()) save.RunSynchronously();
    }
}
