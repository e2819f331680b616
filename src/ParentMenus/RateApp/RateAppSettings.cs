using System.Text;

namespace Pexil.ParentMenus;

/// <summary>When parents are asked.</summary>
public sealed class Periodicity
{
    /// <summary>Finished games before the very first time.</summary>
    public int First = 2;

    /// <summary>Finished or abandoned games since the last time.</summary>
    public int FinishedGame = 3, NotFinishedGame = 5;

    public int MaxCount = 5;
}

/// <summary>The remote document about ratings. What it leaves out keeps its default.</summary>
public sealed class RateAppRemoteSettings
{
    public Periodicity Periodicity = new();
    public Switches Settings = new();
    public Designs MenuType = new();

    public override string ToString() => new StringBuilder()
        .AppendLine("===RateAppRemoteSettings===")
        .AppendLine("===Periodicity===")
        .AppendLine($"First: {Periodicity.First}").AppendLine($"FinishedGame: {Periodicity.FinishedGame}")
        .AppendLine($"MaxCount: {Periodicity.MaxCount}").AppendLine($"NotFinishedGame: {Periodicity.NotFinishedGame}").AppendLine()
        .AppendLine("===Settings===")
        .AppendLine($"Shutdown: {Settings.Shutdown}").AppendLine($"Parental: {Settings.Parental}")
        .AppendLine($"ContactUs: {Settings.ContactUs}").AppendLine($"SharingMenuLink: {Settings.SharingMenuLink}").AppendLine()
        .AppendLine("===MenuType===")
        .AppendLine($"Parental: {MenuType.Parental}").AppendLine($"ContactUs: {MenuType.ContactUs}")
        .AppendLine($"RateUs: {MenuType.RateUs}").AppendLine($"SharingMenuLink: {MenuType.SharingMenuLink}").AppendLine()
        .AppendLine("===Internet===").AppendLine($"Reachability: {RateAppSettings.Reachability}").ToString();

    public sealed class Switches
    {
        /// <summary>Nobody is asked.</summary>
        public bool Shutdown;

        /// <summary>The gate stands before the store.</summary>
        public bool Parental = true;

        /// <summary>What follows a yes, and a no.</summary>
        public bool SharingMenuLink = true, ContactUs = true;
    }

    /// <summary>Each names the template of its menu.</summary>
    public sealed class Designs
    {
        public string RateUs = "yes_no_panda", Parental = "standard", SharingMenuLink = "share_panda", ContactUs = "contact_now_rabbit";
    }
}

/// <summary>What is stored about ratings. Every change is saved at once.</summary>
public sealed class RateAppPreferences
{
    public int GameFinishedCount { get => Get("gameFinishedCount"); private set => Set("gameFinishedCount", value); }
    public int GameNotFinishedCount { get => Get("gameNotFinishedCount"); private set => Set("gameNotFinishedCount", value); }
    public int ShowedCount { get => Get("rateAppShowedCount"); private set => Set("rateAppShowedCount", value); }

    /// <summary>The parents have been to the store: nobody asks them again.</summary>
    public bool IsRated { get => Get("IsRated") != 0; private set => Set("IsRated", value ? 1 : 0); }

    public bool IsFirstShowed { get => Get("isFirstShowed") != 0; private set => Set("isFirstShowed", value ? 1 : 0); }

    public void MarkAsRated() => IsRated = true;
    public void MarkAsFirstShowed() => IsFirstShowed = true;
    public void ResetShowedCount() => ShowedCount = 0;
    public void ResetGameFinishedCount() => GameFinishedCount = 0;
    public void ResetGameNotFinishedCount() => GameNotFinishedCount = 0;
    public void IncrementShowedCount() => ShowedCount++;
    public void IncrementGameFinished() => GameFinishedCount++;
    public void IncrementGameNotFinished() => GameNotFinishedCount++;

    public override string ToString() => new StringBuilder()
        .AppendLine("===RateAppPreferences===")
        .AppendLine($"GameFinishedCount: {GameFinishedCount}").AppendLine($"GameNotFinishedCount: {GameNotFinishedCount}")
        .AppendLine($"ShowedCount: {ShowedCount}").AppendLine($"IsRated: {IsRated}").AppendLine($"IsFirstShowed: {IsFirstShowed}").ToString();

    internal static int Get(string name) => LocalPrefs.GetInt(ReviewSettingManager.CreateLocalPrefsKey(name));

    internal static void Set(string name, int value)
    {
        LocalPrefs.SetInt(ReviewSettingManager.CreateLocalPrefsKey(name), value);
        LocalPrefs.Save(noBackupFlag: true);
    }
}

public interface IReadOnlySettings
{
    bool ShouldUseParental { get; }
    bool ShouldUseShareMenu { get; }
    bool ShouldUseContactUsMenu { get; }
    string ParentalMenuDesign { get; }
    string RateUsMenuDesign { get; }
    string ShareMenuDesign { get; }
    string ContactUsMenuDesign { get; }
    int ShowedCount { get; }
    int GameFinishedCount { get; }
    int GameNotFinishedCount { get; }
    string ToExtendedSettings();
}

/// <summary>Decides from the remote document and the stored counts whether it is time to ask.</summary>
public sealed class RateAppSettings : IReadOnlySettings
{
    /// <summary>From so many stars on an answer is a good one.</summary>
    public const int MinPositiveStarsCount = 4;

    /// <summary>A store that asks within the game does so only this often.</summary>
    public const int MaxSystemRateUsShows = 3;

    private static readonly ILog Log = LogFactory.CreateFor<RateAppSettings>();

    private readonly RateAppRemoteSettings remoteSettings;
    private readonly RateAppPreferences preferences;

    public RateAppSettings(RateAppRemoteSettings remotes, RateAppPreferences prefs)
    {
        (remoteSettings, preferences) = (remotes, prefs);
        Print();
    }

    public bool ShouldUseParental => remoteSettings.Settings.Parental;
    public bool ShouldUseShareMenu => remoteSettings.Settings.SharingMenuLink;
    public bool ShouldUseContactUsMenu => remoteSettings.Settings.ContactUs;
    public string ParentalMenuDesign => remoteSettings.MenuType.Parental;
    public string RateUsMenuDesign => remoteSettings.MenuType.RateUs;
    public string ShareMenuDesign => remoteSettings.MenuType.SharingMenuLink;
    public string ContactUsMenuDesign => remoteSettings.MenuType.ContactUs;
    public int ShowedCount => preferences.ShowedCount;
    public int GameFinishedCount => preferences.GameFinishedCount;
    public int GameNotFinishedCount => preferences.GameNotFinishedCount;

    internal static string Reachability => Device.IsOnline ? "ReachableViaLocalAreaNetwork" : "NotReachable";

    public string ToExtendedSettings() => ToString();

    public void Print() => Log.Debug("{0}", this);

    /// <summary>A yes resets the count of the games that led to it: read this once for each occasion.</summary>
    public bool CanShowRateApp
    {
        get
        {
            var periodicity = remoteSettings.Periodicity;
            if (!Device.IsOnline) return Refuse($"of Internet ({Reachability})");
            if (preferences.IsRated) return Refuse("app is already rated");
            if (remoteSettings.Settings.Shutdown) return Refuse("it is shutdown by remotes");
            if (ShowedCount >= periodicity.MaxCount) return Refuse($"ShowedCount is {ShowedCount} and MaxCount is {periodicity.MaxCount}");
            if (!preferences.IsFirstShowed)
            {
                var first = $"First is {periodicity.First} and GameFinishedCount is {GameFinishedCount}";
                if (GameFinishedCount < periodicity.First) return Refuse(first);
                preferences.MarkAsFirstShowed();
                return Allow(first, preferences.ResetGameFinishedCount);
            }

            if (GameFinishedCount >= periodicity.FinishedGame)
                return Allow($"FinishedGame is {periodicity.FinishedGame} and GameFinishedCount is {GameFinishedCount}", preferences.ResetGameFinishedCount);
            if (GameNotFinishedCount >= periodicity.NotFinishedGame)
                return Allow($"NotFinishedGame is {periodicity.NotFinishedGame} and GameNotFinishedCount is {GameNotFinishedCount}", preferences.ResetGameNotFinishedCount);
            return Refuse($"not enough games were played ({GameFinishedCount} out of {periodicity.FinishedGame}) or attempted ({GameNotFinishedCount} out of {periodicity.NotFinishedGame})");
        }
    }

    public override string ToString() => $"{remoteSettings}\n{preferences}";

    private static bool Allow(string reason, Action reset)
    {
        Log.Debug("Will show Rate App because " + reason);
        reset();
        return true;
    }

    private static bool Refuse(string reason)
    {
        Log.Debug("Will not show Rate App because " + reason);
        return false;
    }
}
