namespace Pexil.ParentMenus;

/// <summary>Counts the games, asks the parents now and then whether they like them, and tells when that is over.</summary>
public static class RateAppEngine
{
    private static readonly ILog Log = LogFactory.Create(typeof(RateAppEngine));

    /// <summary>Names both the remote document and the event.</summary>
    private static readonly AnalyticsKey AnalyticsKey = ReviewSettingManager.CreateAnalyticsKey("rateUs");

    private static RateAppSettings? settings;
    private static IMenuDesign? rateAppMenu;

    static RateAppEngine() => Statics.Begin(() => (settings, rateAppMenu, Closed) = (null, null, null));

    /// <summary>Parents are no longer being asked for a rating: all that followed their answer is over, or no menu could open.</summary>
    public static event Action? Closed;

    public static IReadOnlySettings Settings => Current;

    public static RateAppPreferences Preferences { get; } = new();

    private static RateAppSettings Current
    {
        get
        {
            if (settings is not null) return settings;
            settings = new(new(), Preferences);
            UpdateFromRemote();
            RemoteConfig.ClientInitialized += _ => UpdateFromRemote();
            return settings;
        }
    }

    public static void IncrementGameFinished() => Preferences.IncrementGameFinished();

    public static void IncrementGameNotFinished() => Preferences.IncrementGameNotFinished();

    /// <summary>Asks if it is time to; true when the menu is open.</summary>
    public static bool TryShow() => Current.CanShowRateApp && ShowRateApp();

    public static bool ForceShow() => ShowRateApp();

    /// <summary>Only raises <see cref="Closed"/>: an open menu stays open.</summary>
    public static void Close() => Closed?.Invoke();

    public static void PrintSettings() => Current.Print();

    public static void SendAnalytics(RateAppFinishEventArgs args) => AnalyticsService.TrackEvent(
        AnalyticsKey.ToStringWithoutStore(),
        new Dictionary<string, object?> { ["action"] = args.Action, ["menuType"] = Settings.RateUsMenuDesign, ["number"] = Preferences.ShowedCount });

    private static bool ShowRateApp()
    {
        var design = Settings.RateUsMenuDesign;
        rateAppMenu ??= RateAppServiceLocator.RateAppMenu;
        if (rateAppMenu.TryShow(design, Answered, _ => RateAppServiceLocator.RateApplicationLogic.Closed(EndUnanswered)))
        {
            Preferences.IncrementShowedCount();
            return true;
        }

        rateAppMenu = null;
        Log.Error("Couldn't show RateAppMenu with design " + design);
        Close();
        return false;
    }

    private static void Answered(EventArgs answer) => RateAppServiceLocator.RateApplicationLogic.Rated((RateButtonEventArgs)answer, Preferences);

    private static void EndUnanswered(RateAppFinishEventArgs args)
    {
        SendAnalytics(args);
        Close();
    }

    private static void UpdateFromRemote()
    {
        var text = RemoteConfig.GetString(AnalyticsKey);
        if (text == "") return;
        try
        {
            settings = new(Json.ReadRemote<RateAppRemoteSettings>(text) ?? new(), Preferences);
        }
        catch (Exception e)
        {
            Log.Error(e.Message + "\n" + e.Source + "\n" + e.StackTrace);
        }
    }
}
