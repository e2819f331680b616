namespace Pexil.Game;

/// <summary>
/// Lets a part hang after the body that carries it: its tip has weight and follows on a spring. Now and then it moves by itself.
/// What an animation turns stays turned; this comes on top.
/// </summary>
public sealed class Sway : Component
{
    /// <summary>From the joint to the tip, in the part's own units.</summary>
    public Vector2 Tip = new(0, 100);

    /// <summary>Swings a second, if nothing held it.</summary>
    public float Frequency = 3;

    /// <summary>0 swings for ever, 1 comes back without swinging over.</summary>
    public float Damping = 0.35f;

    /// <summary>In degrees.</summary>
    public float Limit = 35;

    /// <summary>A steady waving, in degrees to each side.</summary>
    public float Wag;

    public float WagSeconds = 3;

    /// <summary>How strongly it twitches every few seconds, in degrees.</summary>
    public float Twitch;

    private const float LongestStep = 1 / 30f;

    private Vector3 tip, speed;
    private Quaternion baseRotation, appliedRotation;
    private double nextTwitch;

    protected override void Enabled()
    {
        appliedRotation = baseRotation = Transform.LocalRotation;
        tip = Transform.ToWorld(new(Tip, 0));
        speed = default;
        nextTwitch = Clock.Time + Chance.Between(1, 6);
    }

    protected override void Late()
    {
        if (Veil.Covers(Transform)) return;
        // If something else, such as an animation, has turned the part since the last frame, that is its new rest.
        if (Transform.LocalRotation != appliedRotation) baseRotation = Transform.LocalRotation;
        Transform.LocalRotation = baseRotation;

        var joint = Transform.Position;
        var restingTip = Transform.ToWorld(new(Tip, 0));
        var arm = restingTip - joint;
        MoveTip(restingTip, new Vector3(-arm.Y, arm.X, 0) * Maths.Radians);

        var hanging = tip - joint;
        var angle = MathF.Atan2(arm.X * hanging.Y - arm.Y * hanging.X, arm.X * hanging.X + arm.Y * hanging.Y) / Maths.Radians;
        if (Math.Abs(angle) > Limit * 2) (tip, speed, angle) = (restingTip, default, 0);
        angle = Math.Clamp(angle, -Limit, Limit) + Wag * (float)Math.Sin(Clock.Time * Math.Tau / WagSeconds);
        Transform.LocalRotation = appliedRotation = baseRotation * Maths.Turn(new(0, 0, angle));
    }

    /// <param name="degree">How far the tip moves for each degree.</param>
    private void MoveTip(Vector3 restingTip, Vector3 degree)
    {
        var pull = MathF.Tau * Frequency;
        if (Twitch > 0 && Clock.Time >= nextTwitch)
        {
            nextTwitch = Clock.Time + (Chance.Unit() < 0.3f ? 0.25f : Chance.Between(2, 7));
            speed += degree * (Twitch * pull);
        }

        for (var left = Clock.Delta; left > 1e-5f; left -= LongestStep)
        {
            var step = Math.Min(left, LongestStep);
            speed += ((restingTip - tip) * pull - speed * (2 * Damping)) * (pull * step);
            tip += speed * step;
        }
    }
}
