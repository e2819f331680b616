namespace Pexil.Engine;

/// <summary>Holds the mesh that the renderer beside it draws.</summary>
public sealed class MeshFilter : Component
{
    private Mesh? mesh;

    [Stored]
    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            Version++;
        }
    }

    internal int Version { get; private set; }
}

/// <summary>Draws the mesh of the filter beside it, each part with its own material or the last one.</summary>
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? filter;
    private int lastState = -1;

    private Mesh? Mesh => (filter.Live() ?? (filter = Owner.Get<MeshFilter>()))?.Mesh.Live();

    public override Bounds LocalBounds => Mesh?.Bounds ?? default;

    private protected override void CheckBounds()
    {
        var state = Mesh is { } mesh ? HashCode.Combine(filter!.Version, mesh.Version) : 0;
        if (state == lastState) return;
        lastState = state;
        BoundsChanged();
    }

    internal override void Draw(in Brush brush)
    {
        if (Mesh is { } mesh) DrawMesh(brush, mesh, Transform.World);
    }
}
