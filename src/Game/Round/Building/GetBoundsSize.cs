namespace Pexil.Game;

/// <summary>Measures an object as the box around all that it shows. The object's own place always belongs to it.</summary>
public static class GetBoundsSize
{
    /// <summary>Active renderers only.</summary>
    public static Bounds GetBounds(SceneObject o, string nameForSearch = "")
    {
        var bounds = new Bounds(o.Transform.Position, default);
        foreach (var renderer in o.GetAllBelow<Renderer>(inactive: false))
            if (renderer.Owner.Name.Contains(nameForSearch) && renderer.Bounds is var b && b.Size != Vector3.Zero) bounds = Add(bounds, b);
        return bounds;
    }

    /// <summary>Inactive ones too, but not specks.</summary>
    public static Bounds GetBoundsAll(SceneObject o)
    {
        var bounds = new Bounds(o.Transform.Position, default);
        foreach (var renderer in o.GetAllBelow<Renderer>())
            if (renderer.Bounds is var b && b.Size.X * b.Size.Y > 1) bounds = Add(bounds, b);
        return bounds;
    }

    public static Bounds Add(Bounds b1, Bounds b2) => b1.With(b2);
}
