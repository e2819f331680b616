using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Pexil.Imaging;

/// <summary>
/// Dithers colours of bytes on four rows at once. Each row runs some columns behind the one above it, which by then has handed down
/// all that a pixel gets from there.
/// </summary>
internal static class ByteDithering
{
    private const int Rows = 4, Behind = 4, Border = Rows * Behind;

    private static readonly Vector512<int> Columns = Vector512.Create([.. Enumerable.Range(0, 16).Select(i => -Behind * (i / 4))]);

    public static void Process(Pixmap<Color32> pixmap, ChannelLevels levels)
    {
        // Four rows and the one below, with a border in which rows may start early and end late.
        var (width, height) = (pixmap.Width, pixmap.Height);
        var stride = width + 2 * Border;
        var rows = new uint[(Rows + 1) * stride];
        if (height > 0) Row(0).CopyTo(Slot(0));
        for (var top = 0; top < height; top += Rows)
        {
            for (var i = 1; i <= Rows && top + i < height; i++) Row(top + i).CopyTo(Slot(i));
            Spread(rows, width, stride, levels);
            for (var i = 0; i < Rows && top + i < height; i++) Slot(i).CopyTo(Row(top + i));
            Slot(Rows).CopyTo(Slot(0));
        }

        Span<uint> Row(int y) => MemoryMarshal.Cast<Color32, uint>(pixmap.Elements(y * width, width));
        Span<uint> Slot(int i) => rows.AsSpan(i * stride + Border, width);
    }

    private static void Spread(uint[] rows, int width, int stride, ChannelLevels levels)
    {
        Vector512<int> error = default, belowLeft = default, below = default;
        for (var x = -1; x <= width + Behind * (Rows - 1); x++)
        {
            var first = Border + x;
            var value = Push(Load(rows, first, stride), error * 7);
            var nearest = levels.Nearest(value);
            Store(nearest, rows, first, stride);

            // Beyond the image there is no error to hand on.
            var column = (Columns + Vector512.Create(x)).AsUInt32();
            error = (value - nearest) & Vector512.LessThan(column, Vector512.Create((uint)width)).AsInt32();
            Store(Push(belowLeft, error * 3), rows, first + stride - 1, stride);
            belowLeft = Push(below, error * 5);
            below = Push(Load(rows, first + stride + 1, stride), error);
        }
    }

    /// <summary>Adds so many sixteenths, rounded and clamped at once.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector512<int> Push(Vector512<int> value, Vector512<int> sixteenths) =>
        Vector512.Min(Vector512.Max(value * 16 + sixteenths + Vector512.Create(8) >> 4, Vector512<int>.Zero), Vector512.Create(255));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector512<int> Load(uint[] rows, int first, int stride)
    {
        var step = stride - Behind;
        return ByteLanes.Widen(Vector128.Create(rows[first], rows[first + step], rows[first + 2 * step], rows[first + 3 * step]).AsByte());
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Store(Vector512<int> values, uint[] rows, int first, int stride)
    {
        var step = stride - Behind;
        var pixels = ByteLanes.Narrow(values).AsUInt32();
        (rows[first], rows[first + step], rows[first + 2 * step], rows[first + 3 * step]) = (pixels[0], pixels[1], pixels[2], pixels[3]);
    }
}

/// <summary>The levels of a 16-bit texture for four pixels at once: to the nearest level and back to the nearest byte, in whole numbers.</summary>
internal sealed class ChannelLevels
{
    public static readonly ChannelLevels Rgb565 = new(Five, Six, Five, Opaque);
    public static readonly ChannelLevels Rgba4444 = new(Four, Four, Four, Four);

    // byte × 15 ÷ 255 is (byte × 120 + 1080) >> 11, and so on: right for every byte.
    private static (int, int, int, int) Four => (120, 1080, 1088, 0);
    private static (int, int, int, int) Five => (249, 1014, 527, 23);
    private static (int, int, int, int) Six => (506, 1010, 259, 33);
    private static (int, int, int, int) Opaque => (0, 0, 0, 255 << 6);

    private readonly Vector512<int> toLevel, levelHalf, toByte, byteHalf;

    private ChannelLevels(params (int ToLevel, int LevelHalf, int ToByte, int ByteHalf)[] channels)
    {
        toLevel = ForAll(c => c.ToLevel);
        levelHalf = ForAll(c => c.LevelHalf);
        toByte = ForAll(c => c.ToByte);
        byteHalf = ForAll(c => c.ByteHalf);

        Vector512<int> ForAll(Func<(int ToLevel, int LevelHalf, int ToByte, int ByteHalf), int> part) =>
            Vector512.Create([.. Enumerable.Range(0, 16).Select(i => part(channels[i % 4]))]);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vector512<int> Nearest(Vector512<int> values) => (values * toLevel + levelHalf >> 11) * toByte + byteHalf >> 6;
}
