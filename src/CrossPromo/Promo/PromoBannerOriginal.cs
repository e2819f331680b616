namespace Pexil.CrossPromo;

/// <summary>The hidden original of an app's banner, of which the gallery makes its own copies.</summary>
public sealed class PromoBannerOriginal : PromoTemplateOriginal
{
    /// <summary>How far in front of what is drawn the banner's box begins.</summary>
    private const float FrontReserve = 3;

    public string appTag = "";
    public int bundleRevision;

    /// <summary>Of the box down to the lower edge of the button that opens the app.</summary>
    public Vector3 Size { get; private set; }

    /// <summary>From the banner's own place to the box's middle.</summary>
    public Vector3 CenterShift { get; private set; }

    /// <summary>From the box's middle to the button's, sideways.</summary>
    public Vector3 ExtraShift { get; private set; }

    protected override bool IsIcon => false;
    protected override int BundleRevision => bundleRevision;
    protected override PromoAnimationSettings AnimationSettings => CPAnimRemoteSettings.bannerSettings;
    protected override bool EnableMultipleCopies => false;

    private SceneObject? Button => TemplateRealRoot.FindChild(CrossConstants.BannerOpenAppLinkName);

    protected override void ScaleTemplateAtStart()
    {
        if (Button is not { } link) return;
        var button = CrossUtils.GetBoundsOfObjectGroup(CrossUtils.GetAllAcceptableRenderers(link));
        var bounds = CrossUtils.GetBoundsOfFilteredObjectGroup(TemplateRealRoot);
        // A button that draws nothing itself is painted into the banner's picture.
        if (button == default) button = bounds;
        bounds = Bounds.FromMinMax(new(bounds.Min.X, button.Min.Y, bounds.Min.Z - FrontReserve), bounds.Max);
        Size = bounds.Size;
        CenterShift = bounds.Center - TemplateRealRoot.Transform.Position;
        ExtraShift = new(button.Center.X - bounds.Center.X, 0, 0);
    }

    protected override void AddTouchComponents()
    {
        if (Button is not { } link || CrossUtils.SafeAddComponent<OpenAppLinkButton>(link) is not { } button) return;
        button.referalsSource = OrunAppReferalsSource.Cross;
        button.widgetSettings = new();
        button.IsEnabled = true;
        button.appKey = appTag;
    }
}
