namespace Pexil.ParentMenus;

/// <summary>The older way to ask for a rating, which some graphs still take: one dialog, a few times at most. It keeps its own counters.</summary>
public sealed class ReviewRequestController : GlobalSingletonBehaviour<ReviewRequestController>
{
    private const string TemplateUri = "UI/rateUsUIView";

    private static readonly string ShowsCountKey = ReviewSettingManager.CreateLocalPrefsKey("ShowsCount");
    private static readonly string RequestCountKey = ReviewSettingManager.CreateLocalPrefsKey("RequestCount");
    private static readonly string IsRatedKey = ReviewSettingManager.CreateLocalPrefsKey("IsRated");

    public enum RequestResult { Showed = 0, TooManyCalls = 1, NoTemplate = 2, NoConnection = 3, IsRated = 4, StoreOpened = 5 }

    public int ShowsCount { get; private set; }
    public int RequestCount { get; private set; }
    public bool IsRated { get; private set; }

    /// <summary>By force it goes straight to the store.</summary>
    public RequestResult RequestReview(Action<bool>? reviewWindowCallback = null, bool force = false)
    {
        RequestCount++;
        if (force)
        {
            OpenStore().Forget();
            return RequestResult.StoreOpened;
        }

        if (IsRated) return EndRequest(RequestResult.IsRated);
        if (ShowsCount >= ReviewSettingManager.MaxShowCount) return EndRequest(RequestResult.TooManyCalls);
        if (!Device.IsOnline) return EndRequest(RequestResult.NoConnection);
        if (!ShowDialog(reviewWindowCallback)) return EndRequest(RequestResult.NoTemplate);
        ShowsCount++;
        return EndRequest(RequestResult.Showed);
    }

    protected override void DoAwake() => (ShowsCount, RequestCount, IsRated) = (Prefs.Get(ShowsCountKey, 0), Prefs.Get(RequestCountKey, 0), Prefs.Get(IsRatedKey, 0) != 0);

    protected override void DoDestroy() => Save();

    private async Task OpenStore()
    {
        var isOnline = Device.IsOnline;
        if (isOnline) ShowsCount++;
        ReviewResultCallback(await ReviewRequestProxy.OpenStore() && isOnline);
        EndRequest(RequestResult.StoreOpened, isForced: true);
    }

    private bool ShowDialog(Action<bool>? callback)
    {
        if (Assets.Find<SceneObject>(TemplateUri) is not { } template) return false;
        var dialog = CustomizableMenu<object>.PutIntoContainer(template, new(0, 0, -2));
        if (dialog.GetAllBelow<RateUsOpenUrlButton>().FirstOrDefault(b => b.Owner.IsActive) is not { } button) return true;
        button.UIView = dialog;
        button.Callback += ReviewResultCallback;
        button.Callback += callback;
        return true;
    }

    private void ReviewResultCallback(bool result)
    {
        if (!result || IsRated) return;
        IsRated = true;
        Prefs.Set(IsRatedKey, 1);
        Prefs.Save();
    }

    private RequestResult EndRequest(RequestResult result, bool isForced = false)
    {
        Save();
        AnalyticsService.TrackEvent(ReviewSettingManager.CreateStringAnalyticsKey("request"), new Dictionary<string, object?>
        {
            ["result"] = result.ToString(),
            ["shows"] = ShowsCount,
            ["requests"] = RequestCount,
            ["max"] = ReviewSettingManager.MaxShowCount,
            ["isRated"] = IsRated,
            ["forced"] = isForced,
        });
        return result;
    }

    private void Save()
    {
        Prefs.Set(ShowsCountKey, ShowsCount);
        Prefs.Set(RequestCountKey, RequestCount);
        Prefs.Save();
    }
}

/// <summary>The dialog's rate button. However the dialog goes, it tells whether they went to the store.</summary>
public sealed class RateUsOpenUrlButton : BaseOpenUrlButton
{
    private bool isRated;
    private int parentalGateAttempts;

    [NotStored] public SceneObject? UIView;

    public event Action<bool>? Callback;

    protected override void DoAwake() => widgetSettings.parentalGate = ReviewSettingManager.IsParentalGateEnabled;

    protected override void DoTouch()
    {
        if (!widgetSettings.parentalGate)
        {
            Rate().Forget();
            return;
        }

        parentalGateAttempts++;
        ParentalGate.GateService.CreateUIView(_ => Rate().Forget(), _ => SendEvent("OV_PG_REJECT", "ov_pgReject"), _ => SendEvent("OV_PG_CLOSE", "ov_pgClose"));
    }

    protected override void DoDestroy()
    {
        AnalyticsService.TrackEvent(
            ReviewSettingManager.CreateStringAnalyticsKey("btn"),
            new Dictionary<string, object?> { ["result"] = isRated, ["attempts"] = parentalGateAttempts, ["pg"] = widgetSettings.parentalGate });
        Callback?.Invoke(isRated);
    }

    private async Task Rate()
    {
        SendEvent("OV_RA_SUCCESS", "oa_raSuccess");
        // The dialog is only hidden for now: when it is destroyed, this button tells whether the store has opened, which is not known yet.
        if (UIView.IsLive()) UIView.IsOn = false;
        isRated = await ReviewRequestProxy.OpenReview();
        UIView.Live()?.Destroy();
    }

    private static void SendEvent(string machineEvent, string message)
    {
        Machines.SendAll(machineEvent);
        Messages.Send(message);
    }
}

/// <summary>Stands on the root of the older dialog that asks for a rating.</summary>
public sealed class RateUsControllerUni : StandardMenuView
{
    private const float KoreanLineSpacing = -8.5f;

    private protected override OrunAppUIViewMode Mode => OrunAppUIViewMode.ReviewView;
    private protected override string CloseMessage => "ov_raClose";

    protected override void Wake()
    {
        base.Wake();
        AnalyticsService.TrackEvent(ReviewSettingManager.CreateStringAnalyticsKey("request"), "action", "open");
    }

    protected override void DoStart()
    {
        if (AppState.instance!.CurrentLang == OrunAppUILang.ko && Owner.Walk().FirstOrDefault(o => o.Name == "titleBanner")?.Get<TextRenderer>() is { } title)
            title.LineSpacing = KoreanLineSpacing;
    }
}

/// <summary>Leads straight to the store.</summary>
public sealed class ReviewButton : BaseOpenUrlButton
{
    protected override void DoTouch() => this.BehindGate(() => ReviewRequestController.instance?.RequestReview(force: true));
}
