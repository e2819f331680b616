using SkiaSharp;

namespace Pexil.Engine;

public enum TextureFilter { Point, Bilinear, Trilinear }

public enum TextureWrap { Repeat, Clamp }

/// <summary>Anything that a material can lay over a surface.</summary>
public abstract class Texture : EngineObject
{
    public abstract int Width { get; }
    public abstract int Height { get; }
    public TextureFilter Filter { get; set; } = TextureFilter.Bilinear;
    public TextureWrap Wrap { get; set; } = TextureWrap.Clamp;

    /// <summary>Grows when its pixels change; drawings never do.</summary>
    internal int Version { get; private protected set; }

    /// <summary>The pixels to draw with when one texel covers so many pixels of the screen; alone if nothing else may lie beside them. Null, if there is nothing to see.</summary>
    internal abstract Pixels? Image(float scale, bool alone = false);

    /// <summary>The colour at texture coordinates, nearest or blended from four pixels.</summary>
    public virtual Color Sample(Vector2 uv, bool blended = true)
    {
        if (Image(1) is not { } pixels) return Color.Clear;
        var info = new SKImageInfo(1, 1, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var c = new Color32(0, 0, 0, 0);
        int x = (int)(Math.Clamp(uv.X, 0, 1) * (pixels.Width - 1)), y = (int)((1 - Math.Clamp(uv.Y, 0, 1)) * (pixels.Height - 1));
        unsafe
        {
            pixels.Image.ReadPixels(info, (nint)(&c), 4, (int)pixels.X + x, (int)pixels.Y + y);
        }

        return c;
    }
}

/// <summary>The part of an image that shows a texture.</summary>
internal readonly record struct Pixels(SKImage Image, float X, float Y, float Width, float Height)
{
    public Pixels(SKImage image) : this(image, 0, 0, image.Width, image.Height) { }

    /// <summary>The kept image that these pixels belong to, if there is one.</summary>
    public DrawnImage? DrawnImage { get; init; }

    public SKRect Area => SKRect.Create(X, Y, Width, Height);
}
