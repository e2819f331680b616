namespace Pexil.OlderScenes;

/// <summary>Tells a masking shader where a button is.</summary>
public sealed class ButtonMaskSetter : Component
{
    public Material? Material;
    public MeshRenderer? Renderer;
    public Vector2 Offset;

    protected override void Late()
    {
        if (!Material.IsLive() || !Renderer.IsLive()) return;
        var bounds = Renderer.Bounds;
        Material.SetVector("_PosSize", new(bounds.Min.X + Offset.X, bounds.Min.Y + Offset.Y, bounds.Size.X, bounds.Size.Y));
    }
}
