namespace Pexil.CrossPromo;

/// <summary>Names and numbers on which the game and the packs of other apps agree.</summary>
public static class CrossConstants
{
    public const string DefaultTemplateBundleName = "prefab", DefaultIcoBundleName = "ico", DefaultBannerBundleName = "banner";

    /// <summary>Icons are drawn for this size, in units.</summary>
    public static readonly Vector3 IcoBaseSize = new(800, 800, 10);

    /// <summary>As far as an icon may swing and sparkle: on the box map, to its neighbours.</summary>
    public const float IcoReach = 960;

    public const string
        IcoTouchCtrlObjName = "TOUCH_CTRL", PromoScalingContainerObjName = "CTRL",
        IcoLeftTopAnchorObjPath = "Bounds/left_top", IcoRightBottomAnchorObjPath = "Bounds/right_bottom",
        IcoMainAnimObjName = "ICO_CTRL", BannerMainAnimObjName = "BANNER_CTRL", ScenariosPObjName = "Scenarios";

    /// <summary>Objects whose names end so are not measured: the first alone, the second with all below it.</summary>
    public const string ExcludedObjectsSuffix = "_excl", ExcludedObjectGroupSuffix = "_exclgr";

    public const OrunAppUIViewMode BannerUiViewMode = OrunAppUIViewMode.CrossPromotionView;
    public const string BannerOpenAppLinkName = "button_open_app_link";

    public const string AnimIntroClipName = "intro", AnimBackgroundClipName = "background";
    public const bool DefaultAnimAutoIntro = true, DefaultAnimAutoBackground = true, DefaultAnimStartWithIntro = true;

    /// <summary>Seconds.</summary>
    public const float DefaultAnimMinDelay = 2, DefaultAnimMaxDelay = 5;

    public const string BundleFileSuffix = ".pack", BundleLoaderObjectName = "cp_loader";

    /// <summary>Seconds for which an unused pack is kept: a week.</summary>
    public const int ClearCacheDelay = 604800;
}
