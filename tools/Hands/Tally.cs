namespace Pexil.Tools;

/// <summary>Counts in groups how many of all tries were taken.</summary>
internal sealed class Tally(bool tellsEach)
{
    private readonly SortedDictionary<string, SortedDictionary<string, (int Taken, int All)>> counts = new(StringComparer.Ordinal);

    /// <param name="what">What was tried.</param>
    /// <param name="group">Counted together.</param>
    /// <param name="one">Told apart within its group, if that is wanted.</param>
    /// <param name="isTaken">Whether it did what it is counted for.</param>
    public void Add(string what, string group, string one, bool isTaken)
    {
        if (!counts.TryGetValue(what, out var groups)) counts[what] = groups = new(StringComparer.Ordinal);
        foreach (var name in tellsEach ? [group, $"{group}: {one}"] : (string[])[group])
        {
            var (taken, all) = groups.GetValueOrDefault(name);
            groups[name] = (taken + (isTaken ? 1 : 0), all + 1);
        }
    }

    public void Print()
    {
        foreach (var (what, groups) in counts)
        {
            Console.WriteLine($"\nOf 100 {what}:");
            foreach (var (name, (taken, all)) in groups) Console.WriteLine($"  {name,-40} {100.0 * taken / all,3:0}   ({taken} of {all})");
        }
    }
}
