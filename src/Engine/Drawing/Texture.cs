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

    /// <summary>The pixels to draw with when one texel covers so many pixels of the screen. Nothing, if there is nothing to see.</summary>
    internal abstract Pixels? Image(float scale);

    /// <summary>The colour at texture coordinates, nearest or blended from four pixels.</summary>
    public virtual Color Sample(Vector2 uv, bool blended = true)
    {
        if (Image(1) is not { } pixels) return Color.Clear;
        var info = new SKImageInfo(1, 1, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var c = new Color32(0, 0, 0, 0);
        int x = (int)(Math.Clamp(uv.X, 0, 1) * (pixels.Width - 1)), y = (int)((1 - Math.Clamp(uv.Y, 0, 1)) * (pixels.Height - 1));
        unsafe
        {
            pixels.Image.ReadPixels(info, (nint)(&c), 4, x, y);
        }

        return c;
    }
}

/// <summary>An image, and how much of it, from its upper left corner, shows the texture.</summary>
internal readonly record struct Pixels(SKImage Image, float Width, float Height)
{
    public Pixels(SKImage image) : this(image, image.Width, image.Height) { }
}
