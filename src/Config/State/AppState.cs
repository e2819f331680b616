using System.Collections;

namespace Pexil.Config;

/// <summary>Which views are open, a bit for each kind. <see cref="DummyView"/> does not count as one.</summary>
[Flags]
public enum OrunAppUIViewMode
{
    InfoView = 1,
    HelpView = 2,
    SettingsView = 4,
    CrossPromotionView = 8,
    ParentalGateView = 16,
    FadingView = 64,
    ReviewView = 128,
    SceneObjectView = 2048,
    StateMachineView = 4096,
    DummyView = 8192,
    AppLinksView = 16384,
    ContactUsView = 32768,
    ShareMenuView = 65536,
    AnalyticsATT = 131072,
}

public sealed record LanguageChangedEventArgs(OrunAppUILang PreviousLanguage, OrunAppUILang CurrentLanguage);

public delegate void LanguageChangedEventHandler(LanguageChangedEventArgs args);

/// <summary>
/// The toolkit's one state object: interface language, open views, UI container, and the routine that starts the toolkit's
/// services one step a frame.
/// </summary>
public sealed class AppState : GlobalSingletonBehaviourDI<AppState>
{
    public const string LanguageKey = "OrunAppUIViewEvent.LangUI";
    public const string ViewModeMessage = "OrunAppUIViewMode";

    private static readonly ILog Log = LogFactory.CreateFor<AppState>();

    [Inject] private readonly AppSceneManager appSceneManager = null!;
    [Inject] private readonly AppSettings appSettings = null!;

    private OrunAppAspectRatio aspectClass = OrunAppAspectRatio.AspectOthers;
    private int aspectNumber = -1;
    private SceneObject? container;
    private OrunAppUIViewMode viewMode;
    private OrunAppUILang chosenDefault, language;

    [Stored] private bool forceCreateUIContainer = true;
    [Stored] private Vector3 uiContainerLocalPos = new(0, 0, 10);

    /// <summary>While true, widgets ignore touches.</summary>
    public bool lockWidgets { get; set; }

    /// <summary>While true, what scrolls stands still.</summary>
    public bool breakScroll { get; set; }

    // Hooks: each owner adds its own when the program starts --------------------------------------------------------

    public static event Action? AppsIdentifiersContollerInitialization;
    public static event Action? CountryAnalyzerInitialization;
    public static event Action? AppsCountriesControllerInitialization;
    public static event Action? AndroidInstallReferrerServiceInitialization;
    public static event Action? InputMTInitialization;
    public static event Action? CrossPromoInitialization;
    public static event Action? ButtonWidgetResettingTouchInProcess;
    public static event Action? OnInited;

    static AppState() => Statics.Begin(() =>
    {
        AppsIdentifiersContollerInitialization = CountryAnalyzerInitialization = AppsCountriesControllerInitialization = null;
        AndroidInstallReferrerServiceInitialization = InputMTInitialization = CrossPromoInitialization = null;
        ButtonWidgetResettingTouchInProcess = OnInited = null;
    });

    protected override void DoAwake()
    {
        base.DoAwake();
        Touches.AllowsMany = false;
    }

    protected override void FirstFrame() => StartRoutine(Start());

    private IEnumerator Start()
    {
        Guard(() => Device.SleepTimeout = appSettings.ui.sleepTimeout);
        // The texts get their language now: the first of them may be shown before anything else asks for it.
        Guard(() => SetLanguage(CurrentLang));
        Guard(appSceneManager.ResetLoadSceneIndex);
        AppsIdentifiersContollerInitialization.Raise(Log);
        Guard(() => ZkvSomeAnalytics.Run(false));
        CountryAnalyzerInitialization.Raise(Log);
        AppsCountriesControllerInitialization.Raise(Log);
        yield return null;

        AndroidInstallReferrerServiceInitialization.Raise(Log);
        Guard(Client.Init);
        Guard(AudioLoader.Init);
        Touches.AllowsMany = false;
        yield return null;

        InitInputMT();
        for (var i = 0; i < 5; i++) yield return null;

        CrossPromoInitialization.Raise(Log);
        OnInited.Raise(Log);
    }

    private static void Guard(Action step) => EventTools.Guard(step, Log);

    // Language ------------------------------------------------------------------------------------------------------

    public event LanguageChangedEventHandler? AppLanguageChanged;

    /// <summary>The language of the first start.</summary>
    public OrunAppUILang DefaultLang => chosenDefault != OrunAppUILang.none ? chosenDefault : chosenDefault = ChooseDefault();

    public OrunAppUILang CurrentLang
    {
        get
        {
            if (language == OrunAppUILang.none) SetLanguage(StoredLanguage());
            return language;
        }
        set
        {
            if (value == OrunAppUILang.none)
            {
                Report.Error($"CurrentLang: attempt set {value}".WithTime());
                return;
            }

            var previous = language;
            SetLanguage(value);
            Messages.Send(LanguageKey, value);
            if (previous == value) return;
            var args = new LanguageChangedEventArgs(previous, value);
            foreach (var listener in Delegate.EnumerateInvocationList(AppLanguageChanged)) Guard(() => listener(args));
            Prefs.Set(LanguageKey, language.ToString());
            Prefs.Save();
        }
    }

    /// <summary>The language's own name, "en" or "enGB".</summary>
    public string CurrentLangStr
    {
        get => CurrentLang.ToString();
        set => CurrentLang = Enum.Parse<OrunAppUILang>(value);
    }

    private OrunAppUILang ChooseDefault()
    {
        var ui = appSettings.ui;
        var first = ui.DefaultLang;
        if (!ui.IsMultiLang) return first == OrunAppUILang.none ? OrunAppUILang.ru : first;
        var supported = ui.OfferedLangs;
        if (supported.Count == 0) return first == OrunAppUILang.none ? OrunAppUILang.en : first;
        return SystemUtilitiesProxy.GetPreferredAppLanguage(supported, first == OrunAppUILang.none ? supported[0] : first);
    }

    // A stored language that is no longer offered would leave the game without its alphabet.
    private OrunAppUILang StoredLanguage()
    {
        if (!appSettings.ui.IsMultiLang) return DefaultLang;
        var stored = Prefs.Get(LanguageKey, DefaultLang.ToString());
        return Enum.TryParse<OrunAppUILang>(stored, out var lang) && appSettings.IsSupportLocalization(lang) ? lang : DefaultLang;
    }

    private void SetLanguage(OrunAppUILang lang)
    {
        language = lang;
        Texts.Language = lang.ToBCP47Tag();
    }

    // Views ---------------------------------------------------------------------------------------------------------

    public OrunAppUIViewMode UIViewMode
    {
        get => viewMode;
        set
        {
            if (viewMode == value) return;
            viewMode = value;
            Messages.Send(ViewModeMessage, value);
        }
    }

    public bool IsShowUIView => (viewMode & ~OrunAppUIViewMode.DummyView) != 0;
    public bool IsShowParentalGate => viewMode.HasFlag(OrunAppUIViewMode.ParentalGateView);
    public bool IsShowCrossPromotion => viewMode.HasFlag(OrunAppUIViewMode.CrossPromotionView);
    public bool IsShowFadingView => viewMode.HasFlag(OrunAppUIViewMode.FadingView);
    public bool IsShowDummyView => viewMode.HasFlag(OrunAppUIViewMode.DummyView);

    /// <summary>Marks a state machine's view as open. False if another view is open already.</summary>
    public bool ApplyStateMachineUIView()
    {
        if (IsShowUIView) return false;
        viewMode |= OrunAppUIViewMode.StateMachineView;
        return true;
    }

    public void ResetStateMachineUIView() => viewMode &= ~OrunAppUIViewMode.StateMachineView;

    // Screen --------------------------------------------------------------------------------------------------------

    public OrunAppAspectRatio Aspect => aspectClass != OrunAppAspectRatio.AspectOthers ? aspectClass : aspectClass = ScreenUtilities.GetAspectRatio();
    public int AspectIndex => aspectNumber >= 0 ? aspectNumber : aspectNumber = ScreenUtilities.GetAspectRatioToIndex();

    public void ResetAspect()
    {
        (aspectClass, aspectNumber) = (OrunAppAspectRatio.AspectOthers, -1);
        ScreenUtilities.ResetAspect();
    }

    /// <summary>The object under the main camera that carries the interface; made when there is none.</summary>
    public SceneObject? UIContainer
    {
        get
        {
            if (container.IsLive()) return container;
            var camera = Camera.Main;
            container = camera?.Owner.Walk().FirstOrDefault(o => o.Name == AppConfig.UIContainerName);
            if (container is not null || !forceCreateUIContainer || camera is null) return container;
            container = new(AppConfig.UIContainerName, camera.Transform);
            container.Transform.LocalPosition = uiContainerLocalPos;
            container.Add<AdaptiveUIContainer>();
            return container;
        }
    }

    public OrunAppPlatform platform => PrjSettings.ActiveRuntimePlatform;

    public void ResetState()
    {
        appSceneManager.ResetLoadSceneIndex();
        lockWidgets = breakScroll = false;
        viewMode = 0;
        ButtonWidgetResettingTouchInProcess.Raise(Log);
        ResetAspect();
        InitInputMT();
    }

    public void InitInputMT()
    {
        InputMTInitialization.Raise(Log);
        StartRoutine(Later());

        static IEnumerator Later()
        {
            yield return null;
            Touches.AllowsMany = true;
        }
    }

    protected override void DoDestroy()
    {
        LocalPrefs.Save();
        base.DoDestroy();
    }
}
