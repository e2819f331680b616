namespace Pexil.Engine;

/// <summary>Lets static state begin alike in the game and in each test.</summary>
public static class Statics
{
    private static readonly List<Action> Resets = [];

    /// <summary>Called by a class with static state. The action sets its starting values, which stand nowhere else: now, and again at each reset.</summary>
    public static void OnReset(Action reset)
    {
        // What the action uses begins first, and so it does at each reset.
        reset();
        lock (Resets) Resets.Add(reset);
    }

    public static void Reset()
    {
        Action[] all;
        lock (Resets) all = [.. Resets];
        foreach (var reset in all) reset();
    }
}
