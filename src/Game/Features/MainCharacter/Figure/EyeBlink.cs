namespace Pexil.Game;

/// <summary>Shuts the eyes for a moment every few seconds, sometimes twice.</summary>
public sealed class EyeBlink : Component
{
    public float Seconds = 0.16f;

    private double next;
    private float left;

    protected override void Enabled() => next = Clock.Time + Chance.Between(0.8f, 4);

    protected override void Late()
    {
        if (Clock.Time >= next)
        {
            left = Seconds;
            next = Clock.Time + (Chance.Unit() < 0.2f ? 2 * Seconds : Chance.Between(2, 5.5f));
        }

        if (left <= 0) return;
        left = Math.Max(0, left - Clock.Delta);
        var open = Math.Abs(2 * left / Seconds - 1);
        Transform.LocalScale = Transform.LocalScale with { Y = Math.Max(open, 0.08f) };
    }
}
