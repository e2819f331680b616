namespace Pexil.ParentMenus;

/// <summary>Puts a dialog before a camera, as large as its frame fits into the picture.</summary>
public sealed class DialogFittingOptions
{
    /// <summary>The frame by its middle and its size, in the dialog's own units.</summary>
    public Rect FrameRect;

    /// <summary>How far behind the camera's near plane the dialog stands.</summary>
    public float ZOffset = 1;

    public Color EditorFrameColor = new(0.5f, 0, 0.75f, 1);

    private Transform? transform;

    public Camera? Camera { get; set; }

    public void Initialize(Transform transform) => this.transform = transform;

    /// <summary>The main camera, if none is given.</summary>
    public void Initialize(Transform transform, Camera? camera, int? layer = null)
    {
        Initialize(transform);
        Camera = camera ?? Camera.Main;
        if (layer is { } layerNumber) SetLayer(layerNumber);
    }

    public void SetLayer(int layer) => transform?.RecursiveSetLayer(layer);

    public void Update2D() => Update(0, keepZ: true);

    public void Update(float boundsMinZ, bool keepZ)
    {
        if (transform is null || !Camera.IsLive()) return;
        var view = Camera.Transform;
        var ratio = 2 * Camera.HalfSize / FrameRect.Size;
        var scale = Camera.Aspect < FrameRect.Width / FrameRect.Height ? ratio.X : ratio.Y;
        var z = transform.Position.Z;
        // The frame's middle comes before the camera, not the dialog's own.
        var position = view.Position - view.Right * scale * FrameRect.X - view.Up * scale * FrameRect.Y + view.Forward * (Camera.Near + ZOffset - boundsMinZ);
        transform.Position = keepZ ? position with { Z = z } : position;
        transform.Rotation = view.Rotation;
        transform.LocalScale = new Vector3(scale, scale, 1) / (transform.Parent?.WorldScale ?? Vector3.One);
    }
}
