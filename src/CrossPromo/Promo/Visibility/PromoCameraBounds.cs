namespace Pexil.CrossPromo;

/// <summary>What a camera shows, less a margin on each side.</summary>
public sealed class PromoCameraBounds : PromoBounds
{
    /// <summary>Nothing is drawn so close to the camera.</summary>
    private const float NearReserve = 1.5f;

    private readonly Camera? _camera;
    private float _leftMargin, _rightMargin, _bottomMargin, _topMargin, _zMinMargin, _zMaxMargin;
    private float _prevOrthoSize, _prevNearClipPlane, _prevFarClipPlane;
    private Vector3 _previousPosition;

    public PromoCameraBounds(Camera? camera)
    {
        _camera = camera;
        Refresh(forceRefresh: true);
    }

    protected override bool _stopProcessing => !_camera.IsLive();

    public void SetMargins(float leftMargin, float rightMargin, float bottomMargin, float topMargin, float zMinMargin, float zMaxMargin)
    {
        var changed = Change(ref _leftMargin, leftMargin) | Change(ref _rightMargin, rightMargin) | Change(ref _bottomMargin, bottomMargin)
            | Change(ref _topMargin, topMargin) | Change(ref _zMinMargin, zMinMargin) | Change(ref _zMaxMargin, zMaxMargin);
        if (changed) Refresh(forceRefresh: true);

        static bool Change(ref float margin, float value)
        {
            if (Maths.Approximately(margin, value)) return false;
            margin = value;
            return true;
        }
    }

    /// <summary>Whether the icon's depth lies within that of the view and some of it is in sight, and how much.</summary>
    public bool Contains(PromoIconBounds iconBounds, out float intersectionArea)
    {
        intersectionArea = 0;
        return !_stopProcessing && zMax > iconBounds.zMax && zMin < iconBounds.zMin && Intersect(rect, iconBounds.rect, out intersectionArea);
    }

    public override bool Refresh(bool forceRefresh)
    {
        if (!_camera.IsLive()) return false;
        var position = _camera.Transform.Position;
        if (!forceRefresh && Maths.SamePlace(position, _previousPosition) && Maths.Approximately(_camera.HalfHeight, _prevOrthoSize)
            && Maths.Approximately(_camera.Near, _prevNearClipPlane) && Maths.Approximately(_camera.Far, _prevFarClipPlane)) return false;
        (_previousPosition, _prevOrthoSize, _prevNearClipPlane, _prevFarClipPlane) = (position, _camera.HalfHeight, _camera.Near, _camera.Far);
        var shown = _camera.Shown;
        rect = new(shown.X + _leftMargin, shown.Y + _bottomMargin, shown.Width - (_leftMargin + _rightMargin), shown.Height - (_bottomMargin + _topMargin));
        zMin = position.Z + _zMinMargin + _camera.Near + NearReserve;
        zMax = position.Z - _zMaxMargin + _camera.Far;
        return true;
    }
}
