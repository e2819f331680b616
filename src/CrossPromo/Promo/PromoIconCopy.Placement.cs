namespace Pexil.CrossPromo;

// Where the icon stands, which camera shows it, and what may cover it.
public sealed partial class PromoIconCopy
{
    private readonly List<PromoObjectBounds> _overlappingObjects = [];
    private PromoSettings.IconMovementType _movementType;
    private Camera? _renderCamera;
    private PromoCameraBounds? _cameraBounds;

    private PromoCameraBounds CameraView => _cameraBounds ??= new(_renderCamera ??= Camera.Main);

    public void SetScale(Vector3 targetScale, bool scaleIsLocal) => CrossUtils.SetScale(Transform, targetScale, scaleIsLocal);

    /// <summary>The size in the world that an icon of the standard size gets.</summary>
    public void SetSize(Vector3 targetSize) => CrossUtils.SetSize(Transform, CrossConstants.IcoBaseSize, targetSize);

    public void SetPosition(Vector3 targetPosition, bool positionIsLocal) => CrossUtils.SetPosition(Transform, targetPosition, positionIsLocal);

    public void SetParent(Transform? parentTr, bool resetToParent) => CrossUtils.SetParent(Transform, parentTr, resetToParent);

    public void SetParent(Transform? parentTr, Vector3 localPosition, Vector3 localScale) => CrossUtils.SetParent(Transform, parentTr, localPosition, localScale);

    /// <summary>To be called before margins and overlapping objects are set: a static icon is not measured, and ignores them.</summary>
    public void SetMovementType(PromoSettings.IconMovementType newType) => _movementType = newType;

    /// <summary>Null means the main camera.</summary>
    public void SetCamera(Camera? renderCamera)
    {
        _renderCamera = renderCamera ?? Camera.Main;
        _cameraBounds = new(_renderCamera);
        _boundsForAnalytics?.SetRenderCamera(_renderCamera);
        _boundsForAnimation?.SetRenderCamera(_renderCamera);
    }

    public void SetCameraMargins(float left, float right, float bottom, float top, float zMin, float zMax)
    {
        if (!_disableVisibilityCalculations) CameraView.SetMargins(left, right, bottom, top, zMin, zMax);
    }

    public void AddStaticOverlappingArea(Bounds bounds, Camera? targetCamera) => AddOverlapping(() => new(bounds), targetCamera);

    public void AddStaticOverlappingObject(SceneObject? gObj, bool includeChildren, Camera? targetCamera)
    {
        if (gObj.IsLive()) AddOverlapping(() => PromoObjectBounds.Of(gObj, isStatic: true, includeChildren), targetCamera);
    }

    public void AddDynamicOverlappingBounds(Bounds bounds, SceneObject? gObj, Camera? targetCamera)
    {
        if (gObj.IsLive()) AddOverlapping(() => new(bounds, gObj), targetCamera);
    }

    public void AddDynamicOverlappingObject(SceneObject? gObj, bool includeChildren, Camera? targetCamera)
    {
        if (gObj.IsLive()) AddOverlapping(() => PromoObjectBounds.Of(gObj, isStatic: false, includeChildren), targetCamera);
    }

    /// <param name="measure">Called only when the icon is measured.</param>
    private void AddOverlapping(Func<PromoObjectBounds> measure, Camera? targetCamera)
    {
        if (_disableVisibilityCalculations) return;
        var bounds = measure();
        bounds.SetCamera(targetCamera);
        _overlappingObjects.Add(bounds);
    }
}
