namespace Pexil.Foundation;

/// <summary>Flat rectangles as meshes. A horizontal one lies in the plane of x and z.</summary>
public static class MeshSpriteHelper
{
    private static readonly Matrix Lying = Matrix.Identity with { M11 = 0, M21 = 1 };

    /// <summary>Fills a mesh with one rectangle. An index says at which vertex a rectangle's lower left corner stands.</summary>
    public static void SetSpriteMesh(
        Mesh mesh, Matrix? matrix, Rect position, int positionIndex = 0,
        Rect? uv0 = null, int iuv0Index = 0, Rect? uv1 = null, int iuv1Index = 0, Rect? uv2 = null, int iuv2Index = 0)
    {
        var turn = matrix ?? Matrix.Identity;
        mesh.Clear();
        mesh.Vertices = Array.ConvertAll(Corners(position, positionIndex), corner => turn.Direction(new(corner, 0)));
        var normal = turn.Direction(-Vector3.UnitZ);
        mesh.Normals = [normal, normal, normal, normal];
        foreach (var (set, uv, index) in new[] { (0, uv0, iuv0Index), (1, uv1, iuv1Index), (2, uv2, iuv2Index) })
            if (uv is { } rect) mesh.SetUV(set, Corners(rect, index));
        mesh.Triangles = [0, 1, 2, 0, 2, 3];
    }

    public static Mesh SpriteMesh(Rect rect, bool horizontal = false)
    {
        var mesh = new Mesh();
        SetSpriteMesh(mesh, horizontal ? Lying : null, rect, uv0: new(0, 0, 1, 1));
        return mesh;
    }

    public static Mesh SpriteMesh(Bounds box, bool horizontal = false) => SpriteMesh(SpriteRect(box, horizontal), horizontal);

    /// <summary>A new object that shows the rectangle.</summary>
    public static SceneObject Sprite(Rect rect, bool horizontal = false)
    {
        var sprite = new SceneObject("sprite");
        sprite.Add<MeshRenderer>();
        sprite.Add<MeshFilter>().Mesh = SpriteMesh(rect, horizontal);
        return sprite;
    }

    public static SceneObject Sprite(Bounds box, bool horizontal = false) => Sprite(SpriteRect(box, horizontal), horizontal);

    /// <summary>What a box covers, seen from the front or from above.</summary>
    public static Rect SpriteRect(Bounds box, bool horizontal = false) =>
        horizontal ? new(box.Min.X, box.Min.Z, box.Size.X, box.Size.Z) : box.ToRect();

    /// <summary>Where a part of an image lies, given in its pixels, when the whole image covers the bounds.</summary>
    public static Rect SpriteSubregion(Rect bounds, Rect region, Vector2 size) => new(
        bounds.X + bounds.Width * region.X / size.X, bounds.Y + bounds.Height * region.Y / size.Y,
        bounds.Width * region.Width / size.X, bounds.Height * region.Height / size.Y);

    public static Rect SpriteSubregion(Bounds box, Rect region, Vector2 size, bool horizontal = false) =>
        SpriteSubregion(SpriteRect(box, horizontal), region, size);

    private static Vector2[] Corners(Rect r, int first)
    {
        var corners = new Vector2[4];
        Vector2[] inOrder = [new(r.XMin, r.YMin), new(r.XMin, r.YMax), new(r.XMax, r.YMax), new(r.XMax, r.YMin)];
        // Two's complement makes this the remainder for negative numbers too.
        for (var i = 0; i < 4; i++) corners[(first + i) & 3] = inOrder[i];
        return corners;
    }
}
