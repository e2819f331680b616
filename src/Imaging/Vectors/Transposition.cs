using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;

namespace Pexil.Imaging;

internal static class Transposition
{
    private const int Block = 16;

    /// <summary>Turns an image on its side: its rows become columns.</summary>
    public static void Run<T>(ReadOnlySpan<T> from, Span<T> to, int width, int height)
    {
        // In blocks, so that both sides stay close in memory.
        for (var top = 0; top < height; top += Block)
            for (var left = 0; left < width; left += Block)
            {
                var (right, bottom) = (Math.Min(left + Block, width), Math.Min(top + Block, height));
                if (Unsafe.SizeOf<T>() == 1 && Sse2.IsSupported && right - left == Block && bottom - top == Block)
                    Turn(ref Byte(from, top * width + left), width, ref Byte(to, left * height + top), height);
                else
                    for (var x = left; x < right; x++)
                        for (var y = top; y < bottom; y++) to[x * height + y] = from[y * width + x];
            }
    }

    private static ref byte Byte<T>(ReadOnlySpan<T> pixels, int index) => ref Unsafe.As<T, byte>(ref Unsafe.AsRef(in pixels[index]));

    /// <summary>Shuffles the upper eight rows into the lower eight, as one does with cards: after four times rows are columns.</summary>
    private static void Turn(ref byte from, int width, ref byte to, int height)
    {
        Span<Vector128<byte>> rows = stackalloc Vector128<byte>[Block], shuffled = stackalloc Vector128<byte>[Block];
        for (var i = 0; i < Block; i++) rows[i] = Vector128.LoadUnsafe(ref from, (nuint)(i * width));
        for (var round = 0; round < 4; round++)
        {
            for (var i = 0; i < Block / 2; i++)
            {
                shuffled[2 * i] = Sse2.UnpackLow(rows[i], rows[i + Block / 2]);
                shuffled[2 * i + 1] = Sse2.UnpackHigh(rows[i], rows[i + Block / 2]);
            }

            var swapped = rows;
            rows = shuffled;
            shuffled = swapped;
        }

        for (var i = 0; i < Block; i++) rows[i].StoreUnsafe(ref to, (nuint)(i * height));
    }
}
