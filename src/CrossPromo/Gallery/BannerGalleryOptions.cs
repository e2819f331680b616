namespace Pexil.CrossPromo;

/// <summary>
/// The gallery's numbers. Margins are parts of what they are cut from: X left, Y bottom, Width right, Height top.
/// Curves with "Scale" and "Offset" in their names go by the picture's width / height.
/// </summary>
public sealed class BannerGalleryOptions : DataAsset
{
    public bool UseIcons = true;

    /// <summary>Which child of the template's "Backdrops" stands behind each icon.</summary>
    public string? IconBackdropName;

    public bool UseIconBackLine = true, UseIconBackGlow = true, UseScrollArrows = true;
    public bool UseIconAnimation, UseBannerAnimation = true;

    /// <summary>The row has no ends.</summary>
    public bool UseInfiniteScroll = true;

    /// <summary>Banners always move with the icons, instead of one after another.</summary>
    public bool SynchronizeBannersToIcons;

    /// <summary>What is there when the gallery opens does not grow first.</summary>
    public bool StartLoadedItemsAtFullSize;

    /// <summary>The line shows while the icons are no further from the picture's edge, in parts of their height.</summary>
    public float BackLineMaxGap = 0.125f;

    public float BackGlowOpacityPower = 2;

    /// <summary>In parts of the picture's height.</summary>
    public float MaxBannerHeight = 0.75f;

    /// <summary>Pixels until a touch is a drag.</summary>
    public float ScrollDragThreshold = 5;

    /// <summary>How much of the finger's speed is that of the frame before.</summary>
    public float SwipeSpeedSmoothing = 0.75f;

    // In items a second.
    public float SwipeSpeedLimit = 30, SwipeSpeedThreshold = 0.25f, SwipeDeceleration = 30;

    /// <summary>A banner dragged by half of this part goes on to the next.</summary>
    public float SwipeShiftThreshold = 0.25f;

    // Seconds; below zero for never.
    public float ArrowsTriggerPeriod = 5, AutoMovePeriod = 7;

    /// <summary>Above 0 to the right, below 0 to the left.</summary>
    public int AutoMoveDirection = 1;

    public float ElementAppearanceDuration = 0.5f, ItemAppearanceDuration = 0.5f, ScrollDuration = 0.5f;

    public Rect CloseButtonMargins = new(0.1f, 0.1f, 0.1f, 0.1f);
    public Rect ArrowMargins = new(0.1f, 0.1f, 0.1f, 0.1f);
    public Rect IconMargins = new(0.1f, 0.1f, 0.1f, 0.1f);
    public Rect BannerMargins = new(0.01f, 0.01f, 0.01f, 0.01f);

    // Parts of the picture's shorter side.
    public Curve CloseButtonScaleCurve = Curve.Linear(0, 0.12f, 1, 0.12f);
    public Curve ArrowsScaleCurve = Curve.Linear(0.5f, 0.1f, 1, 0.12f);
    public Curve IconsScaleCurve = Curve.Linear(0.8f, 0.25f, 1, 0.2f);
    public Curve AdAlertScaleCurve = Curve.Linear(0.5f, 0.1f, 1, 0.12f);

    /// <summary>How far icons and close button stay away from the edges of a tall picture, in parts of its height.</summary>
    public Curve PortraitOffsetCurve = Curve.Linear(0.5f, 0.3f, 0.9f, 0);

    /// <summary>Items a second at which the row drifts back, by how many items it is away.</summary>
    public Curve IconRelaxationCurve = Curve.Linear(0, 0.75f, 1, 4);

    public Curve AppearanceCurve = Curve.Smooth(0, 0, 1, 1), ScrollCurve = Curve.Smooth(0, 0, 1, 1);
}
