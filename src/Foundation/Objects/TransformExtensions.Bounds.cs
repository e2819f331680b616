namespace Pexil.Foundation;

public static partial class TransformExtensions
{
    /// <summary>The box, in this object's own space, around all that is drawn below it. Gives the number of points; with 0 the box stays.</summary>
    public static int UpdateBounds(this Transform transform, ref Bounds bounds, bool useVertices = true, bool includeSelf = true) =>
        transform.UpdateBounds(transform.WorldToLocal, ref bounds, useVertices, includeSelf);

    /// <summary>The box around all that is drawn below, in a space to which a matrix leads from the world. Gives the number of points; with 0 the box stays.</summary>
    public static int UpdateBounds(this Transform transform, Matrix matrix, ref Bounds bounds, bool useVertices = true, bool includeSelf = true)
    {
        var count = 0;
        transform.UpdateBounds(matrix, ref bounds, ref count, useVertices, includeSelf);
        return count;
    }

    public static void UpdateBounds(this Transform transform, Matrix matrix, ref Bounds bounds, ref int count, bool useVertices = true, bool includeSelf = true)
    {
        if (includeSelf) AddOwn(transform.Owner, matrix, ref bounds, ref count, useVertices);
        for (var i = 0; i < transform.ChildCount; i++)
            if (transform.Children[i].Live() is { } child) child.Transform.UpdateBounds(matrix, ref bounds, ref count, useVertices);
    }

    private static void AddOwn(SceneObject o, in Matrix matrix, ref Bounds bounds, ref int count, bool useVertices)
    {
        switch (o.Get<Renderer>())
        {
            case MeshRenderer:
                if (o.Get<MeshFilter>() is { } filter) MeshUtils.UpdateBounds(filter, matrix, ref bounds, ref count, useVertices);
                break;
            case SkinnedMeshRenderer skin: MeshUtils.UpdateBounds(skin, matrix, ref bounds, ref count, useVertices); break;
            case PictureRenderer sprite: MeshUtils.UpdateBounds(sprite, matrix, ref bounds, ref count, useVertices); break;
            case TextRenderer or GlyphRenderer: MeshUtils.UpdateBoundsOfText(o.Get<Renderer>()!, matrix, ref bounds, ref count); break;
            default:
                if (o.Get<UIRect>() is { } rect) MeshUtils.UpdateBounds(rect, matrix, ref bounds, ref count);
                break;
        }
    }
}
