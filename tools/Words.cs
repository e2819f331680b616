using System.Diagnostics.CodeAnalysis;

namespace Pexil.Tools;

/// <summary>The words that follow a tool's name. --help tells what the tool does; a word that it cannot use is named, with that help.</summary>
internal sealed class Words
{
    private readonly List<string> untaken;
    private readonly string help;

    public Words(string[] words, string help)
    {
        (untaken, this.help) = ([.. words], help);
        if (!Has("--help")) return;
        Console.WriteLine(help);
        Environment.Exit(0);
    }

    public bool Has(string option) => untaken.Remove(option);

    /// <summary>What stands behind an option; null without it.</summary>
    public string? Take(string option) => Take(option, value => value, null);

    public T Take<T>(string option, Func<string, T> read, T otherwise)
    {
        var at = untaken.IndexOf(option);
        if (at < 0) return otherwise;
        try
        {
            var value = read(untaken[at + 1]);
            untaken.RemoveRange(at, 2);
            return value;
        }
        catch
        {
            Refuse($"{option}: a value is missing or wrong.");
            throw;
        }
    }

    /// <summary>The picture's width and height, for tools that take pictures.</summary>
    public (int Width, int Height) Size() =>
        Take("--size", size => size.Split('x') is [var width, var height] ? (int.Parse(width), int.Parse(height)) : throw new FormatException(), (1280, 720));

    /// <summary>The one that an option names, or all without it.</summary>
    public T[] Choose<T>(string option, T[] all) => Take(option, name => [all.First(one => IsNamed(one, name))], all);

    /// <summary>Those that the remaining words name, or all without any.</summary>
    public T[] Choose<T>(T[] all)
    {
        var named = all.Where(one => untaken.RemoveAll(word => IsNamed(one, word)) > 0).ToArray();
        End();
        return named.Length > 0 ? named : all;
    }

    /// <summary>The next word that is no option.</summary>
    public string Next(string name)
    {
        var next = untaken.Find(word => !word.StartsWith("--"));
        if (next is null) Refuse($"{name} is missing.");
        untaken.Remove(next);
        return next;
    }

    /// <summary>Called when all is taken: a word that is left means nothing to the tool.</summary>
    public void End()
    {
        if (untaken.Count > 0) Refuse($"'{untaken[0]}' means nothing here.");
    }

    private static bool IsNamed<T>(T one, string word) => word.Equals($"{one}", StringComparison.OrdinalIgnoreCase);

    [DoesNotReturn]
    public void Refuse(string problem)
    {
        Console.Error.WriteLine($"{problem}\n\n{help}");
        Environment.Exit(1);
    }
}
