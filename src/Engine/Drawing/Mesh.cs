using SkiaSharp;

namespace Pexil.Engine;

public enum MeshTopology { Triangles = 0, Quads = 2, Lines = 3, LineStrip = 4, Points = 5 }

/// <summary>Up to four bones that move a vertex, with their weights.</summary>
public record struct BoneWeight(
    int Index0, int Index1 = 0, int Index2 = 0, int Index3 = 0, float Weight0 = 1, float Weight1 = 0, float Weight2 = 0, float Weight3 = 0);

/// <summary>Triangles in space. Arrays that are set are copied; those that are read are not to be written.</summary>
public sealed class Mesh : EngineObject
{
    private readonly Vector2[][] uv = [[], [], [], []];
    private readonly List<(int[] Indices, MeshTopology Topology)> parts = [([], MeshTopology.Triangles)];
    private Vector3[] vertices = [], normals = [];
    private Vector4[] tangents = [];
    private Color32[] colours = [];
    private BoneWeight[] weights = [];
    private Matrix[] bindPoses = [];
    private Bounds bounds;

    /// <summary>Grows with every change.</summary>
    internal int Version { get; private set; }

    /// <summary>Sets the bounds too.</summary>
    public Vector3[] Vertices
    {
        get => vertices;
        set
        {
            vertices = [.. value];
            RecalculateBounds();
        }
    }

    public Vector3[] Normals { get => normals; set => normals = [.. value]; }
    public Vector4[] Tangents { get => tangents; set => tangents = [.. value]; }
    public BoneWeight[] BoneWeights { get => weights; set => weights = Changed(value); }
    public Matrix[] BindPoses { get => bindPoses; set => bindPoses = Changed(value); }

    /// <summary>One for each vertex, or none.</summary>
    public Color32[] Colors { get => colours; set => colours = Changed(value); }

    public Vector2[] UV { get => uv[0]; set => SetUV(0, value); }

    /// <summary>Texture coordinates 0 to 3; (0, 0) is the texture's lower left.</summary>
    public Vector2[] GetUV(int set) => uv[set];

    public void SetUV(int set, Vector2[] value) => uv[set] = Changed(value);

    /// <summary>All triangles; writing them leaves one part.</summary>
    public int[] Triangles
    {
        get => parts.Count == 1 ? parts[0].Indices : [.. parts.Where(p => p.Topology == MeshTopology.Triangles).SelectMany(p => p.Indices)];
        set
        {
            parts.Clear();
            parts.Add((Changed(value), MeshTopology.Triangles));
        }
    }

    /// <summary>Submeshes: parts that are drawn with materials of their own.</summary>
    public int PartCount
    {
        get => parts.Count;
        set
        {
            while (parts.Count > value) parts.RemoveAt(parts.Count - 1);
            while (parts.Count < value) parts.Add(([], MeshTopology.Triangles));
            Version++;
        }
    }

    public int[] GetIndices(int part) => parts[part].Indices;

    public MeshTopology GetTopology(int part) => parts[part].Topology;

    public void SetIndices(int part, int[] indices, MeshTopology topology = MeshTopology.Triangles)
    {
        if (part >= parts.Count) PartCount = part + 1;
        parts[part] = (Changed(indices), topology);
    }

    /// <summary>The box in the mesh's own space; vertices that no triangle uses count too.</summary>
    public Bounds Bounds
    {
        get => bounds;
        set
        {
            bounds = value;
            Version++;
        }
    }

    public void RecalculateBounds()
    {
        Bounds? box = null;
        foreach (var v in vertices) box = box?.With(v) ?? new Bounds(v, default);
        Bounds = box ?? default;
    }

    public void Clear()
    {
        vertices = normals = [];
        tangents = [];
        colours = [];
        weights = [];
        bindPoses = [];
        for (var i = 0; i < uv.Length; i++) uv[i] = [];
        Triangles = [];
        Bounds = default;
    }

    /// <summary>A flat rectangle that shows a whole texture.</summary>
    public static Mesh Quad(Rect r) => new()
    {
        Name = "Quad",
        Vertices = [new(r.XMin, r.YMin, 0), new(r.XMin, r.YMax, 0), new(r.XMax, r.YMax, 0), new(r.XMax, r.YMin, 0)],
        UV = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };

    private T[] Changed<T>(T[] value)
    {
        Version++;
        return [.. value];
    }

    // What drawing needs, made when something has changed ------------------------------------------------------------

    private SKVertices?[] drawnParts = [];
    private int drawnVersion = -1;
    private Rect? quad;

    /// <summary>Where a whole texture lies upright, if that is all there is: such a mesh is drawn as a picture.</summary>
    internal Rect? AsQuad
    {
        get
        {
            Refresh();
            return quad;
        }
    }

    /// <summary>The colour of the first vertex, for what is drawn as one surface.</summary>
    internal Color FirstColor => colours.Length > 0 ? colours[0] : Color.White;

    internal SKVertices? VerticesOf(int part)
    {
        Refresh();
        return drawnParts[part] ??= MakeVertices(part, vertices);
    }

    /// <summary>A part with its vertices elsewhere, as bones put them.</summary>
    internal SKVertices? MakeVertices(int part, Vector3[] places)
    {
        var indices = parts[part].Indices;
        if (parts[part].Topology != MeshTopology.Triangles || indices.Length < 3 || places.Length == 0) return null;
        var coordinates = uv[0].Length == places.Length ? uv[0] : null;
        var tints = colours.Length == places.Length ? colours : null;
        // Each triangle brings its own corners: Skia's own indices end at 65535.
        var points = new SKPoint[indices.Length];
        var texels = coordinates is null ? null : new SKPoint[indices.Length];
        var colors = tints is null ? null : new SKColor[indices.Length];
        for (var i = 0; i < indices.Length; i++)
        {
            var v = indices[i];
            points[i] = new(places[v].X, places[v].Y);
            if (texels is not null) texels[i] = new(coordinates![v].X, coordinates[v].Y);
            if (colors is not null) colors[i] = new(tints![v].R, tints[v].G, tints[v].B, tints[v].A);
        }

        return SKVertices.CreateCopy(SKVertexMode.Triangles, points, texels, colors);
    }

    private void Refresh()
    {
        if (drawnVersion == Version) return;
        drawnVersion = Version;
        foreach (var old in drawnParts) old?.Dispose();
        drawnParts = new SKVertices?[parts.Count];
        quad = FindQuad();
    }

    private Rect? FindQuad()
    {
        if (parts.Count != 1 || vertices.Length != 4 || uv[0].Length != 4 || parts[0].Indices.Length != 6 || weights.Length > 0) return null;
        if (colours.Length == 4 && (colours[1] != colours[0] || colours[2] != colours[0] || colours[3] != colours[0])) return null;
        Vector3 low = vertices[0], high = vertices[0];
        foreach (var v in vertices) (low, high) = (Vector3.Min(low, v), Vector3.Max(high, v));
        for (var i = 0; i < 4; i++)
        {
            var t = uv[0][i];
            if (t.X is not (0 or 1) || t.Y is not (0 or 1)) return null;
            if (vertices[i].X != (t.X == 0 ? low.X : high.X) || vertices[i].Y != (t.Y == 0 ? low.Y : high.Y)) return null;
        }

        return Rect.FromMinMax(new(low.X, low.Y), new(high.X, high.Y));
    }
}
