namespace Pexil.Presentation;

/// <summary>Shows a packed mesh on its object. Objects that show the same one share it.</summary>
public sealed class BytesLinkContainer : Component
{
    /// <summary>The packed mesh, by its address below assets/data.</summary>
    public FileAsset? link;

    public bool mirror;

    /// <summary>Draws the shape once into a texture: one rectangle is less work than many triangles.</summary>
    public bool render;

    /// <summary>Degrees by which the shape is turned for its texture, so that a slanting one wastes less of it.</summary>
    public float optimalAngle;

    /// <summary>What this object took from the cache, and gives back.</summary>
    internal MeshUnParser.MeshNum? Share { get; set; }

    protected override void Wake() => MeshUnParser.Unpack(this);

    protected override void Destroyed() => MeshUnParser.Decrement(this);
}

/// <summary>Gives its object the mirror image of a mesh.</summary>
public sealed class InstanceMeshMirror : Component
{
    public Mesh? origMesh;

    protected override void Wake()
    {
        if (Owner.Get<MeshFilter>() is { Mesh: null }) MirrorMesh();
    }

    public void MirrorMesh()
    {
        if (origMesh.IsLive()) Owner.Need<MeshFilter>().Mesh = MeshUnParser.MirrorMesh(origMesh);
    }

    /// <summary>Takes the mirror from the object's scale into its mesh, or back: it looks the same as before.</summary>
    public void MirrorMeshTransform()
    {
        if (Owner.Get<MeshFilter>() is not { } filter || (filter.Mesh.Live() ?? origMesh.Live()) is not { } shown) return;
        origMesh ??= shown;
        filter.Mesh = MeshUnParser.MirrorMesh(shown);
        Transform.LocalScale *= new Vector3(-1, 1, 1);
    }
}
