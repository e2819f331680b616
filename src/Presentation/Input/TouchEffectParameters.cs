namespace Pexil.Presentation;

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
