namespace Pexil.Engine;

/// <summary>This object and those below it are seen and touched only within a rectangle around the object's place.</summary>
public sealed class Crop : Component
{
    private static int runningCount;

    static Crop() => Statics.Begin(() => runningCount = 0);

    [Stored] public Vector2 Size { get; set; }

    internal Bounds Bounds => new Bounds(default, new(Size, 0)).Transformed(Transform.World);

    internal bool Holds(Vector3 place) => Bounds is var bounds && bounds.Contains(place with { Z = bounds.Center.Z });

    protected internal override void Enabled() => runningCount++;

    protected internal override void Disabled() => runningCount--;

    /// <summary>The nearest one around an object.</summary>
    internal static Crop? Around(SceneObject o)
    {
        // Nearly always there is none, and nobody need look for it.
        if (runningCount == 0) return null;
        for (var t = o.Transform; t is not null; t = t.Parent)
            if (t.Owner.Get<Crop>() is { IsRunning: true } crop) return crop;
        return null;
    }
}
