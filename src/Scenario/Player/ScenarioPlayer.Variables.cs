namespace Pexil.Scenarios;

// What all players share: variables, and the clock that scripts go by.
public partial class ScenarioPlayer
{
    private static AudioSource? syncTimeSound;
    private static float? knownTime;

    static ScenarioPlayer() => Statics.Begin(() =>
    {
        Globals = new();
        AllThreadTags.Clear();
        (SyncTimeRealtime, syncTimeSound, knownTime) = (false, null, null);
    });

    /// <summary>Every tag that a thread has ever had.</summary>
    public static HashSet<string> AllThreadTags { get; } = [];

    public static OrderedDictionary<string, string> GlobalVars => Globals.Texts;
    public static OrderedDictionary<string, EngineObject?> GlobalObjVars => Globals.Objects;
    internal static VariableStore Globals { get; private set; } = null!;

    public static bool SyncTimeRealtime { get; set; }

    /// <summary>While this sound exists, the time for all scripts is how far it has played.</summary>
    public static AudioSource? SyncTimeSound { get => syncTimeSound.Live(); set => syncTimeSound = value; }

    public static float SyncTime => SyncTimeSound is { } sound ? sound.Time : (float)(SyncTimeRealtime ? Clock.RealTime : Clock.Time);

    public static void UpdateTimeVars()
    {
        // With many players it is written once a frame.
        var time = SyncTime;
        if (knownTime == time) return;
        knownTime = time;
        Globals.SetFloatVar("[Time.time]", time);
    }

    public static string? GetVar(string name, string? @default = null, bool addBrackets = false) => Globals.GetVar(name, @default, addBrackets);
    public static int GetIntVar(string name, int @default = 0, bool addBrackets = false) => Globals.GetIntVar(name, @default, addBrackets);
    public static float GetFloatVar(string name, float @default = 0, bool addBrackets = false) => Globals.GetFloatVar(name, @default, addBrackets);
    public static bool GetBoolVar(string name, bool @default = false, bool addBrackets = false) => Globals.GetBoolVar(name, @default, addBrackets);
    public static EngineObject? GetObjVar(string name, EngineObject? @default = null, bool addBrackets = false) => Globals.GetObjVar(name, @default, addBrackets);
    public static void SetVar(string name, string value, bool addBrackets = false) => Globals.SetVar(name, value, addBrackets);
    public static void SetIntVar(string name, int value, bool addBrackets = false) => Globals.SetIntVar(name, value, addBrackets);
    public static void SetFloatVar(string name, float value, bool addBrackets = false) => Globals.SetFloatVar(name, value, addBrackets);
    public static void SetBoolVar(string name, bool value, bool addBrackets = false) => Globals.SetBoolVar(name, value, addBrackets);
    public static void SetObjVar(string name, EngineObject? value, bool addBrackets = false) => Globals.SetObjVar(name, value, addBrackets);
}
