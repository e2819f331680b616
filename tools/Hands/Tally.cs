namespace Pexil.Tools;

/// <summary>Counts what was taken and what was refused, in groups.</summary>
internal sealed class Tally(string what)
{
    private readonly SortedDictionary<string, (int Right, int All)> groups = new(StringComparer.Ordinal);

    public void Add(string group, bool isRight)
    {
        var (right, all) = groups.GetValueOrDefault(group);
        groups[group] = (right + (isRight ? 1 : 0), all + 1);
    }

    public void Print()
    {
        Console.WriteLine($"\nOf 100 {what}:");
        foreach (var (group, (right, all)) in groups) Console.WriteLine($"  {group,-40} {100.0 * right / all,3:0}   ({right} of {all})");
    }
}
