namespace Pexil.Game;

/// <summary>Hangs from its parent's place: it lags behind when that moves sideways, swings, and comes to rest.</summary>
public sealed class Swing : Component
{
    private const float Rest = 0.02f;

    /// <summary>In degrees, for a start or a stop of a thousand units a second.</summary>
    public float Strength = 1.4f;

    /// <summary>Swings a second.</summary>
    public float Frequency = 1.2f;

    /// <summary>0 swings for ever.</summary>
    public float Damping = 0.2f;

    private float place, speed, angle, turning;

    protected override void Enabled() => (place, speed) = (Transform.Position.X, 0);

    protected override void Late()
    {
        var now = Transform.Position.X;
        var step = Math.Max(Clock.Delta, 1e-3f);
        var nowSpeed = (now - place) / step;
        // At rest nothing is turned, and nothing needs to be drawn anew.
        if (nowSpeed == speed && angle == 0) return;
        var pull = MathF.Tau * Frequency;
        turning -= (nowSpeed - speed) / 1000 * Strength * pull;
        turning -= (angle * pull + turning * 2 * Damping) * pull * Math.Min(step, 1 / 30f);
        angle += turning * Math.Min(step, 1 / 30f);
        (place, speed) = (now, nowSpeed);
        if (nowSpeed == 0 && Math.Abs(angle) < Rest && Math.Abs(turning) < Rest * pull) (angle, turning) = (0, 0);
        Transform.LocalDegrees = new(0, 0, angle);
    }
}
