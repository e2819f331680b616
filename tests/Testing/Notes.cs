namespace Pexil.Testing;

/// <summary>What a test notes down while the game runs.</summary>
public static class Notes
{
    /// <summary>All since the last call.</summary>
    public static string TakeAll(this List<string> notes, string between = " ")
    {
        var all = string.Join(between, notes);
        notes.Clear();
        return all;
    }
}
