namespace Pexil.Engine;

/// <summary>The keys that mean something to the game. Any other number stands for a key that only counts as "any".</summary>
public enum RemoteKey { Left, Right, Up, Down, Submit, Back, Control, Shift }

/// <summary>A remote control or a keyboard, read once a frame.</summary>
public static class Keys
{
    private static readonly SortedList<RemoteKey, Pressed> States = [];
    private static bool areHidden;

    static Keys() => Statics.Begin(() =>
    {
        States.Clear();
        areHidden = false;
    });

    public static bool AnyHeld => Any(static k => k.IsHeld);
    public static bool AnyWentDown => Any(static k => k.WentDown);

    public static bool IsHeld(RemoteKey key) => Find(key)?.IsHeld ?? false;
    public static bool WentDown(RemoteKey key) => Find(key)?.WentDown ?? false;
    public static bool WentUp(RemoteKey key) => Find(key)?.WentUp ?? false;

    // By the names that scene files use; an unknown one is never pressed.

    public static bool IsHeld(string name) => Enum.TryParse<RemoteKey>(name, out var key) && IsHeld(key);
    public static bool WentDown(string name) => Enum.TryParse<RemoteKey>(name, out var key) && WentDown(key);
    public static bool WentUp(string name) => Enum.TryParse<RemoteKey>(name, out var key) && WentUp(key);

    /// <summary>"Horizontal" and "Vertical" give −1, 0 or 1; right and up are 1. Any other name gives 0.</summary>
    public static int Axis(string name) => name switch
    {
        "Horizontal" => Direction(RemoteKey.Left, RemoteKey.Right),
        "Vertical" => Direction(RemoteKey.Down, RemoteKey.Up),
        _ => 0,
    };

    /// <summary>Hides all keys for the rest of this frame, so that one press is not answered twice.</summary>
    public static void Take() => areHidden = true;

    // What the window reports, and what tests do instead.

    public static void Press(RemoteKey key) => Set(key, true);
    public static void Release(RemoteKey key) => Set(key, false);

    /// <summary>The window lost the focus: no key stays held, and yet none has been let go.</summary>
    public static void CancelAll()
    {
        foreach (var key in States.Values) key.Cancel();
    }

    internal static void BeginFrame()
    {
        areHidden = false;
        for (var i = 0; i < States.Count; i++) States.Values[i].BeginFrame();
    }

    private static void Set(RemoteKey key, bool down)
    {
        if (!States.TryGetValue(key, out var pressed)) States[key] = pressed = new();
        pressed.Set(down);
    }

    private static Pressed? Find(RemoteKey key) => areHidden ? null : States.GetValueOrDefault(key);

    private static int Direction(RemoteKey back, RemoteKey forth) => (IsHeld(forth) ? 1 : 0) - (IsHeld(back) ? 1 : 0);

    private static bool Any(Func<Pressed, bool> test)
    {
        for (var i = 0; i < States.Count && !areHidden; i++)
            if (test(States.Values[i])) return true;
        return false;
    }
}
