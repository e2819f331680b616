using System.Collections;

namespace Pexil.Core;

/// <summary>The numbers of the touch effects.</summary>
public sealed class TouchEffectParameters
{
    public float duration = 0.3f;
    public int cycles = 1;
    public float powerDecay = 1, amplitude = 0.05f;
    public Vector3 extraScale = Vector3.One;
    public float speed = 1;
    public Vector3 selectedScale = new(1.01f, 1.01f, 1), initialScale;

    /// <summary>Squeezes a scale at a part of the effect; false once it is over.</summary>
    public bool WobbleReaction(float t, ref Vector3 scale)
    {
        if (t >= 1) return false;
        var a = amplitude * (1 - MathF.Pow(t, powerDecay)) * MathF.Sin(((cycles + 0.5f) * t + 0.5f) * MathF.PI);
        scale *= new Vector3(1 + a, 1 - a, 1);
        return true;
    }

    public bool SwirlReaction(float t, ref Vector3 eulerAngles)
    {
        if (t >= 1) return false;
        eulerAngles.Z += speed * (1 - MathF.Pow(t, powerDecay)) * Clock.SmoothDelta;
        return true;
    }
}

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
        for (var time = 0f; time < TouchBounce.duration;)
        {
            yield return Wait.EndOfFrame();
            time += Clock.Delta;
            var part = Math.Min(time / TouchBounce.duration, 1);
            Transform.LocalScale = new(Squash.At(part) * initialScale.X, Squash.At(1 - part) * initialScale.Y, initialScale.Z);
        }

        Transform.LocalScale = initialScale;
    }
}
