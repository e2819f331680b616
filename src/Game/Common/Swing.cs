namespace Pexil.Game;

/// <summary>Hangs from its parent's place: it lags behind when that moves sideways, swings, and comes to rest.</summary>
public sealed class Swing : Component
{
    private const float RestAngle = 0.02f;

    /// <summary>In degrees, for a start or a stop of a thousand units a second.</summary>
    public float Strength = 1.4f;

    /// <summary>Swings a second.</summary>
    public float Frequency = 1.2f;

    /// <summary>0 swings for ever.</summary>
    public float Damping = 0.2f;

    private float lastX, speed, angle, angularSpeed;

    protected override void Enabled() => (lastX, speed) = (Transform.Position.X, 0);

    protected override void Late()
    {
        var x = Transform.Position.X;
        var step = Math.Max(Clock.Delta, 1e-3f);
        var newSpeed = (x - lastX) / step;
        // At rest nothing is turned, and nothing needs to be drawn anew.
        if (newSpeed == speed && angle == 0) return;
        var pull = MathF.Tau * Frequency;
        angularSpeed -= (newSpeed - speed) / 1000 * Strength * pull;
        angularSpeed -= (angle * pull + angularSpeed * 2 * Damping) * pull * Math.Min(step, 1 / 30f);
        angle += angularSpeed * Math.Min(step, 1 / 30f);
        (lastX, speed) = (x, newSpeed);
        if (newSpeed == 0 && Math.Abs(angle) < RestAngle && Math.Abs(angularSpeed) < RestAngle * pull) (angle, angularSpeed) = (0, 0);
        Transform.LocalDegrees = new(0, 0, angle);
    }
}
