using System.Runtime.CompilerServices;

namespace Pexil.Foundation;

/// <summary>Arithmetic on all channels, alpha included. Floats are not clamped; bytes wrap around, they don't saturate.</summary>
public static class ColorExtensions
{
    public static Color Add(this Color c1, Color c2) => (c1.Channels() + c2.Channels()).ToColor();
    public static Color Subtract(this Color c1, Color c0) => (c1.Channels() - c0.Channels()).ToColor();
    public static Color Multiply(this Color c, Color factor) => c * factor;
    public static Color Multiply(this Color c, float factor) => (c.Channels() * factor).ToColor();

    public static Color32 Add(this Color32 c1, Color32 c2) => Wrapped(c1.R + c2.R, c1.G + c2.G, c1.B + c2.B, c1.A + c2.A);
    public static Color32 Subtract(this Color32 c1, Color32 c0) => Wrapped(c1.R - c0.R, c1.G - c0.G, c1.B - c0.B, c1.A - c0.A);

    public static Color32 Multiply(this Color32 c, Color32 factor) =>
        Wrapped(c.R * factor.R / 255, c.G * factor.G / 255, c.B * factor.B / 255, c.A * factor.A / 255);

    public static Color32 Multiply(this Color32 c, float factor) =>
        Wrapped((int)(c.R * factor), (int)(c.G * factor), (int)(c.B * factor), (int)(c.A * factor));

    /// <summary>A denominator of zero gives zero.</summary>
    public static Color32 Multiply(this Color32 c, int numerator, int denominator)
    {
        var rg = new Int2D(c.R, c.G) * numerator / denominator;
        var ba = new Int2D(c.B, c.A) * numerator / denominator;
        return Wrapped(rg.X, rg.Y, ba.X, ba.Y);
    }

    public static Color Grayscale(this Color c, GrayscaleMode mode = GrayscaleMode.Average)
    {
        var g = ColorHelper.Grayscale(c.R, c.G, c.B, mode);
        return new(g, g, g, c.A);
    }

    public static Color32 Grayscale(this Color32 c, GrayscaleMode mode = GrayscaleMode.Average)
    {
        var g = (int)(ColorHelper.Grayscale(c.R / 255f, c.G / 255f, c.B / 255f, mode) * 255);
        return Wrapped(g, g, g, c.A);
    }

    /// <summary>A channel that is not a number equals none, not even itself.</summary>
    public static bool SameAs(this Color c0, in Color c1) => c0.R == c1.R && c0.G == c1.G && c0.B == c1.B && c0.A == c1.A;
    public static bool SameAs(this Color32 c0, in Color32 c1) => c0 == c1;

    public static Color SetR(this Color c, float value) => c with { R = value };
    public static Color SetG(this Color c, float value) => c with { G = value };
    public static Color SetB(this Color c, float value) => c with { B = value };
    public static Color SetA(this Color c, float value) => c with { A = value };

    public static Color32 SetR(this Color32 c, byte value) => c with { R = value };
    public static Color32 SetG(this Color32 c, byte value) => c with { G = value };
    public static Color32 SetB(this Color32 c, byte value) => c with { B = value };
    public static Color32 SetA(this Color32 c, byte value) => c with { A = value };

    public static Vector4 Channels(this Color c) => Unsafe.BitCast<Color, Vector4>(c);
    public static Color ToColor(this Vector4 channels) => Unsafe.BitCast<Vector4, Color>(channels);

    private static Color32 Wrapped(int r, int g, int b, int a) => new((byte)r, (byte)g, (byte)b, (byte)a);
}
