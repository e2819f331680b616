namespace Pexil.Presentation;

/// <summary>A round rect with a size of its own.</summary>
public sealed class RoundRectMesh : RoundRectFront
{
    private Vector2 ownPivot = new(0.5f), ownSize = new(100);
    private double last_update_time = -1;

    [Stored] public Vector2 pivot { get => ownPivot; set => Reshape(ref ownPivot, value); }
    [Stored] public Vector2 size { get => ownSize; set => Reshape(ref ownSize, value); }

    protected override Vector2 Size { get => ownSize; set => ownSize = value; }
    protected override Vector2 Pivot { get => ownPivot; set => ownPivot = value; }

    protected override void BeforeDraw(Camera camera)
    {
        // Once a frame, however many cameras draw it.
        if (last_update_time == Clock.RealTime) return;
        last_update_time = Clock.RealTime;
        LeastBlur = camera.GetPixelSize(Transform, 0).Length() / 1.4142135f;
        UpdateFrame();
    }

    // A touch may come before the next drawing.
    private void Reshape(ref Vector2 side, Vector2 value)
    {
        if (side == value) return;
        side = value;
        if (IsActiveAndEnabled) UpdateFrame();
    }
}

/// <summary>A round rect as large as its object's interface rectangle.</summary>
public sealed class RoundRectGraphic : RoundRectFront
{
    private UIRect? rtfm;

    protected override Vector2 Size { get => Area.Rect.Size; set => Area.SizeDelta += value - Area.Rect.Size; }
    protected override Vector2 Pivot { get => Area.Pivot; set => Area.Pivot = value; }

    private UIRect Area => rtfm.IsLive() ? rtfm : rtfm = Owner.GetOrAdd<UIRect>();

    protected override void Late()
    {
        LeastBlur = Camera.Main?.GetPixelSize(Transform, 0).Length() / 1.4142135f ?? 0;
        UpdateFrame();
    }
}
