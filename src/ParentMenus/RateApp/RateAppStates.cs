using System.Collections;

namespace Pexil.ParentMenus;

/// <summary>Waits for an answer, and sends a good one to the store and a bad one to support.</summary>
public sealed class EvaluationState(IReadOnlySettings settings, RateAppPreferences preferences) : IRateAppState
{
    public void Execute(EventArgs args)
    {
        if (args is not RateButtonEventArgs answer) return;
        var isNegative = answer is { Stars: < RateAppSettings.MinPositiveStarsCount, Rated: null } or { Stars: null, Rated: false };
        RateAppEngine.SendAnalytics(new() { RateAppMenuFailure = isNegative, RateAppMenuSuccess = !isNegative });
        RateAppServiceLocator.RateApplicationLogic.State =
            isNegative ? new ParentalOrContactUsMenuState(settings, preferences) : new ParentalOrSystemRateState(settings, preferences);
    }
}

/// <summary>A step after the answer. However it ends, the asking does too, and the next answer finds a fresh beginning.</summary>
public abstract class TerminateState(IReadOnlySettings settings, RateAppPreferences preferences) : IRateAppState
{
    private protected static readonly ILog Log = LogFactory.Create(typeof(RateAppEngine));

    protected IReadOnlySettings Settings => settings;
    protected RateAppPreferences Preferences => preferences;

    protected static IRateAppState? RateAppState
    {
        get => RateAppServiceLocator.RateApplicationLogic.State;
        set => RateAppServiceLocator.RateApplicationLogic.State = value;
    }

    public abstract void Enter();

    public virtual void Leave() { }

    public virtual void Execute(EventArgs args) { }

    public void RestoreInitialState(Action? callback = null)
    {
        RateAppState = new EvaluationState(settings, preferences);
        callback?.Invoke();
        RateAppEngine.Close();
    }

    /// <summary>Opens a menu. If it cannot open, the asking ends at once, since the next game waits for that.</summary>
    protected void Show(IMenuDesign menu, string name, string design, Action<EventArgs> success, Action<EventArgs> closed)
    {
        if (menu.TryShow(design, success, closed)) return;
        Log.Error($"Couldn't show {name} with design {design}");
        RestoreInitialState();
    }

    protected void OpenSupportBehindGate() => RateAppState = new ParentalGateState(Settings, Preferences, SupportEngine.OpenSupport);
}

public sealed class ParentalOrContactUsMenuState(IReadOnlySettings settings, RateAppPreferences preferences) : TerminateState(settings, preferences)
{
    public override void Enter()
    {
        if (Settings.ShouldUseContactUsMenu) RateAppState = new ContactUsMenuState(Settings, Preferences);
        else OpenSupportBehindGate();
    }
}

public sealed class ContactUsMenuState(IReadOnlySettings settings, RateAppPreferences preferences) : TerminateState(settings, preferences)
{
    public override void Enter() => Show(RateAppServiceLocator.ContactUsMenu, nameof(ContactUsMenu), Settings.ContactUsMenuDesign, Contact, Close);

    private void Contact(EventArgs args)
    {
        SupportEngine.SendAnalytics(args as ContactUsMenuEventArgs);
        OpenSupportBehindGate();
    }

    private void Close(EventArgs args) => RestoreInitialState(() => SupportEngine.SendAnalytics(args as ContactUsMenuEventArgs));
}

public sealed class ParentalOrSystemRateState(IReadOnlySettings settings, RateAppPreferences preferences) : TerminateState(settings, preferences)
{
    public override void Enter()
    {
        if (Settings.ShouldUseParental) RateAppState = new ParentalGateState(Settings, Preferences, Pass, isLast: false);
        else Rate();
    }

    private void Pass()
    {
        RateAppEngine.SendAnalytics(new() { ParentalSuccess = true });
        Rate();
    }

    private void Rate() => RateAppState = new SystemRateUsState(Settings, Preferences);
}

/// <summary>Lets only a grown-up go on. After the last step the asking is over.</summary>
public sealed class ParentalGateState(IReadOnlySettings settings, RateAppPreferences preferences, Action success, bool isLast = true) : TerminateState(settings, preferences)
{
    public override void Enter() => Show(RateAppServiceLocator.ParentalMenu, nameof(ParentalGate), Settings.ParentalMenuDesign, _ => Pass(), _ => RestoreInitialState());

    private void Pass()
    {
        success();
        if (isLast) RestoreInitialState();
    }
}

/// <summary>Opens the store; on some platforms the store asks within the game. Only a page that somebody sees counts as a rating.</summary>
public sealed class SystemRateUsState(IReadOnlySettings settings, RateAppPreferences preferences) : TerminateState(settings, preferences)
{
    private const string SystemRateUsShowedCount = "RateAppShowsCount", CoverTemplate = "UI/veil";

    public override void Enter()
    {
        if (PrjSettings.ActiveRuntimePlatform == OrunAppPlatform.ios && RateAppPreferences.Get(SystemRateUsShowedCount) is var shows and < RateAppSettings.MaxSystemRateUsShows)
        {
            ReviewRequestProxy.OpenReview();
            ShareMenuState.IsDue = true;
            ShareMenuLockScreen.Load();
            RateAppPreferences.Set(SystemRateUsShowedCount, shows + 1);
            RateAppState = new ShareMenuState(Settings, Preferences);
        }
        else OpenStore().Forget();
    }

    private async Task OpenStore()
    {
        if (!await OpenPage())
        {
            RestoreInitialState();
            return;
        }

        Preferences.MarkAsRated();
        RateAppEngine.SendAnalytics(new() { StoreOpened = true });
        ShareMenuState.readyToShare = ShareMenuState.IsDue = true;
        RateAppState = new ShareMenuState(Settings, Preferences);
    }

    // It may take the browser some time. Until then the game stays dimmed, or it would flash up between the gate and the next menu.
    private static async Task<bool> OpenPage()
    {
        var cover = Assets.Find<SceneObject>(CoverTemplate) is { } template ? CustomizableMenu<object>.PutIntoContainer(template, default) : null;
        try
        {
            return await ReviewRequestProxy.OpenStore();
        }
        finally
        {
            cover?.Destroy();
        }
    }
}

/// <summary>Once the parents are back from the store, they may tell others of the game.</summary>
public sealed class ShareMenuState(IReadOnlySettings settings, RateAppPreferences preferences) : TerminateState(settings, preferences)
{
    private static readonly string DueKey = ReviewSettingManager.CreateLocalPrefsKey("ReadyToShare");

    private Routine? openShareMenu;

    static ShareMenuState() => Statics.Begin(() => readyToShare = false);

    internal static bool readyToShare { get; set; }

    /// <summary>Whether the share menu is still to be shown. It is stored, and so outlives the run.</summary>
    internal static bool IsDue
    {
        get => LocalPrefs.HasKey(DueKey);
        set
        {
            if (value) LocalPrefs.SetInt(DueKey, 1);
            else LocalPrefs.DeleteKey(DueKey);
            LocalPrefs.Save();
        }
    }

    public override void Enter() => openShareMenu = RoutineHelper.StartRoutine(WaitForReturn());

    public override void Leave() => RoutineHelper.StopRoutine(openShareMenu);

    public override void Execute(EventArgs args)
    {
        if (args is not PauseStateEventArgs { Paused: true }) readyToShare = IsDue;
    }

    private IEnumerator WaitForReturn()
    {
        while (!readyToShare) yield return null;
        openShareMenu = null;
        readyToShare = IsDue = false;
        if (Settings.ShouldUseShareMenu) Show(RateAppServiceLocator.SharingLinkMenu, nameof(ShareMenu), Settings.ShareMenuDesign, Share, Close);
        else RestoreInitialState();
    }

    private void Share(EventArgs args)
    {
        ShareEngine.SendAnalytics((ShareMenuEventArgs)args);
        RateAppState = new ParentalGateState(Settings, Preferences, () => ShareEngine.Share(RateAppServiceLocator.ShareAppLink));
    }

    private void Close(EventArgs args) => RestoreInitialState(() => ShareEngine.SendAnalytics((ShareMenuEventArgs)args));
}
