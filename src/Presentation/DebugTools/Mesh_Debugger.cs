namespace Pexil.Presentation;

/// <summary>Shows what a mesh is made of: takes its arrays out to be read, marks vertices on the screen, and paints it.</summary>
public sealed class Mesh_Debugger : Component
{
    public Vector2[] uv = [], uv1 = [];
    public Vector3[] vert = [];
    public int[] tria = [];
    public Color32[] colors = [];
    public Matrix[] bp = [];
    public BoneWeight[] bw = [];

    /// <summary>The vertex to mark; −1 for none.</summary>
    public int HighlightIndex = -1;

    /// <summary>Marks all vertices, not only the highlighted one.</summary>
    public bool debugAll;

    /// <summary>From a mark's middle to its corners.</summary>
    public float debugSize = 3;

    /// <summary>For <see cref="debugMatrix"/>.</summary>
    public Matrix debugM;

    private bool draws;

    /// <summary>The marks are drawn at the frame's end, over the finished picture.</summary>
    protected override void Frame()
    {
        if (!Device.IsDevelopment || draws || vert.Length == 0 || !debugAll && (uint)HighlightIndex >= vert.Length) return;
        draws = true;
        DrawAtEnd().Forget();
    }

    /// <summary>Takes the mesh's arrays.</summary>
    public void StartRazbor()
    {
        if (Owner.GetRendererMesh().Live() is not { } mesh) return;
        (uv, uv1, vert, tria) = (mesh.UV, mesh.GetUV(1), mesh.Vertices, mesh.Triangles);
        (colors, bp, bw) = (mesh.Colors, mesh.BindPoses, mesh.BoneWeights);
    }

    /// <summary>Red in the middle, blue outside.</summary>
    public void RadianGradient() => Paint(mesh => v => (v - mesh.Bounds.Center).To2D().Length() / mesh.Bounds.Extents.To2D().Length());

    /// <summary>Red on the left, blue on the right.</summary>
    public void LineGradient() => Paint(mesh => v => (v.X - mesh.Bounds.Min.X) / mesh.Bounds.Size.X);

    public void DrawDebug()
    {
        if ((uint)HighlightIndex < vert.Length) drawVertex(HighlightIndex);
    }

    /// <summary>A red diamond; the object's turn does not count.</summary>
    public void drawVertex(int n)
    {
        if (Camera.Main is not { } camera) return;
        Vector3 scale = Transform.WorldScale, center = Transform.Position + new Vector3(scale.X * vert[n].X, scale.Y * vert[n].Y, 0);
        Vector3 up = new(0, debugSize, 0), right = new(debugSize, 0, 0);
        foreach (var (from, to) in ((Vector3, Vector3)[])[(up, right), (right, -up), (-up, -right), (-right, up)])
            Immediate.Line(camera, center + from, center + to, new(1, 0, 0));
    }

    /// <summary>Makes the renderer's materials anew, with only their colours.</summary>
    public void FixMaterials()
    {
        var renderer = Owner.Need<Renderer>();
        renderer.SharedMaterials = Array.ConvertAll(renderer.SharedMaterials, old =>
        {
            var copy = new Material(old.Shader);
            if (copy.HasProperty("_GradientColor")) copy.SetTexture("_GradientColor", old.GetTexture("_GradientColor"));
            if (copy.HasProperty("_Color")) copy.Color = old.Color;
            return copy;
        });
    }

    /// <summary>Mirrors the poses in which the mesh was bound to its bones; twice is not at all.</summary>
    public void debM()
    {
        if (Owner.Need<SkinnedMeshRenderer>().Mesh.Live() is { } mesh)
            mesh.BindPoses = Array.ConvertAll(mesh.BindPoses, p => p * Matrix.Pose(default, Quaternion.Identity, new(-1, 1, 1)));
    }

    public static void debugMatrix(Matrix m) => Report.Plain("{0}", string.Join("\n", Rows(m)));

    internal static string[] Rows(Matrix m) =>
    [
        FormattableString.Invariant($"{m.M00} {m.M01} {m.M02} {m.M03}"),
        FormattableString.Invariant($"{m.M10} {m.M11} {m.M12} {m.M13}"),
        FormattableString.Invariant($"{m.M20} {m.M21} {m.M22} {m.M23}"),
        FormattableString.Invariant($"{m.M30} {m.M31} {m.M32} {m.M33}"),
    ];

    private async Task DrawAtEnd()
    {
        await Wait.EndOfFrame();
        draws = false;
        if (!IsActiveAndEnabled) return;
        if (debugAll)
            for (var i = 0; i < vert.Length; i++) drawVertex(i);
        else DrawDebug();
    }

    private void Paint(Func<Mesh, Func<Vector3, float>> gradient)
    {
        var mesh = Owner.Need<MeshFilter>().Mesh!;
        mesh.RecalculateBounds();
        var at = gradient(mesh);
        mesh.Colors = Array.ConvertAll(mesh.Vertices, v => (Color32)Color.Lerp(new(1, 0, 0), new(0, 0, 1), at(v)));
    }

}
