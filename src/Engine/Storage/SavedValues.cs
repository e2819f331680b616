using System.Diagnostics;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>
/// Named values in a file, which outlive the run whatever happens to the program, the disk or the file. They live in memory and belong to the game's
/// thread. To be saved, they are copied, and another thread writes the copy: no frame waits for the disk.
/// </summary>
public sealed class SavedValues
{
    private readonly SavedFile file;
    private readonly Dictionary<string, JToken> values;
    private readonly Dictionary<string, Func<JToken, JToken?, JToken, JToken>> joins = [];
    private bool isChanged;

    // What is to be saved next. The running save takes it by itself: the next frame may take long.
    private Dictionary<string, JToken>? due;

    // While it runs, the file belongs to it.
    private Task<FileChange?>? save;

    public SavedValues(string path, ValueForm form)
    {
        (FilePath, file) = (path, new(path, form));
        values = file.Open(out var problem);
        Problem = problem;
        // A file that was missing or damaged becomes whole again.
        isChanged = problem is not null || (!file.IsGood && values.Count > 0);
        Saving.Add(this);
    }

    public string FilePath { get; }

    /// <summary>Why the last try to save has failed.</summary>
    public string? Problem { get; private set; }

    /// <summary>Each change is saved at the end of its frame, and not only when somebody asks.</summary>
    public bool AutoSave { get; set; }

    public string[] Keys => [.. values.Keys];

    public JToken? Get(string key) => values.GetValueOrDefault(key);

    public void Set(string key, JToken value)
    {
        if (JToken.DeepEquals(Get(key), value)) return;
        values[key] = value;
        Touch();
    }

    public void Remove(string key)
    {
        if (values.Remove(key)) Touch();
    }

    public void Clear()
    {
        values.Clear();
        Touch();
    }

    /// <summary>The next save writes the file, be there something new or not.</summary>
    public void Touch()
    {
        Debug.Assert(MainThread.IsCurrent, "No other thread may change them: nothing guards them.");
        isChanged = true;
    }

    /// <summary>
    /// Merges a key's value with the file's, if the file opens only after the start, or another computer has written it meanwhile. Keys without such
    /// a merge take the file's value, unless this run has changed theirs.
    /// </summary>
    /// <param name="join">Takes the file's value, the one that this run last knew there, if any, and this run's.</param>
    public void JoinBy(string key, Func<JToken, JToken?, JToken, JToken> join) => joins[key] = join;

    /// <summary>Adds what an older file holds and this one lacks. That file is only read.</summary>
    public void Fill(string olderFile)
    {
        // This run's own file may still open later, and its values come first.
        if (Problem is not null) return;
        foreach (var (key, value) in file.ReadOther(olderFile)) values.TryAdd(key, value);
    }

    /// <summary>What the file's copy holds, for a value in which somebody finds damage.</summary>
    public JToken? GetCopy(string key) => file.ReadOther(file.CopyPath).GetValueOrDefault(key);

    /// <summary>Begins to save what has changed; false if that fails at present.</summary>
    public bool Save()
    {
        if (isChanged) Copy();
        Step();
        return Problem is null;
    }

    /// <inheritdoc cref="SavedFile.IsGivenUp"/>
    internal void GiveUpFile() => file.IsGivenUp = true;

    /// <summary>Begins the save that is due, and takes over what has come of the last one.</summary>
    /// <param name="waits">Returns only when the disk has it, or the try has failed.</param>
    internal void Step(bool waits = false)
    {
        while (save is not null || due is not null)
        {
            save ??= Task.Run(Write);
            // Wait would throw what the save has failed with.
            if (waits) Task.WaitAny(save);
            if (!save.IsCompleted) return;
            if (save.Exception?.InnerException is { } failure) (Problem, isChanged) = (failure.Message, true);
            else if (save.Result is { } change) Join(change);
            else Problem = null;
            save = null;
        }
    }

    private void Copy() => (due, isChanged) = (new(values), false);

    private FileChange? Write()
    {
        FileChange? change = null;
        while (change is null && Interlocked.Exchange(ref due, null) is { } copy) change = file.Write(copy);
        return change;
    }

    // Nothing was written, since somebody else has changed the file. What has come of both is due at once.
    private void Join(FileChange change)
    {
        foreach (var (key, saved) in change.After)
        {
            var (lastKnown, current) = (change.Before.GetValueOrDefault(key), Get(key));
            if (current is not null && joins.TryGetValue(key, out var join)) values[key] = join(saved, lastKnown, current);
            else if (JToken.DeepEquals(current, lastKnown)) values[key] = saved;
        }

        Copy();
    }
}
