namespace Pexil.Presentation;

/// <summary>Cuts rectangles whose y grows downwards. A length counts from the left or top, or with "end" from the other side.</summary>
public static class SplitRect
{
    public static void W(Rect src, out Rect r0, out Rect r1, float w, bool wEnd = false)
    {
        if (wEnd) w = src.Width - w;
        (r0, r1) = (src with { Width = w }, src with { X = src.X + w, Width = src.Width - w });
    }

    public static void H(Rect src, out Rect r0, out Rect r1, float h, bool hEnd = false)
    {
        if (hEnd) h = src.Height - h;
        (r0, r1) = (src with { Height = h }, src with { Y = src.Y + h, Height = src.Height - h });
    }

    /// <summary>The four parts: first digit right, second digit below.</summary>
    public static void WH(Rect src, out Rect r00, out Rect r10, out Rect r01, out Rect r11, float w, float h, bool wEnd = false, bool hEnd = false)
    {
        H(src, out var top, out var bottom, h, hEnd);
        W(top, out r00, out r10, w, wEnd);
        W(bottom, out r01, out r11, w, wEnd);
    }

    // Cut a part off, and leave the rest in the source.

    public static Rect W0(ref Rect src, float w, bool wEnd = false)
    {
        W(src, out var part, out src, w, wEnd);
        return part;
    }

    public static Rect W1(ref Rect src, float w, bool wEnd = false)
    {
        W(src, out src, out var part, w, !wEnd);
        return part;
    }

    public static Rect H0(ref Rect src, float h, bool hEnd = false)
    {
        H(src, out var part, out src, h, hEnd);
        return part;
    }

    public static Rect H1(ref Rect src, float h, bool hEnd = false)
    {
        H(src, out src, out var part, h, !hEnd);
        return part;
    }

    public static Rect Grow(Rect src, float v) => Grow(src, v, v);
    public static Rect Grow(Rect src, float x, float y) => Grow(src, x, y, x, y);
    public static Rect Grow(Rect src, float x0, float y0, float x1, float y1) => new(src.X - x0, src.Y - y0, src.Width + x0 + x1, src.Height + y0 + y1);

    public static Rect Shrink(Rect src, float v) => Grow(src, -v);
    public static Rect Shrink(Rect src, float x, float y) => Grow(src, -x, -y);
    public static Rect Shrink(Rect src, float x0, float y0, float x1, float y1) => Grow(src, -x0, -y0, -x1, -y1);
}
