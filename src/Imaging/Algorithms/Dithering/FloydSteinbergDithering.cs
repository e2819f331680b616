namespace Pexil.Imaging;

/// <summary>Brings each pixel to a value that is allowed, and hands what was lost on to the neighbours that come later.</summary>
public static class FloydSteinbergDithering
{
    private const float WeightRight = 7 / 16f, WeightDownLeft = 3 / 16f, WeightDown = 5 / 16f, WeightDownRight = 1 / 16f;

    public static void Process<T>(Pixmap<T> pixmap, Accumulator<T> accumulator, Func<T, T> converter) =>
        accumulator.Run(new Work<T>(pixmap, converter));

    private readonly struct Work<T>(Pixmap<T> pixmap, Func<T, T> converter) : ISumWork<T>
    {
        public void Run<TSum>(ref TSum sum) where TSum : ISum<T>
        {
            var (pixels, width, height) = (pixmap.Pixels, pixmap.Width, pixmap.Height);
            for (var y = 0; y < height; y++)
                for (var x = 0; x < width; x++)
                {
                    var i = y * width + x;
                    var old = pixels[i];
                    pixels[i] = converter(old);
                    sum.Set(old, 1);
                    sum.Add(pixels[i], -1);
                    if (x < width - 1) sum.AddTo(ref pixels[i + 1], WeightRight);
                    if (y == height - 1) continue;
                    var below = i + width;
                    if (x > 0) sum.AddTo(ref pixels[below - 1], WeightDownLeft);
                    sum.AddTo(ref pixels[below], WeightDown);
                    if (x < width - 1) sum.AddTo(ref pixels[below + 1], WeightDownRight);
                }
        }
    }
}
