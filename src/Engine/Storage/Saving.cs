using System.Diagnostics;

namespace Pexil.Engine;

/// <summary>Brings all saved values to the disk. Only a game that is paused or ends waits until they are there.</summary>
public static class Saving
{
    // Seconds for the last tries to save when the game ends. A virus scanner or a backup that holds a file lets go of it sooner.
    private const double LastPatience = 3;

    private static readonly Lock Adding = new();
    private static SavedValues[] savedValues = [];
    private static bool isFailureReported;

    static Saving() => Statics.Begin(() =>
    {
        Finish();
        savedValues = [];
        isFailureReported = false;
    });

    /// <summary>Something does not reach the disk at present.</summary>
    public static bool IsFailing => Failing is not null;

    private static SavedValues? Failing => Array.Find(savedValues, static values => values.Problem is not null);

    /// <summary>At the game's start several files are read at once, each on another thread.</summary>
    internal static void Add(SavedValues values)
    {
        lock (Adding) savedValues = [.. savedValues, values];
    }

    /// <summary>Saves at the end of each frame what has <see cref="SavedValues.AutoSave"/>, and all values when the game is paused or ends.</summary>
    internal static void Step()
    {
        if (Stage.IsPaused) SaveAll();
        else
            foreach (var values in savedValues)
            {
                values.Step();
                // What has failed is tried again once a second.
                if (values.Problem is null ? values.AutoSave : Clock.FrameNumber % 60 == 0) values.Save();
            }

        if (Stage.IsQuitting) TryLast();
        if (Failing is { } failing && !isFailureReported)
            Report.Error("Nothing can be saved in {0}, but --data can name another folder: {1}", Path.GetDirectoryName(failing.FilePath), failing.Problem);
        else if (!IsFailing && isFailureReported) Report.Tell("All is saved now");
        isFailureReported = IsFailing;
    }

    private static void TryLast()
    {
        for (var start = Stopwatch.GetTimestamp(); IsFailing && Stopwatch.GetElapsedTime(start).TotalSeconds < LastPatience; Thread.Sleep(50)) SaveAll();
        if (!IsFailing) return;
        foreach (var values in savedValues) values.GiveUpFile();
        SaveAll();
    }

    // All begin before the first is waited for: a slow disk takes them together. What is under way may still fail, and is then saved anew.
    private static void SaveAll()
    {
        Finish();
        foreach (var values in savedValues) values.Save();
        Finish();
    }

    private static void Finish()
    {
        foreach (var values in savedValues) values.Step(waits: true);
    }
}
