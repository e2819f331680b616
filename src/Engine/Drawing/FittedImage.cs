using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// A copy of an image, resampled to the canvas's own pixels: turned, scaled, or moved by a part of one. Without a graphics card nothing else is as
/// much work as this, so it is done anew only when the image has visibly moved on.
/// </summary>
internal sealed unsafe class FittedImage : IDisposable
{
    private DrawnImage? copy;
    private SKImage? image;
    private SKPointI corner;

    // The matrices from the image's pixels to the canvas's: the copy's, and that of the last frame.
    private SKMatrix copyMatrix, lastMatrix;
    private int lastFrame;
    private float tolerance;

    /// <summary>Draws it by the canvas's matrix; false if that is left to Skia.</summary>
    public bool Draw(SKCanvas canvas, in Pixels pixels, SKRect to, SKPaint paint)
    {
        float scaleX = to.Width / pixels.Width, scaleY = to.Height / pixels.Height;
        var matrix = canvas.TotalMatrix.PreConcat(SKMatrix.CreateScaleTranslation(scaleX, scaleY, to.Left - pixels.X * scaleX, to.Top - pixels.Y * scaleY));
        var box = matrix.MapRect(SKRect.Create(pixels.Image.Width, pixels.Image.Height));
        // An image larger than the screen is left to Skia, which draws only the part that is seen. One that is seen from its side ends here, too.
        if (!(box.Width > 0 && box.Height > 0 && box.Width <= 1.2f * Screen.Width && box.Height <= 1.2f * Screen.Height)) return false;
        var area = SKRectI.Ceiling(box, outwards: true);

        if (lastFrame != Clock.FrameNumber)
        {
            // Nobody sees an image off by an eighth of its way since the last frame: a fast one moves by whole pixels, without a new copy.
            // One that was not drawn in that frame may stand still from now on.
            var distance = lastFrame == Clock.FrameNumber - 1 ? Math.Max(Math.Abs(matrix.TransX - lastMatrix.TransX), Math.Abs(matrix.TransY - lastMatrix.TransY)) : 0;
            tolerance = Math.Clamp(distance / 8, Sight.Unseen, 0.5f);
            (lastMatrix, lastFrame) = (matrix, Clock.FrameNumber);
        }

        float x = MathF.Round(matrix.TransX - copyMatrix.TransX), y = MathF.Round(matrix.TransY - copyMatrix.TransY);
        var shifted = copyMatrix with { TransX = copyMatrix.TransX + x, TransY = copyMatrix.TransY + y };
        if (copy is not { IsFreed: false } || image != pixels.Image || Sight.HasMoved(shifted, matrix, area, tolerance))
        {
            if (!matrix.TryInvert(out var inverse)) return false;
            copy?.Free();
            copy = new(Resample(pixels.Image, area, inverse), 1, 0) { IsCopy = true };
            DrawnImages.Add(copy);
            (image, copyMatrix, corner, x, y) = (pixels.Image, matrix, area.Location, 0, 0);
        }

        copy.LastUse = Clock.FrameNumber;
        canvas.ResetMatrix();
        canvas.DrawImage(copy.Image, corner.X + x, corner.Y + y, Brush.Sharp, paint);
        return true;
    }

    public void Dispose() => copy?.Free();

    private static SKImage Resample(SKImage image, SKRectI area, in SKMatrix inverse)
    {
        var memory = PixelMemory.Take(area.Width * area.Height);
        using SKPixmap to = new(new(area.Width, area.Height, image.ColorType, image.AlphaType), (nint)memory.Start), from = image.PeekPixels();
        Blend(memory.Start, area, (uint*)from.GetPixels(), from.Width, from.Height, inverse);
        return SKImage.FromPixels(to, memory.GiveBack);
    }

    /// <summary>
    /// Fills an area with the image, by bilinear interpolation. <paramref name="inverse"/> leads from the canvas's pixels to the image's.
    /// </summary>
    private static void Blend(uint* to, SKRectI area, uint* from, int width, int height, in SKMatrix inverse)
    {
        // Places and steps are fixed-point numbers with 16 fractional bits.
        const long one = 1 << 16;
        long right = (width - 1) * one, bottom = (height - 1) * one;
        long stepX = (long)(inverse.ScaleX * one), stepY = (long)(inverse.SkewY * one);
        for (var line = area.Top; line < area.Bottom; line++)
        {
            var start = inverse.MapPoint(area.Left + 0.5f, line + 0.5f);
            long x = (long)((start.X - 0.5f) * one), y = (long)((start.Y - 0.5f) * one);
            for (var end = to + area.Width; to < end; to++, x += stepX, y += stepY)
            {
                if ((ulong)x >= (ulong)right || (ulong)y >= (ulong)bottom) continue;
                var upper = from + (y >> 16) * width + (x >> 16);
                var pair = Mix(PixelPair(upper), PixelPair(upper + width), y >> 8);
                var second = Vector128.Shuffle(pair, Vector128.Create((ushort)4, 5, 6, 7, 4, 5, 6, 7));
                var pixel = Mix(pair, second, x >> 8);
                *to = Vector128.Narrow(pixel, pixel).AsUInt32().ToScalar();
            }
        }
    }

    /// <summary>A pixel and its right neighbour, with 16 bits for each channel, so that sums fit.</summary>
    private static Vector128<ushort> PixelPair(uint* at) => Vector128.WidenLower(Vector128.CreateScalarUnsafe(*(ulong*)at).AsByte());

    /// <summary>Interpolates between two values, by 256ths.</summary>
    private static Vector128<ushort> Mix(Vector128<ushort> from, Vector128<ushort> to, long part) => (from << 8) + (to - from) * (byte)part >> 8;
}
