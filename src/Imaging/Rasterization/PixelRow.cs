namespace Pexil.Imaging;

/// <summary>Takes pixels that lie side by side, from x on. The values are gone after the call.</summary>
public delegate void PixelRow<T>(int x, int y, ReadOnlySpan<T> values);

internal static class PixelRow
{
    public static PixelRow<T> ForEach<T>(this Action<int, int, T> callback) => (x, y, values) =>
    {
        foreach (var value in values) callback(x++, y, value);
    };
}
