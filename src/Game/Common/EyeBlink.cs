namespace Pexil.Game;

/// <summary>Shuts open eyes for a moment every few seconds, sometimes twice.</summary>
public sealed class EyeBlink : Component
{
    /// <summary>Shown while they are shut.</summary>
    public SceneObject Closed = null!;

    public float Seconds = 0.18f;

    private double nextBlink;
    private float left;

    protected override void Enabled() => nextBlink = Clock.Time + Chance.Between(0.8f, 4);

    protected override void Late()
    {
        if (Clock.Time >= nextBlink)
        {
            left = Seconds;
            nextBlink = Clock.Time + (Chance.Unit() < 0.2f ? 2 * Seconds : Chance.Between(2, 5.5f));
        }

        if (left <= 0) return;
        left = Math.Max(0, left - Clock.Delta);
        var openness = Math.Abs(2 * left / Seconds - 1);
        Closed.IsOn = openness < 0.5f;
        Transform.LocalScale = Transform.LocalScale with { Y = Closed.IsOn ? 0 : openness };
    }

    // An animation that shows other eyes may switch these off in the middle of a blink.
    protected override void Disabled()
    {
        if (left <= 0) return;
        left = 0;
        Closed.IsOn = false;
        Transform.LocalScale = Transform.LocalScale with { Y = 1 };
    }
}
