using SkiaSharp;

namespace Pexil.Engine;

/// <summary>How many bones may move a vertex; automatic means four.</summary>
public enum SkinQuality { Auto = 0, Bone1 = 1, Bone2 = 2, Bone4 = 4 }

/// <summary>Draws a mesh whose vertices follow bones.</summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    private Vector3[] movedVertices = [];
    private Matrix[] boneMatrices = [];
    private SKVertices?[] drawnParts = [];
    private long drawnState = -1;
    private Bounds movedBounds;
    private Mesh? mesh;

    [Stored]
    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            drawnState = -1;
            BoundsChanged();
        }
    }

    [Stored] public Transform[] Bones { get; set; } = [];
    [Stored] public Transform? RootBone { get; set; }
    [Stored] public SkinQuality Quality { get; set; }
    [Stored] public bool UpdatesOffScreen { get; set; }

    public override Bounds LocalBounds => mesh.Live()?.Bounds ?? default;

    internal override int State
    {
        get
        {
            var state = HashCode.Combine(base.State, mesh?.Version);
            foreach (var bone in Bones) state = HashCode.Combine(state, bone?.Version);
            return state;
        }
    }

    // Bones carry vertices out of the mesh's own box.
    internal override Bounds DrawnBounds => mesh.Live() is { } shape && FollowBones(shape) ? movedBounds : base.DrawnBounds;

    internal override void Draw(in Brush brush)
    {
        if (mesh.Live() is not { } shape) return;
        if (!FollowBones(shape))
        {
            DrawMesh(brush, shape, Transform.World);
            return;
        }

        for (var part = 0; part < drawnParts.Length; part++)
            if (drawnParts[part] is { } vertices) LookOf(part).Vertices(brush, vertices, shape.Bounds.Size.Y, shape.Colors.Length > 0, Matrix.Identity);
    }

    /// <summary>Brings the vertices to where the bones are now; false for a mesh without bones.</summary>
    private bool FollowBones(Mesh shape)
    {
        if (shape.BoneWeights.Length != shape.Vertices.Length || shape.BindPoses.Length == 0 || Bones.Length == 0) return false;
        long state = shape.Version;
        foreach (var bone in Bones) state = state * 31 + (bone?.Version ?? Transform.Version);
        if (state != drawnState)
        {
            drawnState = state;
            MoveVertices(shape);
            movedBounds = new(movedVertices.FirstOrDefault(), default);
            foreach (var place in movedVertices) movedBounds = movedBounds.With(place);
            foreach (var old in drawnParts) old?.Dispose();
            drawnParts = new SKVertices?[shape.PartCount];
            for (var part = 0; part < drawnParts.Length; part++) drawnParts[part] = shape.MakeVertices(part, movedVertices);
        }

        return true;
    }

    private void MoveVertices(Mesh shape)
    {
        if (movedVertices.Length != shape.Vertices.Length) movedVertices = new Vector3[shape.Vertices.Length];
        PlaceVertices(movedVertices, Matrix.Identity, Transform.World, Quality == SkinQuality.Auto ? 4 : (int)Quality);
    }

    /// <summary>
    /// Computes where the bones put the vertices, in any space: <paramref name="space"/> leads there from the world, and <paramref name="unmoved"/>
    /// from the mesh's own space, for vertices without bones.
    /// </summary>
    public void PlaceVertices(Span<Vector3> into, in Matrix space, in Matrix unmoved, int maxBones)
    {
        if (mesh.Live() is not { } shape) return;
        var count = Math.Min(Bones.Length, shape.BindPoses.Length);
        if (boneMatrices.Length < count) boneMatrices = new Matrix[count];
        for (var i = 0; i < count; i++) boneMatrices[i] = space * (Bones[i].Live() ?? Transform).World * shape.BindPoses[i];
        for (var i = 0; i < into.Length; i++)
        {
            var v = shape.Vertices[i];
            var w = shape.BoneWeights[i];
            var sum = Vector3.Zero;
            var total = 0f;
            Add(w.Index0, w.Weight0, 0);
            Add(w.Index1, w.Weight1, 1);
            Add(w.Index2, w.Weight2, 2);
            Add(w.Index3, w.Weight3, 3);
            into[i] = total > 0 ? sum / total : unmoved.Point(v);

            void Add(int bone, float weight, int number)
            {
                if (weight <= 0 || number >= maxBones || bone >= count) return;
                sum += boneMatrices[bone].Point(v) * weight;
                total += weight;
            }
        }
    }
}
