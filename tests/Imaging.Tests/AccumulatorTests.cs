namespace Pexil.Imaging.Tests;

public class AccumulatorTests
{
    [Fact]
    public void Whole_numbers_are_rounded_and_clamped()
    {
        var bytes = new ByteAccumulator();
        bytes.Set(200, 0.5f);
        bytes.Add(101, 0.5f);
        byte pixel = 0;
        bytes.SetTo(ref pixel, 1);
        Assert.Equal(151, pixel);

        Assert.Equal([255, 0, 255, 1], Written<byte>(new ByteAccumulator(), 254.5f, -3, 300, 0.49999997f));
        Assert.Equal([-3, 3, -128], Written<sbyte>(new SByteAccumulator(), -2.5f, 2.5f, -200));
        Assert.Equal([int.MaxValue, int.MinValue, -2], Written<int>(new IntAccumulator(), 3e9f, -3e9f, -1.5f));
        Assert.Equal([0u, uint.MaxValue], Written<uint>(new UIntAccumulator(), -5, 5e9f));
        Assert.Equal([long.MaxValue, long.MinValue, 0], Written<long>(new LongAccumulator(), 1e20f, -1e20f, float.NaN));
        Assert.Equal([0UL, ulong.MaxValue], Written<ulong>(new ULongAccumulator(), -5, 1e20f));
        Assert.Equal(new(255, 2, 3, 0), Scaled(new Color32Accumulator(), new(200, 1, 2, 0), 1.5f));

        pixel = 250;
        bytes.Set(10, 1);
        bytes.AddTo(ref pixel, 1);
        Assert.Equal(255, pixel);
    }

    [Fact]
    public void Floats_stay_as_they_are()
    {
        Assert.Equal(new(1.2f, 0, 0, 0), Scaled(new ColorAccumulator(), new(0.6f, 0, 0, 0), 2));
        Assert.Equal(new(1, -2, 3), Scaled(new Vector3Accumulator(), new(2, -4, 6), 0.5f));
        Assert.Equal(new(1, -2), Scaled(new Vector2Accumulator(), new(2, -4), 0.5f));
    }

    [Fact]
    public void Half_of_the_weight_makes_a_mean_true()
    {
        Assert.True(Scaled(new BoolAccumulator(), true, 0.5f));
        Assert.False(Scaled(new BoolAccumulator(), true, 0.49f));

        var pixel = true;
        new BoolAccumulator().AddTo(ref pixel, 1);
        Assert.True(pixel);
    }

    private static T[] Written<T>(Accumulator<T> accumulator, params float[] sums) where T : INumber<T> =>
        [.. sums.Select(sum => Scaled(accumulator, T.One, sum))];

    private static T Scaled<T>(Accumulator<T> accumulator, T value, float weight)
    {
        accumulator.Set(value, weight);
        accumulator.SetTo(ref value, 1);
        return value;
    }
}
