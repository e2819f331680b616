namespace Pexil.CrossPromo;

public static class CrossConstants
{
    public const string
        IcoTouchCtrlObjName = "TOUCH_CTRL", PromoScalingContainerObjName = "CTRL",
        IcoLeftTopAnchorObjPath = "Bounds/left_top", IcoRightBottomAnchorObjPath = "Bounds/right_bottom",
        IcoMainAnimObjName = "ICO_CTRL", BannerMainAnimObjName = "BANNER_CTRL", ScenariosPObjName = "Scenarios",
        BannerOpenAppLinkName = "button_open_app_link", AnimIntroClipName = "intro", AnimBackgroundClipName = "background",
        BundleFileSuffix = ".pack";

    public const int ClearCacheDelay = 604800;

    public static readonly Vector3 IcoBaseSize = new(800, 800, 10);
}

public static class CrossUtils
{
    public static Bounds GetRendBounds(SceneObject? thing) => throw new NotImplementedException();
    public static Bounds GetBoundsOfObjectGroup(SceneObject? thing) => throw new NotImplementedException();
    public static Bounds GetBoundsOfFilteredObjectGroup(SceneObject? thing) => throw new NotImplementedException();
    public static void SetSize(Transform transform, Vector3 baseSize, Vector3 targetSize) => throw new NotImplementedException();
    public static void SetScale(Transform transform, Vector3 targetScale, bool scaleIsLocal) => throw new NotImplementedException();
    public static void SetPosition(Transform transform, Vector3 position, bool positionIsLocal) => throw new NotImplementedException();
    public static void SetParent(Transform transform, Transform? parent, Vector3 localPosition, Vector3 localScale) => throw new NotImplementedException();
    public static void SetParent(Transform transform, Transform? parent, bool resetToParent) => throw new NotImplementedException();
    public static T? SafeAddComponent<T>(SceneObject thing) where T : Component, new() => throw new NotImplementedException();
}
