namespace Pexil.Presentation;

/// <summary>
/// Draws a round rect with a mesh renderer. It may hand its shadow to another one, placed behind other things, which then
/// does nothing of its own.
/// </summary>
public abstract class RoundRectFront : Component
{
    private static readonly Vector2 min_coll_size = Vector2.One;

    public Color color = Color.White;

    /// <summary>Gives the values that <see cref="roundRect"/> does not override.</summary>
    public Material? material;

    /// <summary>Whether fingers hit it.</summary>
    public bool raycastTarget = true;

    public RoundRect roundRect = new();
    public RoundRectFront? shadowObject;

    private MeshFilter mesh_filter = null!;
    private MeshRenderer _renderer = null!;
    private BoxCollider2D _collider = null!;
    private Mesh? mesh;
    private Material? mat;
    private Vector2 expand_size;
    private Rect total_rect;
    private Color builtColor;

    public bool isShadow => RoundRect.Dependent(material);

    /// <summary>The rectangle in the object's own space.</summary>
    public Rect rect => new(-Pivot.X * Size.X, -Pivot.Y * Size.Y, Size.X, Size.Y);

    /// <summary>The rectangle in the object's own space, with what the displacement may add.</summary>
    public Rect expand_rect => new(-Pivot.X * expand_size.X, -Pivot.Y * expand_size.Y, expand_size.X, expand_size.Y);

    protected abstract Vector2 Size { get; set; }
    protected abstract Vector2 Pivot { get; set; }

    /// <summary>The width of a pixel in the object's own space: no edge is sharper.</summary>
    protected float LeastBlur { get; set; }

    protected override void Wake() => CacheComponents();

    protected override void Enabled()
    {
        CacheComponents();
        UpdateGeometry();
    }

    protected override void Destroyed()
    {
        mesh?.Destroy();
        mat?.Destroy();
        if (!isShadow) shadowObject.Live()?.Owner.Destroy();
    }

    public void UpdateFrame()
    {
        if (isShadow) return;
        if (shadowObject.IsLive())
        {
            RoundRect.UpdateShadowMatrix(Transform, shadowObject.Transform);
            (shadowObject.Pivot, shadowObject.Size, shadowObject.raycastTarget) = (Pivot, Size, false);
        }

        if (roundRect.fitToChildren) FitToChildren();
        UpdateMat();
        UpdateCollider();
    }

    public void UpdateMat()
    {
        if (isShadow) return;
        CacheComponents();
        var size = Size;
        roundRect.UpdateMaterial(ref mat, material, ref size, LeastBlur, out var shadow);
        if (_renderer.SharedMaterial != mat) _renderer.SharedMaterial = mat;

        var hasShadow = shadowObject.IsLive();
        if (hasShadow) shadowObject!.Shade(mat!, size, shadow);
        UpdateRect(size, shadow, hasShadow);
    }

    public void UpdateGeometry()
    {
        CacheComponents();
        builtColor = color;
        RoundRect.PopulateMesh(ref mesh, Pivot, Size, expand_size, total_rect, isShadow ? Color.Clear : color);
        mesh_filter.Mesh = mesh;
        UpdateCollider();
    }

    /// <summary>Touches reach the rounded corners too, but nothing beyond them.</summary>
    public void UpdateCollider()
    {
        _collider.IsEnabled = raycastTarget;
        if (!raycastTarget || mat is null) return;
        var s = Vector3.Abs(Transform.WorldScale);
        // A panel that grows from nothing has no proportions yet.
        if (s.X == 0 || s.Y == 0) return;
        var radius = mat.GetFloat("_BorderRadius");
        _collider.Offset = expand_rect.Center;
        _collider.Size = Vector2.Max(expand_rect.Size - 2 * radius * new Vector2(Math.Min(s.Y / s.X, 1), Math.Min(s.X / s.Y, 1)), min_coll_size);
        _collider.EdgeRadius = radius * Math.Min(s.X, s.Y);
    }

    private void CacheComponents()
    {
        if (mesh_filter.IsLive() && _renderer.IsLive() && _collider.IsLive()) return;
        mesh_filter = Owner.GetOrAdd<MeshFilter>();
        _renderer = Owner.GetOrAdd<MeshRenderer>();
        _collider = Owner.GetOrAdd<BoxCollider2D>();
    }

    private void FitToChildren()
    {
        var (bounds, count) = (default(Bounds), 0);
        // Its own shadow is as large as the panel, which would grow for ever.
        foreach (var child in Transform.Children)
            if (child != shadowObject?.Owner) child.Transform.UpdateBounds(Transform.WorldToLocal, ref bounds, ref count);
        if (count == 0) return;
        var size = bounds.Size.To2D() + 2 * roundRect.fitMargin;
        if (size.X <= 0 || size.Y <= 0) return;
        Size = size;
        // Displaced edges make what is drawn larger, and its middle is to lie on the children's.
        UpdateMat();
        Pivot = new Vector2(0.5f) - bounds.Center.To2D() / expand_size;
    }

    private void Shade(Material main, Vector2 size, Color shadow)
    {
        CacheComponents();
        material = main;
        RoundRect.UpdateShadowMaterial(ref mat, main);
        if (_renderer.SharedMaterial != mat) _renderer.SharedMaterial = mat;
        UpdateRect(size, shadow, hasShadow: false);
        UpdateCollider();
    }

    private void UpdateRect(Vector2 size, Color shadow, bool hasShadow)
    {
        var center = (new Vector2(0.5f) - Pivot) * size;
        if (RoundRect.UpdateRect(center, size, mat!, shadow, color, ref expand_size, ref total_rect, hasShadow) || color != builtColor) UpdateGeometry();
    }
}
