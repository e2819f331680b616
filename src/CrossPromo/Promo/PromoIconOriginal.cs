namespace Pexil.CrossPromo;

/// <summary>The hidden original of an app's icon. Unused for a while, it unloads itself and its banner.</summary>
public sealed class PromoIconOriginal : PromoTemplateOriginal
{
    private const string ServerMarkerPath = $"{CrossConstants.IcoTouchCtrlObjName}/(tech)serverMarker";

    /// <summary>Anchors that are closer give no size.</summary>
    private const float SmallestSide = 0.01f;

    public static bool enableMultipleCopies;

    [Inject(Optional = true)] private readonly PromoSettings promoSettings = new();

    private int bundleRevision;
    private bool markedAsUnused, destroying;
    private Routine? unloading;
    private PromoBannerOriginal? loadedBanner;

    static PromoIconOriginal() => Statics.Begin(() => enableMultipleCopies = false);

    public string appTag { get; private set; } = "";
    public OrunAppUILang language { get; private set; }

    /// <summary>What must be in sight for the icon to be reported as seen, and for it to move. Null, if nobody asks or its size is unknown.</summary>
    public PromoIconBounds? boundsForAnalytics { get; private set; }

    public PromoIconBounds? boundsForAnimation { get; private set; }

    /// <summary>The banner of the same app and language, once it is ready.</summary>
    public PromoBannerOriginal? banner
    {
        get
        {
            loadedBanner ??= Transform.Parent?.Owner.Find(StringUtils.GetBannerObjName(appTag, language))?.GetBelow<PromoBannerOriginal>();
            return loadedBanner is { IsDestroyed: false, IsReady: true } ? loadedBanner : null;
        }
    }

    protected override bool IsIcon => true;
    protected override int BundleRevision => bundleRevision;
    protected override PromoAnimationSettings AnimationSettings => CPAnimRemoteSettings.iconSettings;
    protected override bool EnableMultipleCopies => enableMultipleCopies;

    private SceneObject? TouchObject => TemplateRealRoot.Find(CrossConstants.IcoTouchCtrlObjName);

    /// <summary>Only the first call counts.</summary>
    public void Init(string appTagValue, OrunAppUILang langValue, int bundleRevision)
    {
        if (appTag == "") (appTag, language, this.bundleRevision) = (appTagValue, langValue, bundleRevision);
    }

    public void AssignLoadedBanner(PromoBannerOriginal? banner) => loadedBanner = banner;

    // Copies ---------------------------------------------------------------------------------------------------------

    /// <summary>An icon for the screen; null once the original is being unloaded.</summary>
    public PromoIconCopy? RequestCopy()
    {
        if (destroying) return null;
        UnmarkAsUnused();
        var copy = RequestTemplateCopy();
        if (copy.Get<PromoIconCopy>() is { } existing) return existing;
        var icon = copy.Add<PromoIconCopy>();
        icon.Init(this);
        copy.IsOn = true;
        return icon;
    }

    public void RemoveCopy(PromoIconCopy? copy)
    {
        if (copy.IsLive() && IsActive) DestroyCopy(copy.Owner);
    }

    public void RemoveAllCopies()
    {
        if (IsActive) DestroyAllCopies();
    }

    // Unloading ------------------------------------------------------------------------------------------------------

    /// <summary>Unloads after a delay, unless someone asks for a copy.</summary>
    public void MarkAsUnused()
    {
        if (IsActive || markedAsUnused) return;
        markedAsUnused = true;
        unloading = StartRoutine(WaitToUnloadSinceUnused());
    }

    public void UnmarkAsUnused()
    {
        markedAsUnused = false;
        unloading?.Stop();
    }

    /// <summary>The end of the icon, of its banner and of all their copies.</summary>
    public void Unload()
    {
        destroying = true;
        DestroyAllCopies();
        if (banner is { } oldBanner)
        {
            oldBanner.DestroyAllCopies();
            oldBanner.Owner.Destroy();
        }

        Owner.Destroy();
    }

    private System.Collections.IEnumerator WaitToUnloadSinceUnused()
    {
        yield return Wait.Seconds(IPromoFront.Current!.UnloadUnusedPromoDelay);
        if (markedAsUnused) Unload();
    }

    // Getting ready --------------------------------------------------------------------------------------------------

    /// <summary>Puts a new root above the template, whose own placement is the artist's.</summary>
    protected override void ChangeHierarchy()
    {
        if (Transform.Children.FirstOrDefault(c => c.IsLive()) is not { } template) return;
        templateRealRoot = new(Name, Transform);
        templateRealRoot.Add<Crop>().Size = new(CrossConstants.IcoReach);
        template.Transform.SetParent(templateRealRoot.Transform);
        template.Name = CrossConstants.IcoTouchCtrlObjName;
    }

    /// <summary>Fits what lies between the anchors into the standard size, its middle at the icon's place.</summary>
    protected override void ScaleTemplateAtStart()
    {
        if (TouchObject?.Find(CrossConstants.PromoScalingContainerObjName) is not { } container
            || container.Find(CrossConstants.IcoLeftTopAnchorObjPath)?.Transform is not { } leftTop
            || container.Find(CrossConstants.IcoRightBottomAnchorObjPath)?.Transform is not { } rightBottom) return;
        var size = Vector3.Abs(rightBottom.Position - leftTop.Position);
        if (Math.Min(size.X, size.Y) < SmallestSide) return;

        var scale = Math.Min(CrossConstants.IcoBaseSize.X / size.X, CrossConstants.IcoBaseSize.Y / size.Y);
        var visible = CrossUtils.GetBoundsOfFilteredObjectGroup(TemplateRealRoot);
        var depth = visible.Size.Z > SmallestSide ? Math.Min(1, CrossConstants.IcoBaseSize.Z / visible.Size.Z) : 1;
        var middle = (leftTop.Position + rightBottom.Position) / 2;
        var scales = new Vector3(scale, scale, depth);
        container.Transform.LocalPosition = -scales * Transform.ToLocal(new(middle.X, middle.Y, visible.Center.Z));
        container.Transform.LocalScale = scales;

        MeasureVisibility(CrossUtils.GetBoundsOfFilteredObjectGroup(TemplateRealRoot));
        if (TemplateRealRoot.Find(ServerMarkerPath) is not { } marker) return;
        marker.Transform.Position = new(rightBottom.Position.X, leftTop.Position.Y, marker.Transform.Position.Z);
        marker.IsOn = true;
    }

    protected override void AddTouchComponents()
    {
        if (TouchObject is not { } touched) return;
        var collider = touched.Add<BoxCollider>();
        collider.Size = CrossConstants.IcoBaseSize with { Z = 1 };
        collider.Center = Vector3.Zero;
        if (IsReportedWhenSeen(CPIconRemoteSettings.BoundsType.Collider)) boundsForAnalytics = ForAnalytics(new(touched.Transform.Position, collider.Size));
        touched.GetOrAdd<OpenUIViewPromo>().widgetSettings.parentalGate = false;
    }

    private void MeasureVisibility(Bounds visible)
    {
        CPIconRemoteSettings.ParseAnalyticsKey();
        if (IsReportedWhenSeen(CPIconRemoteSettings.BoundsType.Visual)) boundsForAnalytics = ForAnalytics(visible);
        // Once it moves, it goes on until nothing of it is left to see.
        if (CPAnimRemoteSettings.tieIconAnimToVisibility && promoSettings.iconAnimationControlType == PromoSettings.IconAnimationControlType.Auto)
            boundsForAnimation = new(visible, TemplateRealRoot, CPAnimRemoteSettings.visibilityProportion, 1);
    }

    private static bool IsReportedWhenSeen(CPIconRemoteSettings.BoundsType byBounds) =>
        CPIconRemoteSettings.enableVisibilityAnalytics && CPIconRemoteSettings.visibilityBoundsType == byBounds;

    private PromoIconBounds ForAnalytics(Bounds box) => new(box, TemplateRealRoot, CPIconRemoteSettings.visibilityProportion, 1 - CPIconRemoteSettings.visibilityProportion);
}
