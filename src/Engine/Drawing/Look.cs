using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// A material as Skia draws it, for one renderer. What was made for the last values is kept, so that nothing is
/// allocated while they stay the same.
/// </summary>
internal sealed partial class Look : IDisposable
{
    /// <summary>The default material.</summary>
    internal static readonly Material Plain = new("Sprites/Default");

    private readonly SKPaint paint = new() { IsAntialias = true, Color = SKColors.White };
    private readonly FittedImage fitted = new();
    private Material material = Plain;
    private ShaderValues? values;
    private Color color;
    private int version = -1;

    // What the paint's shader was made for: an image, how it is used, and a hash of what else it depends on.
    private (Shading Use, SKImage? Image, int Values) shaderKey;

    private SKColorFilter? filter;
    private Color32 filterColor;
    private bool isFilterSilhouette;
    private int filterStartFrame;

    private enum Shading { None, Texture, Masked, Outline, RoundRect }

    private bool IsSilhouette => material.Shader.Kind == ShaderKind.Silhouette;

    public void Set(Material? newMaterial, ShaderValues? newValues, Color tint)
    {
        newMaterial ??= Plain;
        var newVersion = newMaterial.Version + (newValues?.Version ?? 0);
        if (newMaterial == material && newValues == values && newVersion == version && tint == color) return;
        (material, values, version, color) = (newMaterial, newValues, newVersion, tint);
        shaderKey = default;
    }

    public void Quad(in Brush brush, Rect area, Texture? texture, in Matrix world, bool isAtRest = false) =>
        Quad(brush, area, texture, Color.White, world, isAtRest);

    private void Quad(in Brush brush, Rect area, Texture? texture, Color meshColor, in Matrix world, bool isAtRest = false)
    {
        switch (material.Shader.Kind)
        {
            case ShaderKind.RoundRect:
                RoundRect(brush, new(area.Center, 0), area.Size, area, meshColor, world);
                return;
            case ShaderKind.Outline:
                Outline(brush, area, ShownTexture(texture), meshColor, world);
                return;
        }

        var scale = brush.Enter(world);
        var to = new SKRect(area.XMin, -area.YMax, area.XMax, -area.YMin);
        var shownTexture = ShownTexture(texture);
        var tint = TintColor(meshColor);
        if (tint.A <= 0) return;
        SetTint(tint, IsSilhouette);
        if (material.Shader.AlphaName is { } name && GetTexture(name).Live() is { } alpha) Masked(brush, to, scale, shownTexture.Live(), alpha);
        else if (shownTexture is null) Rectangle(brush, to);
        else if (shownTexture.Live()?.Image(scale * area.Height / shownTexture.Height) is { } pixels)
        {
            if (IsTintSteady && pixels.DrawnImage is { } drawnImage)
            {
                pixels = pixels with { Image = drawnImage.Tinted(filterColor, paint) };
                paint.ColorFilter = null;
            }

            var isDone = isAtRest && brush.IsAtRest && brush.SharpImage(pixels, to, paint)
                || Screen.Graphics is null && pixels.DrawnImage is { IsAlone: false } && fitted.Draw(brush.Canvas, pixels, to, paint);
            if (!isDone) brush.Image(pixels, to, shownTexture.Filter, paint);
        }
    }

    public void Mesh(in Brush brush, Mesh mesh, int part, in Matrix world)
    {
        if (material.Shader.Kind == ShaderKind.RoundRect)
        {
            if (mesh.Vertices is not [var a, _, var c, ..] || mesh.UV is not [var ta, _, var tc, ..]) return;
            // Texture coordinates measure from the rectangle's centre, in rectangles.
            var quad = GetVector("_QuadXYWH");
            var centre = a + (c - a) * (tc.X == ta.X ? 0.5f : -ta.X / (tc.X - ta.X));
            var bounds = mesh.Bounds;
            RoundRect(brush, centre, new(quad.Z, quad.W), new(bounds.Min.X, bounds.Min.Y, bounds.Size.X, bounds.Size.Y), mesh.FirstColor, world);
            return;
        }

        var hasColours = material.Shader.HasVertexColours;
        if (mesh.AsQuad is { } area && material.TextureScale == Vector2.One && material.TextureOffset == default)
            Quad(brush, area, null, hasColours ? mesh.FirstColor : Color.White, world);
        else if (mesh.VerticesOf(part) is { } vertices) Vertices(brush, vertices, mesh.Bounds.Size.Y, hasColours, world);
    }

    /// <summary>Triangles, with the texture laid over them by their coordinates.</summary>
    public void Vertices(in Brush brush, SKVertices vertices, float height, bool hasColours, in Matrix world)
    {
        var scale = brush.Enter(world, flipped: false);
        var shownTexture = ShownTexture(null);
        SetTint(TintColor(Color.White), IsSilhouette);
        SetTextureShader(shownTexture?.Live()?.Image(scale * height / shownTexture.Height, alone: true), shownTexture);
        brush.Canvas.DrawVertices(vertices, hasColours ? SKBlendMode.Modulate : SKBlendMode.Dst, paint);
    }

    /// <summary>The paint for lines and other shapes without a texture.</summary>
    public SKPaint Flat(Color tint)
    {
        SetTint(TintColor(tint));
        SetTextureShader(null, null);
        return paint;
    }

    /// <summary>The paint for one grain of a <see cref="ParticleSystem"/>.</summary>
    public SKPaint Grain(Color grainColor, float alpha)
    {
        SetTextureShader(null, null);
        var c = TintColor(grainColor);
        // Colours stay the same while grains fade: only the paint's alpha changes.
        SetTint(c.WithAlpha(1));
        Color32 faded = c.WithAlpha(c.A * alpha);
        paint.Color = new(255, 255, 255, faded.A);
        return paint;
    }

    private void Rectangle(in Brush brush, SKRect to)
    {
        SetTextureShader(null, null);
        brush.Canvas.DrawRect(to, paint);
    }

    private void SetTextureShader(Pixels? pixels, Texture? texture)
    {
        var image = pixels?.Image;
        if (shaderKey == (Shading.Texture, image, 0)) return;
        paint.Shader?.Dispose();
        shaderKey = (Shading.Texture, image, 0);
        if (image is null || texture is null)
        {
            paint.Shader = null;
            return;
        }

        var tile = texture.Wrap == TextureWrap.Repeat ? SKShaderTileMode.Repeat : SKShaderTileMode.Clamp;
        Vector2 scale = material.TextureScale, offset = material.TextureOffset;
        // From pixels, y downwards, to texture coordinates, y upwards, and back through scale and offset.
        var place = new SKMatrix(
            1 / (scale.X * pixels!.Value.Width), 0, -offset.X / scale.X,
            0, -1 / (scale.Y * pixels.Value.Height), (1 - offset.Y) / scale.Y,
            0, 0, 1);
        paint.Shader = image.ToShader(tile, tile, Brush.Sampling(texture.Filter), place);
    }

    /// <summary>What was set by hand goes before the renderer's own picture.</summary>
    private Texture? ShownTexture(Texture? ownTexture) => (IsSilhouette ? GetTexture("_AlphaMap") : null) ?? GetTexture("_MainTex") ?? ownTexture;

    private Color TintColor(Color extra)
    {
        var c = color * extra;
        c = c.WithAlpha(c.A * GetVector("_Alpha").X);
        if (!material.Shader.Has("_Color")) return c;
        var materialColor = GetVector("_Color");
        return c * new Color(materialColor.X, materialColor.Y, materialColor.Z, materialColor.W);
    }

    /// <summary>A colour is multiplied with the texture, or fills its outline for a silhouette.</summary>
    private void SetTint(Color tint, bool isSilhouette = false)
    {
        Color32 c = tint;
        var isPlain = !isSilhouette && c is { R: 255, G: 255, B: 255 };
        if (isPlain)
        {
            if (paint.ColorFilter is not null) paint.ColorFilter = null;
            var faded = new SKColor(255, 255, 255, c.A);
            if (paint.Color != faded) paint.Color = faded;
            return;
        }

        if (paint.Color != SKColors.White) paint.Color = SKColors.White;
        if (filter is null || filterColor != c || isFilterSilhouette != isSilhouette)
        {
            filter?.Dispose();
            filter = SKColorFilter.CreateBlendMode(new(c.R, c.G, c.B, c.A), isSilhouette ? SKBlendMode.SrcIn : SKBlendMode.Modulate);
            (filterColor, isFilterSilhouette, filterStartFrame) = (c, isSilhouette, Clock.FrameNumber);
            paint.ColorFilter = filter;
        }
        else if (paint.ColorFilter is null) paint.ColorFilter = filter;
    }

    /// <summary>
    /// The colour has been the same for a while, so that a coloured copy of the image is worth making: without a graphics card, to colour it in
    /// each frame is as much work again as to draw it.
    /// </summary>
    private bool IsTintSteady => Screen.Graphics is null && paint.ColorFilter is not null && !isFilterSilhouette && Clock.FrameNumber - filterStartFrame > 30;

    /// <summary>A shader that colours by itself.</summary>
    private void SetShader(SKShader shader)
    {
        paint.Shader?.Dispose();
        paint.Shader = shader;
        paint.ColorFilter = null;
        paint.Color = SKColors.White;
    }

    private static float[] Floats(Vector4 v) => [v.X, v.Y, v.Z, v.W];

    private Vector4 GetVector(string name) => values is not null && values.TryGet(name, out Vector4 vector) ? vector : material.GetVector(name);

    private Texture? GetTexture(string name) => values is not null && values.TryGet(name, out Texture? texture) ? texture : material.GetTexture(name);

    public void Dispose()
    {
        paint.Shader?.Dispose();
        filter?.Dispose();
        paint.Dispose();
        fitted.Dispose();
    }
}
