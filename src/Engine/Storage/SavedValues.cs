using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>
/// Named values in a file, which outlive the run whatever happens to the program, the disk or the file. They live in memory and belong
/// to the game's thread; <see cref="Saving"/> brings to the disk what has changed.
/// </summary>
public sealed class SavedValues
{
    private readonly ValueForm form;
    private readonly Dictionary<string, Func<JToken, JToken?, JToken, JToken>> joins = [];

    // Guards the values in memory. It is held only for moments.
    private readonly Lock memory = new();
    private readonly Dictionary<string, JToken> values = new(StringComparer.Ordinal);
    private volatile bool isChanged, isDue;

    // Guards the file. It is held while the disk takes its time: the game's thread must not wait for it within a frame.
    private readonly Lock disk = new();
    private volatile Dictionary<string, JToken>? found;
    private volatile string? problem;

    // The file's modification time when this run last read or wrote it. If it has another one now, somebody else has written the file since: a second
    // computer that shares the folder, for example.
    private DateTime? known;

    // The file's values at that time, or its copy's for as long as the file itself cannot be opened. No lock guards them: while "found" is set, only
    // the game's thread writes them; otherwise only the thread that holds "disk".
    private Dictionary<string, JToken> basis = [];

    // The file is undamaged, and can be overwritten. Otherwise the next save keeps it under another name.
    private bool isGood;

    // Problems that were reported already. The next try, a second later, would report them again.
    private readonly HashSet<string> told = [];

    public SavedValues(string path, ValueForm form)
    {
        (FilePath, this.form) = (path, form);
        Try(() => Load(patience: 0.3));
        if (problem is not null)
        {
            // Perhaps only the copy of a damaged file cannot be opened: then the file itself can still be read in part.
            foreach (var (key, value) in ReadOther(FilePath, patience: 0).Concat(ReadOther(CopyPath))) basis.TryAdd(key, value);
            foreach (var (key, value) in basis) values[key] = value;
        }

        TakeFound();
        Saving.Add(this);
    }

    public string FilePath { get; }

    /// <summary>Written after the file, it holds the same: damage to one of the two costs nothing.</summary>
    private string CopyPath => FilePath + ".before";

    private DateTime FileTime => File.GetLastWriteTimeUtc(FilePath);

    /// <summary>Why the last try to save has failed.</summary>
    public string? Problem => problem;

    /// <summary>Each change is saved at the end of its frame, and not only when somebody asks.</summary>
    public bool AutoSave { get; set; }

    public string[] Keys
    {
        get
        {
            lock (memory) return [.. values.Keys];
        }
    }

    public JToken? Get(string key)
    {
        lock (memory) return values.GetValueOrDefault(key);
    }

    public void Set(string key, JToken value)
    {
        lock (memory)
        {
            if (values.TryGetValue(key, out var old) && JToken.DeepEquals(old, value)) return;
            values[key] = value;
            isChanged = true;
        }
    }

    public void Remove(string key)
    {
        lock (memory) isChanged |= values.Remove(key);
    }

    public void Clear()
    {
        lock (memory) values.Clear();
        Touch();
    }

    /// <summary>The next save writes the file, be there something new or not.</summary>
    public void Touch() => isChanged = true;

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
        if (problem is not null) return;
        var older = ReadOther(olderFile);
        lock (memory)
            foreach (var (key, value) in older) values.TryAdd(key, value);
    }

    /// <summary>What the file's copy holds, for a value in which somebody finds damage.</summary>
    public JToken? GetCopy(string key) => ReadOther(CopyPath).GetValueOrDefault(key);

    /// <summary>
    /// Begins to save what has changed; false if that fails at present. While the game is paused, this returns when the disk has it.
    /// </summary>
    public bool Save()
    {
        do
        {
            TakeFound();
            if (isChanged) isDue = true;
            if (Stage.IsPaused) WriteIfDue();
            else if (isDue) Saving.Begin();
        }
        while (Stage.IsPaused && found is not null);

        return problem is null;
    }

    /// <summary>For the game's end, if the file still cannot be opened. If its copy was read, nothing is lost when the file is put aside.</summary>
    internal void SaveWithoutFile()
    {
        lock (disk)
        {
            if (basis.Count > 0) Try(() => (known, isGood) = (FileTime, isGood && known == FileTime));
        }

        Save();
    }

    /// <summary>On any thread: brings to the disk what was to be saved, and returns when it is there.</summary>
    internal void WriteIfDue()
    {
        lock (disk)
        {
            if (!isDue) return;
            isDue = false;
            if (isChanged) Try(Write);
        }
    }

    private void Write()
    {
        // Nothing takes the place of a file that was not read.
        if (found is null && known != FileTime) Load(patience: 0);
        if (found is not null) return;
        Dictionary<string, JToken> all;
        lock (memory)
        {
            isChanged = false;
            all = new(values);
        }

        var text = form.Write(all);
        Files.WriteText(FilePath, text, old: isGood ? null : Files.NameAside(FilePath));
        basis = all;
        (known, isGood) = (FileTime, true);
        WriteCopy(text);
        problem = null;
    }

    // The values are saved even if their copy cannot be written.
    private void WriteCopy(string text)
    {
        try
        {
            Files.WriteText(CopyPath, text);
        }
        catch (Exception e) when (Files.IsClosed(e))
        {
            if (IsNews("no copy")) Report.Warning("All is saved, but not its copy, which helps should the file be damaged: {0}", e.Message);
        }
    }

    private void Try(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            isChanged = true;
            problem = e.Message;
        }
    }

    /// <summary>What can be read of the file wins, and its copy fills the gaps.</summary>
    private void Load(double patience)
    {
        var (read, doubtful) = (new Dictionary<string, JToken>(), new Dictionary<string, JToken>());
        var time = FileTime;
        var isWhole = Read(FilePath, patience, read, doubtful);
        isGood = isWhole == true;
        if (!isGood) Read(CopyPath, patience, read, doubtful);
        // A doubtful value is better than none, and perhaps somebody's own change.
        foreach (var (key, value) in doubtful) read.TryAdd(key, value);
        // A missing file may still appear, for example when its disk is connected.
        known = isWhole is not null || read.Count > 0 ? time : null;
        if (read.Count > 0) found = read;
    }

    /// <summary>Nothing, if there is no such file; false, if it is damaged.</summary>
    private bool? Read(string file, double patience, Dictionary<string, JToken> read, Dictionary<string, JToken> doubtful)
    {
        if (Files.ReadText(file, patience) is not { } text) return null;
        var isWhole = form.Read(text, read, doubtful);
        if (!isWhole && IsNews(file)) Report.Error("{0} is damaged: what can be read of it counts, and it is kept as it is", file);
        return isWhole;
    }

    private bool IsNews(string problem)
    {
        lock (told) return told.Add(problem);
    }

    private Dictionary<string, JToken> ReadOther(string file, double patience = 0.3)
    {
        var read = new Dictionary<string, JToken>();
        try
        {
            Read(file, patience, read, doubtful: read);
        }
        catch (Exception e) when (Files.IsClosed(e))
        {
            Report.Warning("{0} cannot be opened: {1}", file, e.Message);
        }

        return read;
    }

    // Runs on the game's own thread, so that no value changes while the game uses it.
    private void TakeFound()
    {
        if (found is not { } earlier) return;
        lock (memory)
        {
            // A file that was missing or damaged becomes whole again.
            isChanged |= !isGood || values.Count > 0;
            foreach (var (key, value) in earlier)
            {
                var (begun, now) = (basis.GetValueOrDefault(key), values.GetValueOrDefault(key));
                if (now is not null && joins.TryGetValue(key, out var join)) values[key] = join(value, begun, now);
                else if (JToken.DeepEquals(now, begun)) values[key] = value;
            }

            basis = earlier;
        }

        found = null;
    }
}
