namespace Pexil.Foundation;

public enum GrayscaleMode { Lightness, Luminosity, Average, Perceived, W3C }

public static class ColorHelper
{
    public static float Grayscale(float r, float g, float b, GrayscaleMode mode = GrayscaleMode.Average) => mode switch
    {
        GrayscaleMode.Lightness => (Math.Max(Math.Max(r, g), b) + Math.Min(Math.Min(r, g), b)) * 0.5f,
        GrayscaleMode.Luminosity => r * 0.21f + g * 0.72f + b * 0.07f,
        GrayscaleMode.Perceived => MathF.Sqrt(r * 0.241f * r + g * 0.691f * g + b * 0.068f * b),
        GrayscaleMode.W3C => r * 0.299f + g * 0.587f + b * 0.114f,
        _ => (r + g + b) / 3,
    };

    public static Color Sum(Color[] colors) => colors.Aggregate(Color.Clear, (sum, c) => sum.Add(c));
    public static Color32 Sum(Color32[] colors) => colors.Aggregate(default(Color32), (sum, c) => sum.Add(c));

    public static Color Average(Color[] colors) => (Sum(colors).Channels() / colors.Length).ToColor();

    public static Color32 Average(Color32[] colors)
    {
        return new(Mean(c => c.R), Mean(c => c.G), Mean(c => c.B), Mean(c => c.A));

        byte Mean(Func<Color32, long> channel) => (byte)(int)(colors.Sum(channel) / (double)colors.Length);
    }

    /// <summary>The smallest of each channel, so the result may mix several colours.</summary>
    public static Color Min(Color[] colors) =>
        colors.Aggregate(colors[0], (least, c) => new(Math.Min(least.R, c.R), Math.Min(least.G, c.G), Math.Min(least.B, c.B), Math.Min(least.A, c.A)));

    public static Color32 Min(Color32[] colors) =>
        colors.Aggregate(colors[0], (least, c) => new(Math.Min(least.R, c.R), Math.Min(least.G, c.G), Math.Min(least.B, c.B), Math.Min(least.A, c.A)));

    /// <summary>The largest of each channel, so the result may mix several colours.</summary>
    public static Color Max(Color[] colors) =>
        colors.Aggregate(colors[0], (most, c) => new(Math.Max(most.R, c.R), Math.Max(most.G, c.G), Math.Max(most.B, c.B), Math.Max(most.A, c.A)));

    public static Color32 Max(Color32[] colors) =>
        colors.Aggregate(colors[0], (most, c) => new(Math.Max(most.R, c.R), Math.Max(most.G, c.G), Math.Max(most.B, c.B), Math.Max(most.A, c.A)));

    /// <summary>One number, red in its lowest byte.</summary>
    public static uint ToRgba(Color32 c) => (uint)(c.R | c.G << 8 | c.B << 16 | c.A << 24);

    public static Color32 FromRgba(uint value) => new((byte)value, (byte)(value >> 8), (byte)(value >> 16), (byte)(value >> 24));
}
