namespace Pexil.Ads;

/// <summary>A strip of the picture with a camera of its own above all others.</summary>
internal sealed class SimulatedBanner(SimulatedAdSdk sdk, string unitId, AdSize size, BannerPosition position)
    : SimulatedAd(sdk, unitId), ISdkBanner
{
    private SceneObject? view;
    private bool isPaid;
    private Func<Vector2, Vector2> corner = CornerOf(position);

    public Vector2 SizeInPixels
    {
        get
        {
            var now = size.IsFullWidth ? Sdk.GetAdaptiveSize(-1) : size;
            return new(now.Width, now.Height);
        }
    }

    public override void Show()
    {
        if (!IsLoaded || IsDestroyed) return;
        if (!view.IsLive())
        {
            view = SimulatedAdView.Make("ads/Banner");
            view.Need<SimulatedAdView>().Tapped += () => Report(AdReportKind.Opening);
            Screen.Resized += Fit;
        }

        view.IsOn = true;
        Fit();
        if (isPaid) return;
        isPaid = true;
        ReportPaid();
    }

    public void Hide()
    {
        if (view.IsLive()) view.IsOn = false;
    }

    public void MoveTo(BannerPosition position) => MoveTo(CornerOf(position));

    public void MoveTo(int x, int y) => MoveTo(_ => new(x, y));

    public override void Destroy()
    {
        base.Destroy();
        Screen.Resized -= Fit;
        view?.Destroy();
    }

    protected override void Loaded()
    {
        isPaid = false;
        base.Loaded();
        if (Settings.RefreshSeconds > 0) Refresh().Forget();
    }

    private async Task Refresh()
    {
        await Wait.RealSeconds(Settings.RefreshSeconds);
        ReportLoadResult();
    }

    private Rect Area
    {
        get
        {
            var (screen, pixels) = (Screen.Size, SizeInPixels);
            var at = corner(screen - pixels) / screen;
            return new(at.X, at.Y, pixels.X / screen.X, pixels.Y / screen.Y);
        }
    }

    private void MoveTo(Func<Vector2, Vector2> corner)
    {
        this.corner = corner;
        Fit();
    }

    private void Fit()
    {
        if (view.IsLive()) view.Need<Camera>().Viewport = Area;
    }

    /// <summary>A function that finds the banner's lower left corner from the screen's size less the banner's.</summary>
    private static Func<Vector2, Vector2> CornerOf(BannerPosition position)
    {
        var part = position switch
        {
            BannerPosition.Top => new Vector2(0.5f, 1),
            BannerPosition.TopLeft => new(0, 1),
            BannerPosition.TopRight => new(1, 1),
            BannerPosition.BottomLeft => new(0, 0),
            BannerPosition.BottomRight => new(1, 0),
            BannerPosition.Center => new(0.5f, 0.5f),
            _ => new(0.5f, 0),
        };
        return room => room * part;
    }
}
