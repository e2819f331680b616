namespace Pexil.Presentation;

/// <summary>A value on its way from a start to an end; 0 is the beginning, 1 the end.</summary>
public delegate float EasingFunction(float start, float end, float value);

public enum EaseType
{
    easeInQuad, easeOutQuad, easeInOutQuad,
    easeInCubic, easeOutCubic, easeInOutCubic,
    easeInQuart, easeOutQuart, easeInOutQuart,
    easeInQuint, easeOutQuint, easeInOutQuint,
    easeInSine, easeOutSine, easeInOutSine,
    easeInExpo, easeOutExpo, easeInOutExpo,
    easeInCirc, easeOutCirc, easeInOutCirc,
    linear, spring,
    easeInBounce, easeOutBounce, easeInOutBounce,
    easeInBack, easeOutBack, easeInOutBack,
    easeInElastic, easeOutElastic, easeInOutElastic,
    punch,
}

/// <summary>The curves of movements. Each family has one shape, which runs in, mirrored out, or in and then out.</summary>
public static class Easing
{
    private const float Overshoot = 1.70158f, Period = 0.3f;

    public static readonly EasingFunction linear = Make(t => Math.Clamp(t, 0, 1));
    public static readonly EasingFunction spring = Make(Spring);
    public static readonly EasingFunction easeInQuad = In(Quad), easeOutQuad = Out(Quad), easeInOutQuad = InOut(Quad);
    public static readonly EasingFunction easeInCubic = In(Cubic), easeOutCubic = Out(Cubic), easeInOutCubic = InOut(Cubic);
    public static readonly EasingFunction easeInQuart = In(Quart), easeOutQuart = Out(Quart), easeInOutQuart = InOut(Quart);
    public static readonly EasingFunction easeInQuint = In(Quint), easeOutQuint = Out(Quint), easeInOutQuint = InOut(Quint);
    public static readonly EasingFunction easeInSine = In(Sine), easeOutSine = Out(Sine), easeInOutSine = InOut(Sine);
    public static readonly EasingFunction easeInExpo = In(Expo), easeOutExpo = Out(Expo), easeInOutExpo = InOut(Expo);
    public static readonly EasingFunction easeInCirc = In(Circ), easeOutCirc = Out(Circ), easeInOutCirc = InOut(Circ);
    public static readonly EasingFunction easeInBounce = In(Bounce), easeOutBounce = Out(Bounce), easeInOutBounce = InOut(Bounce);
    public static readonly EasingFunction easeInBack = In(Back(Overshoot)), easeOutBack = Out(Back(Overshoot)), easeInOutBack = InOut(Back(Overshoot * 1.525f));
    public static readonly EasingFunction easeInElastic = In(Elastic), easeOutElastic = Out(Elastic), easeInOutElastic = InOut(Elastic);

    private static readonly EasingFunction[] ByType =
    [
        easeInQuad, easeOutQuad, easeInOutQuad, easeInCubic, easeOutCubic, easeInOutCubic,
        easeInQuart, easeOutQuart, easeInOutQuart, easeInQuint, easeOutQuint, easeInOutQuint,
        easeInSine, easeOutSine, easeInOutSine, easeInExpo, easeOutExpo, easeInOutExpo,
        easeInCirc, easeOutCirc, easeInOutCirc, linear, spring, easeInBounce, easeOutBounce, easeInOutBounce,
        easeInBack, easeOutBack, easeInOutBack, easeInElastic, easeOutElastic, easeInOutElastic,
    ];

    /// <summary>Linear for what has no curve.</summary>
    public static EasingFunction GetEasingFunction(EaseType type) => (uint)type < ByType.Length ? ByType[(int)type] : linear;

    /// <summary>Between two angles in degrees, the short way round.</summary>
    public static float clerp(float start, float end, float value) => (end - start) switch
    {
        < -180 => start + (360 - start + end) * value,
        > 180 => start - (360 - end + start) * value,
        var distance => start + distance * value,
    };

    /// <summary>Swings about 0 and comes to rest there.</summary>
    public static float punch(float amplitude, float value) =>
        value is 0 or 1 ? 0 : amplitude * MathF.Pow(2, -10 * value) * MathF.Sin(value * MathF.Tau / Period);

    // Curves of any shape. A shape leads from 0 to 1 and begins gently.

    public static EasingFunction In(Func<float, float> shape) => Make(shape);

    public static EasingFunction Out(Func<float, float> shape) => Make(t => 1 - shape(1 - t));

    public static EasingFunction InOut(Func<float, float> shape) => Make(t => t < 0.5f ? shape(t * 2) / 2 : 1 - shape(2 - t * 2) / 2);

    /// <summary>A shape that first goes back, the further the larger the number.</summary>
    public static Func<float, float> Back(float overshoot) => t => t * t * ((overshoot + 1) * t - overshoot);

    private static EasingFunction Make(Func<float, float> shape) => (start, end, value) => start + (end - start) * shape(value);

    private static float Quad(float t) => t * t;
    private static float Cubic(float t) => t * t * t;
    private static float Quart(float t) => Quad(Quad(t));
    private static float Quint(float t) => Quart(t) * t;
    private static float Sine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);
    private static float Expo(float t) => MathF.Pow(2, 10 * (t - 1));
    private static float Circ(float t) => 1 - MathF.Sqrt(1 - t * t);
    private static float Bounce(float t) => 1 - Ease.OutBounce.At(1 - t);
    private static float Elastic(float t) => t is 0 or 1 ? t : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1 - Period / 4) * MathF.Tau / Period);

    private static float Spring(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return (MathF.Sin(t * MathF.PI * (0.2f + 2.5f * t * t * t)) * MathF.Pow(1 - t, 2.2f) + t) * (1 + 1.2f * (1 - t));
    }
}
