namespace Pexil.Game;

/// <summary>Leaves stars along its object's way, like those of a touch. They go out by themselves, even after the object is gone.</summary>
public sealed class StarTrail : Component
{
    private ParticleSystem stars = null!;
    private Vector3 lastStar;

    /// <summary>Units from one to the next.</summary>
    public float Spacing = 60;

    protected override void Wake()
    {
        stars = Transform.Parent!.Owner.Need<TouchSparkle>().Particles;
        lastStar = Transform.Position;
    }

    protected override void Late()
    {
        // A new finger begins anew, however near in time it follows the last one.
        if (Touches.HasBegun) lastStar = Transform.Position;
        var offset = Transform.Position - lastStar;
        for (var left = offset.Length(); left >= Spacing; left -= Spacing)
        {
            lastStar += Maths.Normalize(offset) * Spacing;
            stars.EmitAt(lastStar, 1);
        }
    }
}
