namespace Pexil.Engine;

/// <summary>A shape that fingers can hit while it runs. <see cref="Meet"/> answers also while it is switched off.</summary>
public abstract class Collider : Component
{
    /// <summary>A finger so far beside it still means it, where it touches nothing else that answers and passes nothing nearer; in units of the world.</summary>
    [Stored] public float Room { get; set; }

    /// <summary>The box along the world's axes; inactive ones have it too.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Where a ray meets this collider or passes it within its room, if it does within a length. One that starts inside meets it at once.</summary>
    public Hit? Meet(Ray ray, float length = float.PositiveInfinity) =>
        !IsDestroyed && Distance(ray, out var beside) is { } distance && distance <= length ? new(this, distance, ray.At(distance), beside) : null;

    protected abstract float? Distance(in Ray ray, out float beside);

    /// <summary>How far a ray goes until it is inside a box around the origin; null if it misses the box.</summary>
    private protected static float? Enter(Vector3 from, Vector3 direction, Vector3 half)
    {
        float enter = 0, leave = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(direction[axis]) < 1e-6f)
            {
                if (MathF.Abs(from[axis]) > half[axis] + Hits.Tolerance) return null;
                continue;
            }

            float a = (-half[axis] - from[axis]) / direction[axis], b = (half[axis] - from[axis]) / direction[axis];
            enter = Math.Max(enter, Math.Min(a, b));
            leave = Math.Min(leave, Math.Max(a, b));
        }

        return enter <= leave + Hits.Tolerance ? enter : null;
    }

    protected internal override void Enabled() => Hits.Add(this);

    protected internal override void Disabled() => Hits.Remove(this);
}
