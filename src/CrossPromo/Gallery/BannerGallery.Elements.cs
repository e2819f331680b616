namespace Pexil.CrossPromo;

// What the gallery is made of, and its place before the camera: one of its units is one pixel.
public sealed partial class BannerGallery
{
    private readonly Dictionary<string, BannerGalleryElement> backdrops = [];
    private Transform itemsParent = null!;
    private GalleryRow row = null!;
    private BannerGalleryElement background = null!, closeButton = null!, backLine = null!, backGlow = null!, backScroll = null!;
    private BannerGalleryElement leftArrow = null!, rightArrow = null!, adAlert = null!;
    private Camera? mainCamera;

    /// <summary>Parts of the picture that shall count as covered by the device, for trying out.</summary>
    public Rect SafeAreaMargins;

    /// <summary>How far the gallery stands behind the camera's near plane.</summary>
    public float DepthOffset { get; set; } = 15;

    public float DepthScale { get; set; } = 1;

    public BannerGalleryOptions Options { get; private set; } = null!;

    public bool IsInitialized { get; private set; }

    public Camera? MainCamera
    {
        get => mainCamera.Live() ?? Camera.Main;
        set => mainCamera = value;
    }

    private void Initialize()
    {
        if (IsInitialized) return;
        if (Assets.Find<SceneObject>(ElementsPath)?.Copy() is not { } template)
        {
            Report.Error("There is no '{0}': the gallery of other apps will not open", ElementsPath);
            return;
        }

        Options = Assets.Find<BannerGalleryOptions>(GalleryOptionsPath) ?? new();
        var elementsParent = new SceneObject("Elements", Transform).Transform;
        itemsParent = new SceneObject("Items", Transform).Transform;
        background = Element("Background");
        closeButton = Element("Close_Button");
        backLine = Element("Back_Line");
        backGlow = Element("Back_Glow");
        leftArrow = Element("Arrow_Left");
        rightArrow = Element("Arrow_Right");
        adAlert = Element("AdAlert");
        backScroll = new("BackScroll", elementsParent, backLine.Bounds.Center.Z);
        foreach (var backdrop in template.Find("Backdrops")?.Transform.Children.ToArray() ?? [])
            backdrops.TryAdd(backdrop.Name, new(backdrop.Transform, elementsParent));
        template.Destroy();

        row = new(items, Options);
        row.ArrowsTriggered += () =>
        {
            leftArrow.Trigger(touch: false);
            rightArrow.Trigger(touch: false);
        };
        row.AutoMoveTriggered += () =>
        {
            if (Options.AutoMoveDirection != 0) (Options.AutoMoveDirection < 0 ? leftArrow : rightArrow).Trigger(touch: true);
        };
        closeButton.OnTouch += Close;
        background.OnTouch += () =>
        {
            if (isSingleBanner) Close();
        };
        leftArrow.OnTouch += () => row.OnTouchArrow(-1);
        rightArrow.OnTouch += () => row.OnTouchArrow(1);
        IsInitialized = true;

        BannerGalleryElement Element(string name) => new(template.Find(name)?.Transform, elementsParent);
    }

    private BannerGalleryElement? FindBackdrop()
    {
        if (string.IsNullOrEmpty(Options.IconBackdropName)) return null;
        if (!backdrops.TryGetValue(Options.IconBackdropName, out var backdrop)) Report.Error("BannerGallery: Backdrop '{0}' was not found!", Options.IconBackdropName);
        return backdrop;
    }

    private void SetupElements()
    {
        background.Enabled = closeButton.Enabled = true;
        adAlert.Enabled = showAdAlert;
        if (background.TouchSettings is { } touch) touch.canExecute = isSingleBanner;
        backGlow.Enabled = Options.UseIconBackGlow;
        backScroll.Enabled = Options.UseIcons;
        leftArrow.Enabled = rightArrow.Enabled = Options.UseScrollArrows;
    }

    private void RefreshLayout()
    {
        if (MainCamera is not { PixelRect: { Width: >= 1, Height: >= 1 } pixels } camera) return;
        AlignTo(camera, pixels);
        var safe = GalleryLayout.ApplyMargins(new(0, 0, Screen.Width, Screen.Height), SafeAreaMargins);
        var layout = GalleryLayout.Of(Options, pixels, safe, hasStrip: !isSingleBanner, adAlert.Bounds.Size.To2D());
        background.Display(layout.Camera, ScaleMode.StretchToFill);
        closeButton.Display(Shown(layout.CloseButton, Options.CloseButtonMargins, row.Appearance(0)), ScaleMode.ScaleToFit);
        leftArrow.Display(Shown(layout.LeftArrow, Options.ArrowMargins, row.Appearance(2)), ScaleMode.ScaleToFit);
        rightArrow.Display(Shown(layout.RightArrow, Options.ArrowMargins, row.Appearance(2)), ScaleMode.ScaleToFit);
        backLine.Display(new(0, 0, layout.Camera.Width, layout.Icons.YMax), ScaleMode.StretchToFill);
        backLine.Enabled = Options.UseIconBackLine && layout.Icons.YMin < layout.Icons.Height * Options.BackLineMaxGap;
        backGlow.Display(layout.Icons, ScaleMode.ScaleToFit);
        backGlow.Opacity = row.Glow;
        backScroll.Display(layout.Icons, ScaleMode.ScaleToFit);
        adAlert.Display(layout.AdAlert, ScaleMode.ScaleToFit);

        PlaceIcons(layout);
        PlaceBanners(layout);
        if (!IsCovered && InputMT.GetMouseButtonDown(0)) row.OnTouchScreen(InputMT.mousePosition.To2D() - pixels.Min(), layout.Camera, layout.Icons);

        static Rect Shown(Rect area, Rect margins, float appearance) => GalleryLayout.ApplyMargins(GalleryLayout.ScaleRect(area, appearance), margins);
    }

    private void AlignTo(Camera camera, Rect pixels)
    {
        var eye = camera.Transform;
        Transform.Rotation = eye.Rotation;
        Transform.Position = camera.ViewportToWorld(default, camera.Near + DepthOffset);
        Transform.LocalScale = new(2 * camera.HalfSize / pixels.Size, DepthScale);
    }

    private void PlaceIcons(in GalleryLayout layout)
    {
        if (row.Index < 0 || row.TotalSize <= 0) return;
        foreach (var item in items)
            if (item.IsInitialized)
                item.Icon.Display(layout.Camera, GalleryLayout.ApplyMargins(Slot(item, layout.Icons, layout.Icons.Height), Options.IconMargins));
    }

    private void PlaceBanners(in GalleryLayout layout)
    {
        if (row.TotalSize <= 0) return;
        var camera = layout.Camera;
        var margins = GalleryLayout.GetMargins(camera, GalleryLayout.ApplyMargins(layout.Banner, Options.BannerMargins));
        var (source, target) = (row.BannerSource, row.BannerTarget);
        var distance = source == target ? 0 : row.CalculateAutoDirection(source, target) * camera.Width;
        var part = Options.ScrollCurve.At(row.BannerTime);
        for (var i = 0; i < items.Count; i++)
        {
            if (!items[i].IsInitialized) continue;
            // One banner leaves at a side while the next comes in from the other; all others wait above the picture.
            var slot = row.MovesBannersWithIcons && row.Index >= 0 ? Slot(items[i], camera, camera.Width)
                : i == target ? camera with { X = distance * (1 - part) }
                : i == source ? camera with { X = -distance * part }
                : camera with { Y = 2 * camera.Height };
            var fit = GalleryLayout.ApplyMargins(slot, margins);
            items[i].Banner.Display(camera, fit, slot.Y > camera.Height ? 0 : camera.Center.Y - fit.Center.Y);
        }
    }

    /// <summary>An item's rectangle in a row whose full-grown items are so many pixels wide.</summary>
    private Rect Slot(BannerGalleryItem item, Rect area, float width)
    {
        var slot = new Rect(
            area.Center.X + width * (item.Position - row.ViewCenter), area.Y + area.Height * (1 - item.Scale) / 2, width * item.Scale, area.Height * item.Scale);
        return Options.UseInfiniteScroll ? GalleryLayout.PlaceClosestForInfiniteScroll(slot, width * row.TotalSize, area.Center.X) : slot;
    }
}
