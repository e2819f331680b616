using SkiaSharp;

namespace Pexil.Engine;

/// <summary>A texture that cameras and immediate drawing draw into.</summary>
public sealed class RenderTexture : Texture
{
    private static readonly List<RenderTexture> Pool = [];

    private SKSurface? surface;
    private SKImage? image;

    static RenderTexture() => Statics.Begin(() =>
    {
        Pool.Clear();
        Active = null;
    });

    public RenderTexture(int width, int height)
    {
        if (width < 1 || height < 1) throw new ArgumentOutOfRangeException(nameof(width), $"a texture cannot be {width} × {height} pixels");
        (Width, Height) = (width, height);
    }

    public override int Width { get; }
    public override int Height { get; }

    /// <summary>Where immediate drawing goes; null means the picture.</summary>
    public static RenderTexture? Active { get; set; }

    /// <summary>An empty one from the pool, to be given back with <see cref="GiveBack"/>. Pooled ones carry the hidden flags.</summary>
    public static RenderTexture Borrow(int width, int height)
    {
        var texture = Pool.Find(t => t.Width == width && t.Height == height && !t.IsDestroyed);
        if (texture is not null) Pool.Remove(texture);
        else texture = new(width, height) { Name = "Temporary", Flags = HiddenFlags };
        texture.Open().Clear();
        return texture;
    }

    public void GiveBack()
    {
        if (Active == this) Active = null;
        if (IsDestroyed || Pool.Contains(this)) return;
        Pool.Add(this);
        if (Pool.Count <= 4) return;
        Pool[0].Release();
        Pool.RemoveAt(0);
    }

    /// <summary>Where to draw; the next reader gets the new picture.</summary>
    internal SKCanvas Open()
    {
        Version++;
        image?.Dispose();
        image = null;
        surface ??= SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        return surface.Canvas;
    }

    internal override Pixels? Image(float scale, bool alone = false) => (image ??= surface?.Snapshot()) is { } snapshot ? new(snapshot) : null;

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
        if (Active == this) Active = null;
        base.MarkDestroyed();
        Release();
    }
}
