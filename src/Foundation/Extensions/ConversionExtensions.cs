namespace Pexil.Foundation;

public static class ConversionExtensions
{
    public static bool ToBool(this int value) => value != 0;

    public static int ToInt(this bool value) => value ? 1 : 0;
}
