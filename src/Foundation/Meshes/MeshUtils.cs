namespace Pexil.Foundation;

/// <summary>Bounds and copies of meshes, and the points of whatever is drawn, in any space.</summary>
public static class MeshUtils
{
    /// <summary>The box around points; nothing but zeros around none.</summary>
    public static Bounds CalculateBounds(IReadOnlyList<Vector3> vertices) =>
        vertices.Count == 0 ? default : vertices.Aggregate(new Bounds(vertices[0], default), (box, v) => box.With(v));

    public static Bounds CalculateBounds(Mesh mesh) => CalculateBounds(mesh.Vertices);

    public static Rect CalculateUVBounds(IReadOnlyList<Vector2> uv) =>
        uv.Count == 0 ? default : uv.Aggregate(new Rect(uv[0].X, uv[0].Y, 0, 0), (rect, point) => rect.Encapsulate(point));

    public static Rect CalculateUVBounds(Mesh mesh, int uvSet = 0) => uvSet is >= 0 and < 4 ? CalculateUVBounds(mesh.GetUV(uvSet)) : default;

    public static void CopyMesh(Mesh source, Mesh destination)
    {
        destination.Clear();
        destination.Vertices = source.Vertices;
        destination.Bounds = source.Bounds;
        destination.Normals = source.Normals;
        destination.Tangents = source.Tangents;
        destination.BoneWeights = source.BoneWeights;
        destination.BindPoses = source.BindPoses;
        destination.Colors = source.Colors;
        for (var set = 0; set < 4; set++) destination.SetUV(set, source.GetUV(set));
        for (var part = 0; part < source.PartCount; part++) destination.SetIndices(part, source.GetIndices(part), source.GetTopology(part));
    }

    /// <summary>The rectangle that the whole texture would cover, if it went on as it does on the mesh.</summary>
    public static Rect FullUVRect(Mesh? mesh)
    {
        if (!mesh.IsLive()) return default;
        var uv = CalculateUVBounds(mesh);
        if (Math.Min(uv.Width, uv.Height) <= float.Epsilon) return default;
        Vector3 min = mesh.Bounds.Min, size = mesh.Bounds.Size;
        Vector2 scale = new(size.X / uv.Width, size.Y / uv.Height);
        return new(min.X - uv.X * scale.X, min.Y - uv.Y * scale.Y, scale.X, scale.Y);
    }

    // Points, one after another, as they are asked for ----------------------------------------------------------------

    public static IEnumerable<Vector3> IterateTransformedVertices(MeshFilter meshFilter, Matrix matrix) =>
        Transformed(() => Vertices(meshFilter), () => matrix * meshFilter.Transform.World);

    public static IEnumerable<Vector3> IterateTransformedVertices(PictureRenderer spriteRenderer, Matrix matrix) =>
        Transformed(() => Vertices(spriteRenderer), () => matrix * spriteRenderer.Transform.World);

    public static IEnumerable<Vector3> IterateTransformedBoundingBoxCorners(Bounds box, Matrix matrix) => Transformed(() => Corners(box), () => matrix);

    public static IEnumerable<Vector3> IterateTransformedBoundingBoxCorners(Rect rect, Matrix matrix) => Transformed(() => Corners(rect), () => matrix);

    /// <summary>Fails without a mesh.</summary>
    public static IEnumerable<Vector3> IterateTransformedBoundingBoxCorners(MeshFilter meshFilter, Matrix matrix) =>
        IterateTransformedBoundingBoxCorners(Shape(meshFilter).Bounds, matrix * meshFilter.Transform.World);

    public static IEnumerable<Vector3> IterateTransformedBoundingBoxCorners(Renderer renderer, Matrix matrix) =>
        IterateTransformedBoundingBoxCorners(renderer.LocalBounds, matrix * renderer.Transform.World);

    public static IEnumerable<Vector3> IterateTransformedBoundingBoxCorners(UIRect rectTransform, Matrix matrix) =>
        IterateTransformedBoundingBoxCorners(rectTransform.Rect, matrix * rectTransform.Transform.World);

    // A box that grows by points. The first of all replaces it, so a count of 0 begins anew ----------------------------

    public static void UpdateBounds(MeshFilter meshFilter, Matrix matrix, ref Bounds bounds, ref int count, bool useVertices = true)
    {
        matrix *= meshFilter.Transform.World;
        if (useVertices) Add(Vertices(meshFilter), matrix, ref bounds, ref count);
        else Add(Shape(meshFilter).Bounds, 8, matrix, ref bounds, ref count);
    }

    public static void UpdateBounds(PictureRenderer spriteRenderer, Matrix matrix, ref Bounds bounds, ref int count, bool useVertices = true)
    {
        // A picture's vertices are the corners of its flat box.
        if (IsShown(spriteRenderer) || !useVertices)
            Add(spriteRenderer.LocalBounds, useVertices ? 4 : 8, matrix * spriteRenderer.Transform.World, ref bounds, ref count);
    }

    public static void UpdateBounds(SkinnedMeshRenderer skin, Matrix matrix, ref Bounds bounds, ref int count, bool useVertices = true, int maxBones = -1)
    {
        if (!useVertices) Add(skin.LocalBounds, 8, matrix * skin.Transform.World, ref bounds, ref count);
        // Without bones no vertex has a place.
        else if (SkinnedMeshHelper.HasBones(skin)) Add(SkinnedMeshHelper.GetSkinnedVertices(skin, matrix, maxBones), Matrix.Identity, ref bounds, ref count);
    }

    /// <summary>The corners of what shows letters.</summary>
    internal static void UpdateBoundsOfText(Renderer text, in Matrix matrix, ref Bounds bounds, ref int count) =>
        Add(text.LocalBounds, 4, matrix * text.Transform.World, ref bounds, ref count);

    public static void UpdateBounds(UIRect rectTransform, Matrix matrix, ref Bounds bounds, ref int count)
    {
        var rect = rectTransform.Rect;
        Add(new(new(rect.Center, 0), new(rect.Size, 0)), 4, matrix * rectTransform.Transform.World, ref bounds, ref count);
    }

    private static void Add(in Bounds box, int corners, in Matrix matrix, ref Bounds bounds, ref int count)
    {
        var moved = box.Transformed(matrix);
        bounds = count == 0 ? moved : bounds.With(moved);
        count += corners;
    }

    private static void Add(ReadOnlySpan<Vector3> points, in Matrix matrix, ref Bounds bounds, ref int count)
    {
        foreach (var point in points)
        {
            var at = matrix.Point(point);
            bounds = count++ == 0 ? new(at, default) : bounds.With(at);
        }
    }

    private static IEnumerable<Vector3> Transformed(Func<Vector3[]> points, Func<Matrix> matrix)
    {
        var toSpace = matrix();
        foreach (var point in points()) yield return toSpace.Point(point);
    }

    private static Mesh Shape(MeshFilter filter) => filter.Mesh.Live() ?? throw new InvalidOperationException($"{filter} has no mesh");

    private static Vector3[] Vertices(MeshFilter filter) => filter.Mesh.Live()?.Vertices ?? [];

    // A picture without a texture is shown as a plain rectangle. One whose texture was destroyed is not shown.
    private static bool IsShown(PictureRenderer sprite) => sprite.Texture is not { IsDestroyed: true };

    private static Vector3[] Vertices(PictureRenderer sprite)
    {
        if (!IsShown(sprite)) return [];
        return Corners(sprite.LocalBounds.ToRect());
    }

    private static Vector3[] Corners(Bounds box) => [.. Enumerable.Range(0, 8).Select(i => box.GetVertex(i & 4, i & 2, i & 1))];

    private static Vector3[] Corners(Rect rect) => [.. Enumerable.Range(0, 4).Select(i => rect.GetVertex(i & 2, i & 1).To3D())];
}
