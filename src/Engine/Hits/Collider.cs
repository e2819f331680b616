namespace Pexil.Engine;

/// <summary>A shape that fingers can hit. It counts while it runs; asked by itself it always answers.</summary>
public abstract class Collider : Component
{
    /// <summary>The box along the world's axes; inactive ones have it too.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Where a ray meets this collider, if it does within a length. One that starts inside meets it at once.</summary>
    public Hit? Meet(Ray ray, float length = float.PositiveInfinity) =>
        !IsDestroyed && Distance(ray) is { } distance && distance <= length ? new(this, distance, ray.At(distance)) : null;

    protected abstract float? Distance(in Ray ray);

    protected internal override void Enabled() => Hits.Add(this);

    protected internal override void Disabled() => Hits.Remove(this);
}

/// <summary>What a ray met first.</summary>
public readonly record struct Hit(Collider Collider, float Distance, Vector3 Point)
{
    public SceneObject Owner => Collider.Owner;
}
