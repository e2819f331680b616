namespace Pexil.CrossPromo;

/// <summary>The button on a banner that leads to the app.</summary>
public sealed class OpenAppLinkButton : ButtonWidget
{
    public string appKey = "";

    /// <summary>The event under which the touch is told.</summary>
    public string uaEvent = "";

    public OrunAppReferalsSource referalsSource = OrunAppReferalsSource.Other;

    /// <summary>Shown while the app is installed, and while it is not.</summary>
    public SceneObject? localAppLink, storeAppLink;

    /// <summary>Takes touches even while widgets are locked.</summary>
    public bool ignoreLockWidget;

    private static AppStoreProxy StoreProxy => IPromoFront.Current!.AppStoreProxy;

    public void UpdateInstallState(bool forceCheck)
    {
        var isInstalled = AppsIdentifiersContoller.instance!.IsInstalled(appKey, forceCheck);
        if (isInstalled) widgetSettings.parentalGate = false;
        if (localAppLink.IsLive()) localAppLink.IsOn = isInstalled;
        if (storeAppLink.IsLive()) storeAppLink.IsOn = !isInstalled;
    }

    protected override void DoStart()
    {
        if (SystemUtilitiesProxy.IsTV) widgetSettings.parentalGate = false;
        UpdateInstallState(false);
    }

    protected override bool DoBreakTouch() => AppState.instance!.lockWidgets && !ignoreLockWidget || base.DoBreakTouch();

    protected override void DoTouch()
    {
        TryDoTouch(useBaseImplementation: true);
        UpdateInstallState(true);
        StoreProxy.SendAnalytics(uaEvent, "touch", appKey, null, null);
        // On a banner of another app it is the store proxy that asks for a grown-up.
        if (referalsSource != OrunAppReferalsSource.Cross && widgetSettings.parentalGate) ParentalGate.GateService.CreateUIView(_ => Open());
        else Open();
    }

    private void Open() => StoreProxy.OpenApp(appKey, uaEvent, referalsSource, null);
}
