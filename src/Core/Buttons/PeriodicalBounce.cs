using System.Collections;

namespace Pexil.Core;

/// <summary>Asks for attention now and then: its object is squashed and stretched.</summary>
public sealed class PeriodicalBounce : Component
{
    private static readonly Curve Squash = new(new Key(0, 1), new Key(0.33f, 1.1f), new Key(0.67f, 0.95f), new Key(1, 1));

    private double nextStart;
    private Vector3 initialScale = Vector3.One;

    public float Period = 5;
    public TouchEffectParameters TouchBounce = new();

    protected override void FirstFrame()
    {
        nextStart = Clock.Time + Pause;
        initialScale = Transform.LocalScale;
    }

    protected override void Frame()
    {
        if (Clock.Time < nextStart) return;
        StartRoutine(Bounce());
        nextStart = TouchBounce.duration + Clock.Time + Pause;
    }

    private double Pause => Period * Chance.Between(0.8f, 1.1f);

    private IEnumerator Bounce()
    {
        try
        {
            for (var time = 0f; time < TouchBounce.duration;)
            {
                yield return Wait.EndOfFrame();
                time += Clock.Delta;
                var part = Math.Min(time / TouchBounce.duration, 1);
                Transform.LocalScale = new(Squash.At(part) * initialScale.X, Squash.At(1 - part) * initialScale.Y, initialScale.Z);
            }
        }
        finally
        {
            // Also if the object is hidden meanwhile: it would come back squashed.
            Transform.LocalScale = initialScale;
        }
    }
}
