namespace Pexil.OlderScenes;

public static class InjectExtensions
{
    /// <summary>Gives an object its services, and returns it.</summary>
    public static T ToInjected<T>(this T o, Context container) where T : class
    {
        container.Fill(o);
        return o;
    }
}

public static class RandomBool
{
    public static bool Get() => Chance.Whole(0, 1) == 1;
}

/// <summary>Other names for the framework's <see cref="TransformExtension.SetWorldX"/> and its neighbours.</summary>
public static class TransformSetPositionExtensions
{
    public static void SetXPosition(this Transform t, float x) => t.SetWorldX(x);
    public static void SetYPosition(this Transform t, float y) => t.SetWorldY(y);
    public static void SetZPosition(this Transform t, float z) => t.SetWorldZ(z);
}
