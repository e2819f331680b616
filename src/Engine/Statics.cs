namespace Pexil.Engine;

/// <summary>Resets all static state between tests. Each class with such state registers here how it begins afresh.</summary>
public static class Statics
{
    private static readonly List<Action> Resets = [];

    /// <summary>Called by a static class when it is first used.</summary>
    public static void OnReset(Action reset)
    {
        lock (Resets) Resets.Add(reset);
    }

    public static void Reset()
    {
        Action[] all;
        lock (Resets) all = [.. Resets];
        foreach (var reset in all) reset();
    }
}
