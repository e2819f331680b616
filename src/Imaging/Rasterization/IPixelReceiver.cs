namespace Pexil.Imaging;

/// <summary>Takes the pixels of a shape. As a struct it costs no call for each pixel.</summary>
public interface IPixelReceiver<in T>
{
    void Take(int x, int y, T value);
}

internal readonly struct Callback<T>(Action<int, int, T> callback) : IPixelReceiver<T>
{
    public void Take(int x, int y, T value) => callback(x, y, value);
}
