namespace Pexil.Foundation;

/// <summary>A colour by hue, a fraction of the full circle, and by saturation, value and alpha from 0 to 1.</summary>
public record struct ColorHsv(float Hue, float Saturation, float Value, float Alpha = 1)
{
    public float Hue = Hue;
    public float Saturation = Saturation;
    public float Value = Value;
    public float Alpha = Alpha;

    public void Sanitize() =>
        this = new(Turn(Hue), Math.Clamp(Saturation, 0, 1), Math.Clamp(Value, 0, 1), Math.Clamp(Alpha, 0, 1));

    public static implicit operator ColorHsv(Color32 c) => (Color)c;
    public static implicit operator Color32(ColorHsv c) => (Color)c;

    public static implicit operator ColorHsv(Color c)
    {
        var max = Math.Max(Math.Max(c.R, c.G), c.B);
        var delta = max - Math.Min(Math.Min(c.R, c.G), c.B);
        if (delta == 0) return new(0, 0, max, c.A);
        var hue = c.R == max ? (c.G - c.B) / (6 * delta)
            : c.G == max ? (c.B - c.R) / (6 * delta) + 1 / 3f
            : (c.R - c.G) / (6 * delta) + 2 / 3f;
        return new(Turn(hue), delta / max, max, c.A);
    }

    public static implicit operator Color(ColorHsv c)
    {
        float s = Math.Clamp(c.Saturation, 0, 1), v = Math.Clamp(c.Value, 0, 1);
        if (s == 0) return new(v, v, v, c.Alpha);
        var h = Turn(c.Hue) * 6;
        var f = h - MathF.Floor(h);
        float p = v * (1 - s), q = v * (1 - s * f), t = v * (1 - s * (1 - f));
        return (int)h switch
        {
            1 => new(q, v, p, c.Alpha),
            2 => new(p, v, t, c.Alpha),
            3 => new(p, q, v, c.Alpha),
            4 => new(t, p, v, c.Alpha),
            5 => new(v, p, q, c.Alpha),
            _ => new(v, t, p, c.Alpha),
        };
    }

    private static float Turn(float hue) => (hue % 1 + 1) % 1;
}
