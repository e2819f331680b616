namespace Pexil.CrossPromo;

/// <summary>The box of an icon, and how much of it must be seen. An icon that counts as visible may be held to another share than a hidden one.</summary>
public sealed class PromoIconBounds : PromoObjectBounds
{
    private readonly PromoRectVisibilityAreas _toVisibleStateArea, _toHiddenStateArea;

    /// <param name="toVisibleAreaProportion">The share that makes a hidden icon visible.</param>
    /// <param name="toHiddenAreaProportion">The share that must be gone to hide a visible one.</param>
    public PromoIconBounds(Bounds box, SceneObject? gObj, float toVisibleAreaProportion, float toHiddenAreaProportion) : base(box, gObj) =>
        (_toVisibleStateArea, _toHiddenStateArea) = (new(toVisibleAreaProportion), new(1 - toHiddenAreaProportion));

    public PromoIconBounds(PromoIconBounds source, SceneObject? gObj) : base(source, gObj) =>
        (_toVisibleStateArea, _toHiddenStateArea) = (new(source._toVisibleStateArea.Proportion), new(source._toHiddenStateArea.Proportion));

    /// <summary>What decides whether the icon becomes visible, or else whether it becomes hidden.</summary>
    public PromoRectVisibilityAreas GetAreaForNewState(bool toVisible) => toVisible ? _toVisibleStateArea : _toHiddenStateArea;

    public override bool Refresh(bool forceRefresh)
    {
        if (!base.Refresh(forceRefresh)) return false;
        _toVisibleStateArea.Refresh(rect.Width * rect.Height);
        _toHiddenStateArea.Refresh(rect.Width * rect.Height);
        return true;
    }
}

/// <summary>A share of an icon as areas of the world: so much must be in sight, and no single thing may cover more than the rest.</summary>
public sealed class PromoRectVisibilityAreas(float proportion)
{
    public float Proportion => proportion;
    public float minVisibleArea { get; private set; }
    public float maxOverlappedArea { get; private set; }

    public void Refresh(float fullArea)
    {
        minVisibleArea = proportion * fullArea;
        maxOverlappedArea = fullArea - minVisibleArea;
    }
}
