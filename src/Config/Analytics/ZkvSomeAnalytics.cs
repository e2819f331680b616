namespace Pexil.Config;

/// <summary>Counts launches and minutes of play, in the local preferences.</summary>
public sealed class ZkvSomeAnalytics : GlobalSingletonBehaviour<ZkvSomeAnalytics>
{
    public const string KeyUserBirthYear = "UserBirthYear";

    private const string KeyCurrentGameLaunchCount = "CurrentGameLaunchCount";

    // Spelt so in every stored file.
    private const string KeyTimeFirstLaunchInMinutes = "TimeFristLaunchInMinutes";
    private const string KeyTotalGameTimeInMinutes = "TotalGameTimeInMinutes";

    // Not by the local clock: an hour that summer time adds or takes is no hour of play.
    private DateTime timeSessionsStart;

    /// <summary>0 while it is not known, or −1 when it is no longer.</summary>
    public int UserBirthYear
    {
        get => LocalPrefs.GetInt(KeyUserBirthYear);
        set => Store(KeyUserBirthYear, value);
    }

    public int UserAge => UserBirthYear <= 0 ? 0 : Clock.UtcNow.Year - UserBirthYear;

    public int GameLaunchCount
    {
        get => LocalPrefs.GetInt(KeyCurrentGameLaunchCount);
        private set => Store(KeyCurrentGameLaunchCount, value);
    }

    /// <summary>In minutes, as all times here.</summary>
    public int FirstLaunch => LocalPrefs.GetInt(KeyTimeFirstLaunchInMinutes);

    public int TimeSinceFirstLaunch => CurrentTime - FirstLaunch;

    public int TotalInGameTime => TotalGameTimeInMinutes + (int)(Clock.UtcNow - timeSessionsStart).TotalMinutes;

    public OrunAppCountryCode CountryCode => Enum.TryParse<OrunAppCountryCode>(Device.Country, out var code) ? code : OrunAppCountryCode.UN;

    internal int TotalGameTimeInMinutes
    {
        get => LocalPrefs.GetInt(KeyTotalGameTimeInMinutes);
        set => Store(KeyTotalGameTimeInMinutes, value);
    }

    internal static int CurrentTime => (int)(Clock.Now.Ticks / TimeSpan.TicksPerMinute);

    protected override void DoAwake()
    {
        if (!LocalPrefs.HasKey(KeyTimeFirstLaunchInMinutes)) LocalPrefs.SetInt(KeyTimeFirstLaunchInMinutes, CurrentTime);
        timeSessionsStart = Clock.UtcNow;
        GameLaunchCount++;
    }

    protected override void Paused(bool paused)
    {
        if (paused) TotalGameTimeInMinutes = TotalInGameTime;
        // What has been stored does not count again.
        timeSessionsStart = Clock.UtcNow;
    }

    private static void Store(string key, int value)
    {
        LocalPrefs.SetInt(key, value);
        LocalPrefs.Save();
    }
}
