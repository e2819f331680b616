namespace Pexil.CrossPromo;

/// <summary>The box of something in the scene, which moves and grows with it, or stays where it once was.</summary>
public class PromoObjectBounds : PromoBounds
{
    private readonly bool _isStatic;
    private readonly SceneObject? _gObj;

    // As it was when the box was measured.
    private readonly Vector3 _baseSize, _baseCenterShift, _baseLossyScale;

    private Vector3 _previousScale, _previousPosition;

    /// <summary>A box that stays.</summary>
    public PromoObjectBounds(Bounds box)
    {
        _isStatic = true;
        Set(box);
    }

    /// <summary>A box that follows an object.</summary>
    public PromoObjectBounds(Bounds box, SceneObject? gObj)
    {
        if (!gObj.IsLive()) return;
        _gObj = gObj;
        (_baseSize, _baseCenterShift, _baseLossyScale) = (box.Size, box.Center - gObj.Transform.Position, gObj.Transform.WorldScale);
        RefreshBounds(forceRefresh: true);
    }

    /// <summary>The same box on another object, such as a copy; it finds its place at the first <see cref="PromoBounds.Refresh"/>.</summary>
    public PromoObjectBounds(PromoObjectBounds source, SceneObject? gObj)
    {
        if (!gObj.IsLive()) return;
        _gObj = gObj;
        (rect, zMin, zMax) = (source.rect, source.zMin, source.zMax);
        (_isStatic, _baseSize, _baseCenterShift, _baseLossyScale) = (source._isStatic, source._baseSize, source._baseCenterShift, source._baseLossyScale);
    }

    /// <summary>The box of what an object shows, by itself or with all that is active below it.</summary>
    public static PromoObjectBounds Of(SceneObject? gObj, bool isStatic, bool includeChildren)
    {
        if (!gObj.IsLive()) return new(new Bounds(), null);
        var box = includeChildren ? CrossUtils.GetBoundsOfObjectGroup(gObj) : CrossUtils.GetRendBounds(gObj);
        return isStatic ? new(box) : new(box, gObj);
    }

    protected override bool _stopProcessing => !_isStatic && _gObj is not { IsDestroyed: false, IsActive: true };

    public void SetCamera(Camera? camera) => SetRenderCamera(camera);

    public override bool Refresh(bool forceRefresh) => RefreshBounds(forceRefresh);

    /// <summary>Whether this stands before the icon or within it, and how much of it that covers.</summary>
    public bool Overlaps(PromoIconBounds iconBounds, out float intersectionArea)
    {
        intersectionArea = 0;
        return !_stopProcessing && zMin <= iconBounds.zMax && Intersect(rect, iconBounds.rect, out intersectionArea);
    }

    private bool RefreshBounds(bool forceRefresh)
    {
        if (_isStatic || _stopProcessing) return false;
        Vector3 position = _gObj!.Transform.Position, scale = _gObj.Transform.WorldScale;
        if (!forceRefresh && Maths.SamePlace(position, _previousPosition) && Maths.SamePlace(scale, _previousScale)) return false;
        (_previousPosition, _previousScale) = (position, scale);
        var growth = scale / _baseLossyScale;
        Set(new(position + growth * _baseCenterShift, growth * _baseSize));
        return true;
    }

    private void Set(Bounds box)
    {
        rect = box.ToRect();
        (zMin, zMax) = (box.Min.Z, box.Max.Z);
    }
}
