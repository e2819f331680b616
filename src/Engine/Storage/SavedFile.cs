using System.Collections.Concurrent;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>A file with named values, and its copy. Only one thread at a time may use it; <see cref="ReadOther"/> is for any thread.</summary>
internal sealed class SavedFile(string path, ValueForm form)
{
    // Problems that were reported already. The next try, a second later, would report them again.
    private readonly ConcurrentDictionary<string, bool> reportedProblems = new();

    // The file's modification time when this run last read or wrote it. If it has another one now, somebody else has written the file since: a second
    // computer that shares the folder, for example.
    private DateTime? knownTime;

    // The file's values at that time, or its copy's for as long as the file itself cannot be opened.
    private Dictionary<string, JToken> knownValues = [];

    /// <summary>The file is undamaged, and can be overwritten. Otherwise the next save keeps it under another name.</summary>
    public bool IsGood { get; private set; }

    /// <summary>For the game's end: a file that still cannot be opened may be put aside.</summary>
    public bool IsGivenUp { get; set; }

    /// <summary>Written after the file, it holds the same: damage to one of the two costs nothing.</summary>
    public string CopyPath => path + ".before";

    private DateTime Time => File.GetLastWriteTimeUtc(path);

    /// <summary>Reads what this run begins with.</summary>
    /// <param name="problem">Why the file, or the copy of a damaged one, cannot be opened at present.</param>
    public Dictionary<string, JToken> Open(out string? problem)
    {
        problem = null;
        try
        {
            Load(patience: 0.3);
        }
        catch (Exception e)
        {
            problem = e.Message;
            // Perhaps only the copy of a damaged file cannot be opened: then the file itself can still be read in part.
            foreach (var (key, value) in ReadOther(path, patience: 0).Concat(ReadOther(CopyPath))) knownValues.TryAdd(key, value);
        }

        return new(knownValues);
    }

    /// <summary>Writes the values. But if somebody else has written the file meanwhile, it stays as it is, and this returns what has changed there.</summary>
    public FileChange? Write(Dictionary<string, JToken> values)
    {
        if (knownTime != Time)
        {
            // Nothing takes the place of a file that was not read. If at least its copy was, nothing is lost when the file is put aside.
            if (IsGivenUp && knownValues.Count > 0) IsGood = false;
            else if (Load(patience: 0) is { } change) return change;
        }

        var text = form.Write(values);
        Files.WriteText(path, text, old: IsGood ? null : Files.NameAside(path));
        // Before anything else can fail: from here on the file holds them.
        knownValues = values;
        (knownTime, IsGood) = (Time, true);
        WriteCopy(text);
        return null;
    }

    // The values are saved even if their copy cannot be written.
    private void WriteCopy(string text)
    {
        try
        {
            Files.WriteText(CopyPath, text);
        }
        catch (Exception e) when (Files.IsFileError(e))
        {
            if (IsNewProblem("no copy")) Report.Warning("All is saved, but not its copy, which helps should the file be damaged: {0}", e.Message);
        }
    }

    /// <summary>Reads the file anew. What can be read of it wins, and its copy fills the gaps. Null, if there is nothing to read.</summary>
    private FileChange? Load(double patience)
    {
        var (read, doubtful) = (new Dictionary<string, JToken>(), new Dictionary<string, JToken>());
        var time = Time;
        var isWhole = Read(path, patience, read, doubtful);
        IsGood = isWhole == true;
        if (!IsGood) Read(CopyPath, patience, read, doubtful);
        // A doubtful value is better than none, and perhaps somebody's own change.
        foreach (var (key, value) in doubtful) read.TryAdd(key, value);
        // A missing file may still appear, for example when its disk is connected.
        knownTime = isWhole is not null || read.Count > 0 ? time : null;
        if (read.Count == 0) return null;
        var change = new FileChange(knownValues, read);
        knownValues = read;
        return change;
    }

    /// <summary>Null, if there is no such file; false, if it is damaged.</summary>
    private bool? Read(string file, double patience, Dictionary<string, JToken> read, Dictionary<string, JToken> doubtful)
    {
        if (Files.ReadText(file, patience) is not { } text) return null;
        var isWhole = form.Read(text, read, doubtful);
        if (!isWhole && IsNewProblem(file)) Report.Error("{0} is damaged: what can be read of it counts, and it is kept as it is", file);
        return isWhole;
    }

    /// <summary>What can be read of a file with the same format.</summary>
    public Dictionary<string, JToken> ReadOther(string file, double patience = 0.3)
    {
        var read = new Dictionary<string, JToken>();
        try
        {
            Read(file, patience, read, doubtful: read);
        }
        catch (Exception e) when (Files.IsFileError(e))
        {
            Report.Warning("{0} cannot be opened: {1}", file, e.Message);
        }

        return read;
    }

    private bool IsNewProblem(string problem) => reportedProblems.TryAdd(problem, true);
}

/// <summary>What a file held when this run last read or wrote it, and what somebody else has put there since.</summary>
internal sealed record FileChange(Dictionary<string, JToken> Before, Dictionary<string, JToken> After);
