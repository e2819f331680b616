using System.Runtime.InteropServices;
using ImageMagick;
using OpenCvSharp;
using OpenCvSharp.XImgProc;
using Pexil.Imaging.Tests;
using SkiaSharp;

namespace Pexil.Imaging.Benchmarks;

internal sealed record Contest(string Name, Action General, Action Imaging, params (string Name, Action Run)[] Others);

internal static class Contests
{
    public static IEnumerable<Contest> All => Blurs().Concat(Resamplings()).Concat(Shapes()).Concat(Colours()).Concat(Rasterizers());

    private static IEnumerable<Contest> Blurs()
    {
        var grey = Grey(4096);
        // What was blurred is blurred again: the pixels make no difference to the time.
        var mat = Libraries.Cv(grey);
        Mat between = new(), result = new();
        // The deviation of a box with a radius of eight pixels.
        Vector2 down = new(0, 4.92f), both = new(4.92f);
        yield return new("blur down columns, bytes, 4096², radius 8",
            () => grey.Blur(new Unknown<byte>(new ByteAccumulator()), down, 1),
            () => grey.Blur(new ByteAccumulator(), down, 1),
            ("OpenCV", () => Cv2.Blur(mat, result, new(1, 17), borderType: BorderTypes.Replicate)));
        yield return new("blur both ways, bytes, 4096², radius 8",
            () => grey.Blur(new Unknown<byte>(new ByteAccumulator()), both, 1),
            () => grey.Blur(new ByteAccumulator(), both, 1),
            ("OpenCV", () =>
            {
                Cv2.Blur(mat, between, new(17, 1), borderType: BorderTypes.Replicate);
                Cv2.Blur(between, result, new(1, 17), borderType: BorderTypes.Replicate);
            }));

        var colours = Colour(1024);
        var bitmap = Libraries.Skia(colours);
        var cv = Libraries.Cv(colours);
        using var canvas = new SKCanvas(new SKBitmap(bitmap.Info));
        using var paint = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(10, 10, SKShaderTileMode.Clamp) };
        yield return new("blur, colours, 1024², deviation 10",
            () => colours.Blur(new Unknown<Color32>(new Color32Accumulator()), 10),
            () => colours.Blur(new Color32Accumulator(), 10),
            ("OpenCV", () => Cv2.GaussianBlur(cv, result, default, 10, 10, BorderTypes.Replicate)),
            ("Skia", () => canvas.DrawBitmap(bitmap, 0, 0, SKSamplingOptions.Default, paint)));
    }

    private static IEnumerable<Contest> Resamplings()
    {
        foreach (var (from, to) in new[] { (2048, 700), (800, 2000) })
        {
            var colours = Colour(from);
            yield return new($"resample colours, {from}² to {to}²",
                () => colours.Resampled(new Unknown<Color32>(new Color32Accumulator()), to, to),
                () => colours.Resampled(to, to),
                Others(Libraries.Magick(colours), Libraries.Skia(colours), Libraries.Vips(colours), from, to));
            var grey = Grey(from);
            yield return new($"resample bytes, {from}² to {to}²",
                () => grey.Resampled(new Unknown<byte>(new ByteAccumulator()), to, to),
                () => grey.Resampled(to, to),
                Others(Libraries.Magick(grey), Libraries.Skia(grey), Libraries.Vips(grey), from, to));
        }

        static (string, Action)[] Others(MagickImage magick, SKBitmap bitmap, NetVips.Image vips, int from, int to) =>
        [
            ("Magick", () =>
            {
                using var copy = magick.Clone();
                copy.FilterType = FilterType.Quadratic;
                copy.Resize((uint)to, (uint)to);
            }),
            ("Skia", () => bitmap.Resize(new SKImageInfo(to, to, bitmap.ColorType, bitmap.AlphaType), new SKSamplingOptions(SKCubicResampler.Mitchell)).Dispose()),
            ("Vips", () => vips.Resize(to / (double)from, NetVips.Enums.Kernel.Mitchell).WriteToMemory<byte>()),
        ];
    }

    private static IEnumerable<Contest> Shapes()
    {
        var shapes = Discs(2048);
        var far = 4 * shapes.Size.SquaredMagnitude;
        var start = shapes.Convert(s => s ? 0 : far);
        var work = start.Copy();
        var mask = Libraries.Cv(shapes.Convert(s => (byte)(s ? 0 : 255)));
        var result = new Mat();
        yield return new("squared distances, 2048²",
            () => Measure(Plain.Distances),
            () => Measure(EuclideanDistanceField.DistanceTransform),
            ("OpenCV", () => Cv2.DistanceTransform(mask, result, DistanceTypes.L2, DistanceTransformMasks.Precise)));

        var small = Discs(512);
        var filled = Libraries.Cv(small.Convert(s => (byte)(s ? 255 : 0)));
        yield return new("thinning, 512²",
            () => Plain.Skeleton(small, -1),
            () => small.Skeleton(false, -1),
            ("OpenCV", () => CvXImgProc.Thinning(filled, result)));

        void Measure(Action<Pixmap<int>> transform)
        {
            start.Pixels.CopyTo(work.Pixels, 0);
            transform(work);
        }
    }

    private static IEnumerable<Contest> Colours()
    {
        var colours = Colour(2048);
        var work = colours.Copy();
        var magick = Libraries.Magick(colours);
        yield return new("dither colours to 4 bits each, 2048²",
            () => Fresh().DitherFloydSteinberg(new Unknown<Color32>(new Color32Accumulator()), Color32Palette.Rgba4444),
            () => Fresh().DitherFloydSteinberg(TextureFormat.RGBA4444),
            ("Magick", () =>
            {
                using var copy = magick.Clone();
                copy.Posterize(16, DitherMethod.FloydSteinberg);
            }));

        var bitmap = Libraries.Skia(colours);
        var bytes = new byte[colours.Count * 4];
        foreach (var (format, type) in new[] { (TextureFormat.BGRA32, SKColorType.Bgra8888), (TextureFormat.RGB565, SKColorType.Rgb565) })
            yield return new($"bytes of {format}, 2048²",
                () => Encode(format),
                () => colours.ToBytes(bytes, format),
                ("Skia", () =>
                {
                    using var pixmap = bitmap.PeekPixels();
                    unsafe
                    {
                        fixed (byte* to = bytes) pixmap.ReadPixels(new SKImageInfo(2048, 2048, type, SKAlphaType.Premul), (nint)to, 2048 * (type == SKColorType.Rgb565 ? 2 : 4));
                    }
                }));

        Pixmap<Color32> Fresh()
        {
            colours.Pixels.CopyTo(work.Pixels, 0);
            return work;
        }

        void Encode(TextureFormat format)
        {
            for (var i = 0; i < colours.Count; i++)
            {
                var c = colours.Pixels[i];
                if (format == TextureFormat.BGRA32)
                    (bytes[i * 4], bytes[i * 4 + 1], bytes[i * 4 + 2], bytes[i * 4 + 3]) = (c.B, c.G, c.R, c.A);
                else
                {
                    var word = c.R * 31 / 255 << 11 | c.G * 63 / 255 << 5 | c.B * 31 / 255;
                    (bytes[i * 2], bytes[i * 2 + 1]) = ((byte)word, (byte)(word >> 8));
                }
            }
        }
    }

    private static IEnumerable<Contest> Rasterizers()
    {
        var shares = new Pixmap<float>(2048, 2048);
        var circle = new CircleRasterizer { Viewport = shares.Rect };
        circle.Set(new(1024, 1024), 1000);
        using var greyCanvas = new SKCanvas(new SKBitmap(new SKImageInfo(2048, 2048, SKColorType.Alpha8)));
        using var soft = new SKPaint { IsAntialias = true };
        yield return new("soft circle, radius 1000",
            () => circle.ScanAntialiased((x, y, coverage) => shares[x, y] = coverage, 1),
            () => circle.ScanAntialiasedRows((x, y, coverage) => coverage.CopyTo(shares.Pixels.AsSpan(shares.ToIndex(x, y))), 1),
            ("Skia", () => greyCanvas.DrawCircle(1024, 1024, 1000, soft)));

        var colours = new Pixmap<Color32>(2048, 2048);
        var triangle = new TriangleRasterizer { Viewport = colours.Rect };
        triangle.Set(new(10, 900), new(2000, 20), new(1500, 2030));
        using var canvas = new SKCanvas(new SKBitmap(new SKImageInfo(2048, 2048, SKColorType.Rgba8888)));
        using var paint = new SKPaint();
        using var vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, [new(10, 900), new(2000, 20), new(1500, 2030)], [SKColors.Red, SKColors.Lime, SKColors.Blue]);
        yield return new("triangle between three colours, 2000 wide",
            () => triangle.ScanBarycentric((x, y, b) => colours[x, y] = new((byte)(b.X * 255), (byte)(b.Y * 255), (byte)(b.Z * 255)), false),
            () => triangle.ScanBarycentricRows((x, y, barycentric) =>
            {
                var row = colours.Pixels.AsSpan(colours.ToIndex(x, y), barycentric.Length);
                for (var i = 0; i < row.Length; i++) row[i] = new((byte)(barycentric[i].X * 255), (byte)(barycentric[i].Y * 255), (byte)(barycentric[i].Z * 255));
            }),
            ("Skia", () => canvas.DrawVertices(vertices, SKBlendMode.Dst, paint)));
    }

    private static Pixmap<byte> Grey(int size)
    {
        var grey = new Pixmap<byte>(size, size);
        new Random(1).NextBytes(grey.Pixels);
        return grey;
    }

    private static Pixmap<Color32> Colour(int size)
    {
        var colours = new Pixmap<Color32>(size, size);
        new Random(1).NextBytes(MemoryMarshal.AsBytes(colours.Pixels.AsSpan()));
        colours.Apply(c => c with { A = 255 });
        return colours;
    }

    private static Pixmap<bool> Discs(int size)
    {
        var random = new Random(1);
        var discs = new Pixmap<bool>(size, size);
        for (var i = 0; i < 200; i++)
        {
            var circle = new CircleRasterizer { Viewport = discs.Rect };
            circle.Set(new(random.Next(size), random.Next(size)), random.Next(size / 30));
            circle.ScanAntialiased((x, y, coverage) => discs[x, y] |= coverage >= 0.5f, 0);
        }

        return discs;
    }
}
