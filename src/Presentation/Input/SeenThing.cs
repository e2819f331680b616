namespace Pexil.Presentation;

/// <summary>What is seen of a thing that answers a finger.</summary>
internal static class SeenThing
{
    // A picture that fills so much of a thing's width and height is its ground: a key, a card.
    private const float GroundPart = 0.8f;

    // The part of something's width and height that lies within the collider, if it belongs to the thing: an arm that holds up a button does not.
    private const float LeastWithin = 0.55f;

    /// <summary>The box around all that is drawn where a finger means the thing.</summary>
    public static Bounds BoundsOf(Collider collider, out PictureRenderer? ground)
    {
        Bounds? all = null;
        ground = null;
        Add(collider.Owner, collider.Bounds, ref all, ref ground);
        if (all is not { } seen) return collider.Bounds;
        if (ground?.Bounds.Size is { } size && (size.X < GroundPart * seen.Size.X || size.Y < GroundPart * seen.Size.Y)) ground = null;
        return seen;
    }

    /// <summary>What two boxes share; its size is negative if they share nothing.</summary>
    public static Bounds Common(in Bounds a, in Bounds b) => Bounds.FromMinMax(Vector3.Max(a.Min, b.Min), Vector3.Min(a.Max, b.Max));

    /// <summary>How round a ground's lower left corner is: 0 if it is square, 1 if that side is half a circle.</summary>
    public static float RoundnessOf(PictureRenderer ground)
    {
        if (ground.Texture is not { } picture) return 0;
        var size = ground.ShownSize;
        var half = Math.Min(size.X, size.Y) / 2;
        // The way from the corner inwards until something is drawn.
        float clear = 0, drawn = half;
        while (drawn - clear > half / 50)
        {
            var middle = (clear + drawn) / 2;
            if (picture.Sample(new Vector2(middle) / size).A > 0.5f) drawn = middle;
            else clear = middle;
        }

        var roundness = drawn / half / (1 - MathF.Sqrt(0.5f));
        return roundness > 0.9f ? 1 : roundness;
    }

    private static void Add(SceneObject o, in Bounds touched, ref Bounds? all, ref PictureRenderer? ground)
    {
        if (!o.IsOn) return;
        if (o.Get<Renderer>() is { IsEnabled: true, Color.A: > 0 } renderer && renderer.Bounds is var box && IsWithin(box, touched))
        {
            all = all?.With(box) ?? box;
            if (renderer is PictureRenderer picture && (ground is null || box.Size.X * box.Size.Y > ground.Bounds.Size.X * ground.Bounds.Size.Y)) ground = picture;
        }

        var parts = o.Transform.Children;
        for (var i = 0; i < parts.Count; i++) Add(parts[i], touched, ref all, ref ground);
    }

    private static bool IsWithin(in Bounds box, in Bounds touched)
    {
        var common = Common(box, touched).Size;
        // A curtain hides things from the side, and what is behind it does not answer: there the narrower one counts.
        return common is { X: > 0, Y: > 0 } && common.X >= LeastWithin * Math.Min(box.Size.X, touched.Size.X) && common.Y >= LeastWithin * box.Size.Y;
    }
}
