namespace Pexil.Imaging.Tests;

/// <summary>An accumulator that the library doesn't know takes the general path; what it knows must give the very same pixels.</summary>
public class FastPathTests
{
    private static readonly (int Width, int Height)[] Sizes = [(1, 1), (1, 40), (40, 1), (15, 17), (16, 16), (67, 33), (130, 64)];

    [Fact]
    public void All_types_give_equal_pixels()
    {
        Check(new BoolAccumulator(), r => r.Next(2) == 0);
        Check(new ByteAccumulator(), r => (byte)r.Next(256));
        Check(new SByteAccumulator(), r => (sbyte)r.Next(256));
        Check(new ShortAccumulator(), r => (short)r.Next(1 << 16));
        Check(new UShortAccumulator(), r => (ushort)r.Next(1 << 16));
        Check(new IntAccumulator(), r => r.Next(int.MinValue, int.MaxValue));
        Check(new UIntAccumulator(), r => (uint)r.NextInt64(1L << 32));
        Check(new LongAccumulator(), r => r.NextInt64());
        Check(new ULongAccumulator(), r => (ulong)r.NextInt64());
        Check(new FloatAccumulator(), r => r.NextSingle() * 9 - 4);
        Check(new DoubleAccumulator(), r => r.NextDouble() * 9 - 4);
        Check(new ColorAccumulator(), r => new(r.NextSingle(), r.NextSingle(), r.NextSingle(), r.NextSingle()));
        Check(new Color32Accumulator(), r => ColorHelper.FromRgba((uint)r.NextInt64(1L << 32)));
        Check(new Vector2Accumulator(), r => new(r.NextSingle(), r.NextSingle()));
        Check(new Vector3Accumulator(), r => new(r.NextSingle(), r.NextSingle(), r.NextSingle()));
        Check(new Vector4Accumulator(), r => new(r.NextSingle(), r.NextSingle(), r.NextSingle(), r.NextSingle()));
    }

    private static void Check<T>(Accumulator<T> known, Func<Random, T> pixel)
    {
        foreach (var (width, height) in Sizes)
        {
            var noise = Pictures.Noise(width, height, pixel);
            foreach (var radius in new Vector2[] { new(0, 0), new(1.2f, 3), new(6, 0.7f), new(30, 50) })
                foreach (var passes in new[] { 1, 2, 3 })
                    Same($"blur by {radius}, {passes} times", a => noise.Blurred(a, radius, passes));
            foreach (var (newWidth, newHeight) in new[] { (1, 1), (7, 50), (33, 9), (90, 100), (width, 20) })
                Same($"resample to {newWidth} × {newHeight}", a => noise.Resampled(a, newWidth, newHeight));

            void Same(string what, Func<Accumulator<T>, Pixmap<T>> run)
            {
                Pixmap<T> general = run(new Unknown<T>(known)), fast = run(known);
                if (!general.Pixels.SequenceEqual(fast.Pixels)) Assert.Fail($"{typeof(T).Name} {width} × {height}: {what}");
            }
        }
    }

    [Fact]
    public void Threads_give_equal_pixels()
    {
        // Large enough to be divided among them, and no multiple of anything.
        var noise = Pictures.Noise(1237, 911, r => (byte)r.Next(256));
        var general = new Unknown<byte>(new ByteAccumulator());
        Assert.True(noise.Blurred(general, 3, 1).Pixels.SequenceEqual(noise.Blurred(new ByteAccumulator(), 3, 1).Pixels));
        Assert.True(noise.Resampled(general, 501, 333).Pixels.SequenceEqual(noise.Resampled(501, 333).Pixels));

        Pixmap<int> plain = noise.Convert(v => v > 250 ? 0 : 9_999_999), fast = plain.Copy();
        Plain.Distances(plain);
        fast.DistanceTransform();
        Assert.True(plain.Pixels.SequenceEqual(fast.Pixels));

        // An error is the same as without threads.
        var broken = new Pixmap<float>(noise.Size, float.NaN);
        Assert.Throws<IndexOutOfRangeException>(() => broken.DistanceTransform());
    }

    [Fact]
    public void Dithering_for_a_texture_gives_equal_pixels()
    {
        foreach (var (width, height) in Sizes)
        {
            var noise = Pictures.Noise(width, height, r => ColorHelper.FromRgba((uint)r.NextInt64(1L << 32)));
            Same(TextureFormat.RGB565, Color32Palette.Rgb565);
            Same(TextureFormat.RGBA4444, Color32Palette.Rgba4444);

            void Same(TextureFormat format, Func<Color32, Color32> palette)
            {
                Pixmap<Color32> general = noise.Copy(), fast = noise.Copy();
                general.DitherFloydSteinberg(new Unknown<Color32>(new Color32Accumulator()), palette);
                fast.DitherFloydSteinberg(format);
                Assert.Equal(general.Pixels, fast.Pixels);
            }
        }
    }
}
