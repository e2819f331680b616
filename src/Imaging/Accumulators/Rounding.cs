namespace Pexil.Imaging;

internal static class Rounding
{
    /// <summary>Half a step away from zero, so that cutting off the rest rounds to the nearest.</summary>
    public static T PreRound<T>(T value) where T : IBinaryFloatingPointIeee754<T> =>
        value >= T.Zero ? value + T.CreateTruncating(0.5) : value - T.CreateTruncating(0.5);

    public static T PreRound<T>(T value, T min, T max) where T : IBinaryFloatingPointIeee754<T> =>
        value < min ? min : value > max ? max : PreRound(value);
}
