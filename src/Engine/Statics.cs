namespace Pexil.Engine;

/// <summary>Lets static state begin alike in the game and in each test.</summary>
public static class Statics
{
    private static readonly List<Action> Initializers = [];

    /// <summary>
    /// Called by the static constructor of a class that has such state. The action sets the starting values: now, and again at each reset. They stand
    /// nowhere else; a field that is never null says "= null!" and has its value before anybody can read it.
    /// </summary>
    public static void Begin(Action begin)
    {
        // What the action uses begins before this, also at a reset.
        begin();
        lock (Initializers) Initializers.Add(begin);
    }

    /// <summary>Between tests all begins afresh.</summary>
    public static void Reset()
    {
        Action[] initializers;
        lock (Initializers) initializers = [.. Initializers];
        foreach (var begin in initializers) begin();
    }
}
