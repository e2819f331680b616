namespace Pexil.CrossPromo;

/// <summary>An icon of another app on the screen: tells when it is seen and touched, and moves. Other files hold how it is placed and seen.</summary>
public sealed partial class PromoIconCopy : Component
{
    private static readonly ILog Log = LogFactory.CreateFor<PromoIconCopy>();

    [Inject(Optional = true)] private readonly PromoSettings promoSettings = new();

    private PromoIconOriginal? _original;
    private int positionForAnalytics;

    // Real time since the start of the app.
    private double _disabledTime = -1;

    // What the next copy has to know, so that an icon which comes back at once is not reported again.
    private string? _destroyedTimePrefsKey, _destroyedVisibilityStatePrefsKey;

    public string appTag => _original?.appTag ?? "";
    public PromoBannerOriginal? banner => _original?.banner;
    public PromoAnimationBehaviour? animationController => field ??= Owner.GetBelow<PromoAnimationBehaviour>();

    /// <summary>The place on the box map, from 1.</summary>
    public int PositionForAnalytics
    {
        get => Checked(positionForAnalytics);
        set => positionForAnalytics = Checked(value);
    }

    public string CategoryForAnalytics { get; set; } = "";

    private static float MinTime => CPIconRemoteSettings.visibilityMinTime;

    /// <summary>To be called before the copy is switched on.</summary>
    public void Init(PromoIconOriginal comp)
    {
        _original = comp;
        animationController?.RefreshSettings();
    }

    public void DestroyThisCopy()
    {
        if (_original.IsLive()) _original.RemoveCopy(this);
        else Owner.Destroy();
    }

    public void SendAnalytics(string action) => CPAnalytics.SendEvent(CPAnalytics.IconEvent,
        new() { ["action"] = action, ["tag"] = appTag, ["position"] = PositionForAnalytics, ["category"] = CategoryForAnalytics },
        promoSettings.promoUsageLog.analytics);

    public void SendVisibilityAnalytics()
    {
        if (_enableVisibilityAnalytics) SendAnalytics("visible");
    }

    protected override void Enabled()
    {
        if (_enableVisibilityAnalytics && _disabledTime > 0)
            SetAnalyticsVisibOnStartOrEnable(_isVisibleForAnalytics, Clock.RealTime - _disabledTime);
        if (_enableAnimationByVisibility && !_isVisibleForAnimation && _movementType == PromoSettings.IconMovementType.Static) SetAnimationState(true);
    }

    protected override void FirstFrame()
    {
        if (_enableVisibilityAnalytics)
        {
            _boundsForAnalytics = ForThisCopy(_original?.boundsForAnalytics);
            RecallVisibility();
        }

        if (_enableAnimationByVisibility) _boundsForAnimation = ForThisCopy(_original?.boundsForAnimation);
        else SetAnimationState(true);
        IPromoFront.Current?.AppStoreProxy.PreloadAppStoreViewer(appTag);
    }

    protected override void Disabled()
    {
        if (_enableVisibilityAnalytics) _disabledTime = Clock.RealTime;
        if (_enableAnimationByVisibility && _isVisibleForAnimation) SetAnimationState(false);
    }

    protected override void Destroyed()
    {
        if (!_enableVisibilityAnalytics || _destroyedTimePrefsKey is null) return;
        CPLocalPrefs.SetCurrentTimeOffset(_destroyedTimePrefsKey);
        CPLocalPrefs.SetBool(_destroyedVisibilityStatePrefsKey!, _isVisibleForAnalytics);
        CPLocalPrefs.TriggerSaveToFile();
    }

    private void RecallVisibility()
    {
        string time = CPLocalPrefs.CreateKey("icon.destroyTime." + appTag), state = CPLocalPrefs.CreateKey("icon.destroyState." + appTag);
        // Earlier versions did not tell languages apart.
        if (CPLocalPrefs.HasKey(time)) Forget(time, state);

        (_destroyedTimePrefsKey, _destroyedVisibilityStatePrefsKey) = ($"{time}_{_original?.language}", $"{state}_{_original?.language}");
        if (!CPLocalPrefs.HasKey(_destroyedTimePrefsKey))
        {
            ChangeAnalyticsVisibStateAsync(true);
            return;
        }

        var timeAway = Clock.UtcNow - CPLocalPrefs.GetTimeOffset(_destroyedTimePrefsKey);
        SetAnalyticsVisibOnStartOrEnable(CPLocalPrefs.GetBool(_destroyedVisibilityStatePrefsKey), timeAway.TotalSeconds);
        Forget(_destroyedTimePrefsKey, _destroyedVisibilityStatePrefsKey);

        static void Forget(string time, string state)
        {
            CPLocalPrefs.DeleteKey(time);
            CPLocalPrefs.DeleteKey(state);
            CPLocalPrefs.TriggerSaveToFile();
        }
    }

    private static int Checked(int position)
    {
        if (position <= 0) Log.Error("PositionForAnalytics must be > 0. Please, set a correct position.");
        return position;
    }
}
