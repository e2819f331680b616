namespace Pexil.OlderScenes;

/// <summary>Values between those that were set for a few shapes of the screen: a tablet's, and wider and wider phones'.</summary>
public static class AspectSteps
{
    public static Vector3 Between(float aspect, Vector3 pad, Vector3 p4, Vector3 p5) =>
        aspect < 1.5f ? Blend(pad, p4, (aspect - 1.3f) / 0.2f) : Blend(p4, p5, (aspect - 1.5f) / 0.27f);

    public static Vector3 Between(float aspect, Vector3 pad, Vector3 p4, Vector3 p5, Vector3 pX) => aspect switch
    {
        <= 1.6f => Blend(pad, p4, (aspect - 1.33f) / 0.27f),
        < 1.778f => Blend(p4, p5, (aspect - 1.6f) / 0.178f),
        _ => Blend(p5, pX, (aspect - 1.778f) / 0.382f),
    };

    private static Vector3 Blend(Vector3 a, Vector3 b, float part) => Vector3.Lerp(a, b, Math.Clamp(part, 0, 1));
}
