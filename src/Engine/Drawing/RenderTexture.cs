using SkiaSharp;

namespace Pexil.Engine;

/// <summary>A texture that cameras and immediate drawing draw into.</summary>
public sealed class RenderTexture : Texture
{
    private SKSurface? surface;
    private SKImage? image;

    public RenderTexture(int width, int height)
    {
        if (width < 1 || height < 1) throw new ArgumentOutOfRangeException(nameof(width), $"a texture cannot be {width} × {height} pixels");
        (Width, Height) = (width, height);
    }

    public override int Width { get; }
    public override int Height { get; }

    /// <summary>Where to draw; whoever draws sees to it that the next reader gets the new picture.</summary>
    internal SKCanvas Open()
    {
        image?.Dispose();
        image = null;
        surface ??= SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        return surface.Canvas;
    }

    internal override SKImage? Image(float scale) => image ??= surface?.Snapshot();

    /// <summary>Frees the pixels; they come back empty when it is drawn to again.</summary>
    public void Release()
    {
        image?.Dispose();
        surface?.Dispose();
        image = null;
        surface = null;
    }

    protected internal override void MarkDestroyed()
    {
        base.MarkDestroyed();
        Release();
    }
}
