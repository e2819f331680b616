namespace Pexil.Presentation;

/// <summary>A round rect with a size of its own.</summary>
public sealed class RoundRectMesh : RoundRectFront
{
    public Vector2 pivot = new(0.5f);
    public Vector2 size = new(100);

    private double last_update_time = -1;

    protected override Vector2 Size { get => size; set => size = value; }
    protected override Vector2 Pivot { get => pivot; set => pivot = value; }

    protected override void BeforeDraw(Camera camera)
    {
        // Once a frame, however many cameras draw it.
        if (last_update_time == Clock.RealTime) return;
        last_update_time = Clock.RealTime;
        LeastBlur = camera.GetPixelSize(Transform, 0).Length() / 1.4142135f;
        UpdateFrame();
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
