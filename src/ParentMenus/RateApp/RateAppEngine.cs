namespace Pexil.ParentMenus;

/// <summary>Counts finished and abandoned games, after which a parent may be asked for a rating. It is never time to ask yet.</summary>
public static class RateAppEngine
{
    static RateAppEngine() => Statics.OnReset(() => Closed = null);

    /// <summary>The asking has ended.</summary>
    public static event Action? Closed;

    public static RateAppPreferences Preferences { get; } = new();

    /// <summary>Whether the menu was opened.</summary>
    public static bool TryShow() => false;

    public static void Close() => Closed?.Invoke();

    public static void IncrementGameFinished() => Preferences.IncrementGameFinished();

    public static void IncrementGameNotFinished() => Preferences.IncrementGameNotFinished();
}

/// <summary>What is stored about ratings. Every change is saved at once.</summary>
public sealed class RateAppPreferences
{
    private const string Prefix = "zkv/rw/";

    public int GameFinishedCount => LocalPrefs.GetInt(Prefix + "gameFinishedCount");
    public int GameNotFinishedCount => LocalPrefs.GetInt(Prefix + "gameNotFinishedCount");

    public void IncrementGameFinished() => Increment("gameFinishedCount");
    public void IncrementGameNotFinished() => Increment("gameNotFinishedCount");

    private static void Increment(string name)
    {
        LocalPrefs.SetInt(Prefix + name, LocalPrefs.GetInt(Prefix + name) + 1);
        LocalPrefs.Save(noBackupFlag: true);
    }
}
