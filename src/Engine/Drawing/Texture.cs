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
}

/// <summary>An image, and how much of it, from its upper left corner, shows the texture.</summary>
internal readonly record struct Pixels(SKImage Image, float Width, float Height)
{
    public Pixels(SKImage image) : this(image, image.Width, image.Height) { }
}
