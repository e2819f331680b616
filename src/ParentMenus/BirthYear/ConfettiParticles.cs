namespace Pexil.ParentMenus;

/// <summary>Pieces that fall through the picture again and again.</summary>
public sealed class ConfettiParticles
{
    private ConfettiParticle[] particles = [];
    private Camera camera = null!;

    /// <summary>Its children are the pieces.</summary>
    public Transform Parent = null!;

    /// <summary>The last piece begins so many seconds after the first.</summary>
    public float Delay;

    /// <summary>In units a second, and how far a piece may differ.</summary>
    public Vector2 Speed, SpeedRange;

    /// <summary>Most degrees a second, in either direction.</summary>
    public float SpinRange;

    /// <summary>Half the width and height of what the camera shows.</summary>
    public Vector2 HalfSize => camera.HalfSize;

    public void Initialize(Camera camera)
    {
        this.camera = camera;
        particles = [.. Parent.Children.Select((piece, i) => new ConfettiParticle(this, piece.Transform, Delay * i / Parent.ChildCount))];
    }

    public void Update()
    {
        foreach (var particle in particles) particle.Update();
    }
}

public sealed class ConfettiParticle
{
    private readonly ConfettiParticles confetti;
    private readonly Transform transform;
    private readonly float radius;
    private float delay, spin;
    private Vector2 speed;

    public ConfettiParticle(ConfettiParticles confetti, Transform transform, float delay)
    {
        (this.confetti, this.transform, this.delay) = (confetti, transform, delay);
        var bounds = new Bounds();
        transform.UpdateBounds(transform.Parent!.WorldToLocal, ref bounds);
        radius = bounds.Extents.Length();
        Reset();
    }

    public void Update()
    {
        if (delay > 0)
        {
            delay -= Clock.Delta;
            return;
        }

        transform.LocalPosition += new Vector3(speed * Clock.Delta, 0);
        transform.LocalRotation *= Maths.Turn(new(0, 0, spin * Clock.Delta));
        if (MathF.Abs(transform.LocalPosition.Y) > confetti.HalfSize.Y + 2 * radius) Reset();
    }

    /// <summary>Puts the piece just outside the picture, at the edge where it comes in.</summary>
    private void Reset()
    {
        var half = confetti.HalfSize;
        var y = half.Y + radius;
        transform.LocalPosition = new(Chance.Between(-half.X, half.X), confetti.Speed.Y < 0 ? y : -y, transform.LocalPosition.Z);
        speed = confetti.Speed + new Vector2(Chance.Between(-confetti.SpeedRange.X, confetti.SpeedRange.X), Chance.Between(-confetti.SpeedRange.Y, confetti.SpeedRange.Y));
        spin = Chance.Between(-confetti.SpinRange, confetti.SpinRange);
    }
}
