namespace Pexil.CrossPromo;

/// <summary>An app in the gallery. Once its icon and its banner are loaded it makes copies of its own; the loaded objects stay as they are.</summary>
public sealed class BannerGalleryItem : GalleryRowItem, IDisposable
{
    private readonly SceneObject container;
    private readonly string analyticsEvent;
    private readonly BannerGalleryElement? backdrop;
    private bool failedToInitialize;

    public BannerGalleryItem(AppBundleInfo bundleInfo, string analyticsEvent, BannerGalleryElement? backdrop, Transform parent)
    {
        BundleInfo = bundleInfo;
        this.analyticsEvent = analyticsEvent;
        container = new(bundleInfo.AppTag, parent);
        Icon = new("Icon", container.Transform);
        Banner = new("Banner", container.Transform);
        if (backdrop is not null) this.backdrop = new(backdrop, Icon.Transform);
    }

    public event Action? OnTouchIcon, OnTouchBanner;

    public AppBundleInfo BundleInfo { get; }
    public override string Tag => BundleInfo.AppTag;
    public GalleryPicture Icon { get; }
    public GalleryPicture Banner { get; }

    // What was loaded, as soon as it is there.
    public PromoIconOriginal? LoadedIcon { get; set; }
    public PromoBannerOriginal? LoadedBanner { get; set; }
    public override bool IsLoaded => LoadedIcon.IsLive() && LoadedBanner.IsLive();

    public override bool Initialize()
    {
        if (IsInitialized || failedToInitialize) return IsInitialized;
        if (LoadedIcon is not { IsDestroyed: false, IsReady: true } icon || LoadedBanner is not { IsDestroyed: false, IsReady: true } banner) return false;
        SetupIcon(icon.Owner);
        SetupBanner(banner);
        IsInitialized = Math.Min(Icon.Bounds.Size.To2D().Min(), Banner.Bounds.Size.To2D().Min()) > float.Epsilon;
        failedToInitialize = !IsInitialized;
        return IsInitialized;
    }

    public void Dispose() => container.Destroy();

    private void SetupIcon(SceneObject icon)
    {
        var bounds = GalleryPicture.EstimateLocalBounds(icon);
        var side = bounds.Size.To2D().Max();
        var copy = Icon.Take(icon, bounds with { Size = new(side, side, bounds.Size.Z) });
        if (backdrop?.SceneObject is { } backdropObject) SetupBackdrop(copy, backdrop, backdropObject);
        else
        {
            // The button on the map opens the gallery; this one only chooses.
            var oldButton = copy.GetBelow<ButtonWidget>();
            Remove<PromoIconOriginal>(copy);
            Remove<OpenUIViewPromo>(copy);
            Icon.Widget = (oldButton?.Owner ?? copy).Add<ButtonWidget>();
            if (oldButton is not null) Icon.Widget.widgetSettings = oldButton.widgetSettings;
            Icon.Widget.widgetSettings.asyncTouch = true;
        }

        Icon.Widget!.Touched += _ => OnTouchIcon?.Invoke();
        Icon.Start();
    }

    /// <summary>The icon moves with what is behind it, which takes its touches.</summary>
    private void SetupBackdrop(SceneObject copy, BannerGalleryElement backdrop, SceneObject backdropObject)
    {
        backdrop.Display(Icon.Bounds.ToRect(), ScaleMode.StretchToFill);
        backdropObject.Transform.LocalPosition = backdropObject.Transform.LocalPosition with { Z = Icon.Deepen(1) };
        copy.Transform.SetParent(backdrop.AnimationRoot);
        Remove<PromoIconOriginal>(copy);
        Remove<OpenUIViewPromo>(copy);
        Remove<Collider>(copy);
        Icon.Widget = backdropObject.GetBelow<ButtonWidget>() ?? backdropObject.Add<ButtonWidget>();
    }

    private void SetupBanner(PromoBannerOriginal original)
    {
        // The button that opens the app stands in the middle, and nothing is cut off.
        var bounds = new Bounds(original.CenterShift, original.Size).With(GalleryPicture.EstimateLocalBounds(original.Owner));
        var center = original.CenterShift + new Vector3(original.ExtraShift.X, 0, 0);
        var width = bounds.Size.X + 2 * MathF.Abs(center.X - bounds.Center.X);
        var copy = Banner.Take(original.Owner, new(center, bounds.Size with { X = width }));
        // Like an icon's, a banner's animation may reach a little beyond its box, but not over the gallery's close button.
        var reach = Vector3.Abs(Banner.Bounds.Center) + Banner.Bounds.Extents;
        copy.Add<Crop>().Size = reach.To2D() * 2 * (CrossConstants.IcoReach / CrossConstants.IcoBaseSize.X);
        Banner.Widget = copy.GetBelow<ButtonWidget>();
        Remove<PromoBannerOriginal>(copy);
        if (copy.GetBelow<OpenAppLinkButton>() is { } linkButton)
        {
            (linkButton.uaEvent, linkButton.referalsSource) = (analyticsEvent, OrunAppReferalsSource.Cross);
            linkButton.Touched += _ => OnTouchBanner?.Invoke();
        }

        Banner.Start();
    }

    private static void Remove<T>(SceneObject copy) where T : Component => copy.ForComponentsInChildren<T>(c => c.Destroy());
}
