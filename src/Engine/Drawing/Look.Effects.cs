using SkiaSharp;

namespace Pexil.Engine;

// The shaders that need more than a picture and a colour.
internal sealed partial class Look
{
    /// <summary>A texture whose alpha comes from the brightness of another one.</summary>
    private void Masked(in Brush brush, SKRect to, float scale, Texture? texture, Texture alpha)
    {
        var pixels = texture?.Image(scale * to.Height / texture.Height, alone: true);
        var key = (Shading.Masked, pixels?.Image, to.GetHashCode());
        if (shaderKey != key)
        {
            using var picture = UnitShader(pixels, texture);
            using var light = UnitShader(alpha.Image(scale * to.Height / alpha.Height, alone: true), alpha);
            using var brightness = SKColorFilter.CreateLumaColor();
            using var mask = light.WithColorFilter(brightness);
            using var both = SKShader.CreateBlend(SKBlendMode.DstIn, picture, mask);
            paint.Shader?.Dispose();
            paint.Shader = both.WithLocalMatrix(new SKMatrix(to.Width, 0, to.Left, 0, -to.Height, to.Bottom, 0, 0, 1));
            shaderKey = key;
        }

        brush.Canvas.DrawRect(to, paint);
    }

    private void Outline(in Brush brush, Rect area, Texture? texture, Color tint, in Matrix world)
    {
        var scale = brush.Enter(world);
        if (texture?.Live()?.Image(scale * area.Height / texture.Height, alone: true) is not { } pixels) return;
        var size = GetVector("_OutlineSize").X;
        var key = (Shading.Outline, pixels.Image, HashCode.Combine(area, tint));
        if (shaderKey != key)
        {
            using var place = pixels.Image.ToShader(SKShaderTileMode.Decal, SKShaderTileMode.Decal, Brush.Sampling(texture.Filter),
                new SKMatrix(area.Width / pixels.Width, 0, area.XMin, 0, area.Height / pixels.Height, -area.YMax, 0, 0, 1));
            var effect = Effects.Outline.Value;
            var tinted = color * tint;
            var uniforms = new SKRuntimeEffectUniforms(effect)
            {
                ["color"] = Floats(GetVector("_Color") * new Vector4(tinted.R, tinted.G, tinted.B, tinted.A * GetVector("_Alpha").X)),
                ["outline"] = Floats(GetVector("_OutlineColor")),
                ["shape"] = Floats(new(size, GetVector("_TexInfluence").X, GetVector("_Sharpness").X, GetVector("_AlphaMin").X)),
            };
            SetShader(effect.ToShader(uniforms, new SKRuntimeEffectChildren(effect) { ["picture"] = place }));
            shaderKey = key;
        }

        brush.Canvas.DrawRect(new(area.XMin - size, -area.YMax - size, area.XMax + size, -area.YMin + size), paint);
    }

    private void RoundRect(in Brush brush, Vector3 centre, Vector2 size, Rect area, Color tint, in Matrix world)
    {
        var scale = brush.Enter(world, flipped: false);
        if (area.Width <= 0 || area.Height <= 0 || size.X <= 0 || size.Y <= 0 || scale <= 0) return;
        var texture = GetTexture("_MainTex");
        var pixels = texture?.Live()?.Image(scale * size.Y / texture.Height, alone: true);
        var key = (Shading.RoundRect, pixels?.Image, HashCode.Combine(centre, size, tint, MathF.Round(MathF.Log2(scale) * 8)));
        if (shaderKey != key)
        {
            var bumps = GetTexture("_DisplaceTex");
            using var fill = UnitShader(pixels, texture);
            using var bump = UnitShader(bumps?.Live()?.Image(1, alone: true), bumps);
            var effect = Effects.RoundRect.Value;
            var angle = GetVector("_GradientAngle").X * Maths.Radians;
            var kind = material.IsKeywordOn("_GRADIENT_LINEAR") ? 1 : material.IsKeywordOn("_GRADIENT_RADIAL") ? 2 : 0;
            var uniforms = new SKRuntimeEffectUniforms(effect)
            {
                ["quad"] = Floats(new(centre.X, centre.Y, size.X, size.Y)),
                ["border"] = Floats(new(GetVector("_BorderRadius").X, GetVector("_BorderSize").X, GetVector("_BorderBlur").X, 1 / scale)),
                ["borderColor"] = Floats(GetVector("_BorderColor")),
                ["tint"] = Floats(new Vector4(color.R, color.G, color.B, color.A * GetVector("_Alpha").X) * new Vector4(tint.R, tint.G, tint.B, tint.A)),
                ["color0"] = Floats(GetVector("_GradientColor0")),
                ["color1"] = Floats(GetVector("_GradientColor1")),
                ["gradient"] = Floats(GetVector("_GradientXYWH")),
                ["turn"] = Floats(new(MathF.Cos(angle), MathF.Sin(angle), kind, GetVector("_GradientRelative").X)),
                ["fillPlace"] = Floats(GetVector("_MainTex_ST")),
                ["displace"] = Floats(material.IsKeywordOn("USE_DISPLACE") ? GetVector("_DisplaceUVCF") : default),
                ["shadowColor"] = Floats(GetVector("_ShadowColor")),
                ["shadow"] = Floats(GetVector("_ShadowXYSB")),
            };
            SetShader(effect.ToShader(uniforms, new SKRuntimeEffectChildren(effect) { ["fill"] = fill, ["bumps"] = bump }));
            shaderKey = key;
        }

        brush.Canvas.DrawRect(new(area.XMin, area.YMin, area.XMax, area.YMax), paint);
    }

    /// <summary>A texture from (0, 0) at its lower left to (1, 1); white without one.</summary>
    private static SKShader UnitShader(Pixels? pixels, Texture? texture)
    {
        if (pixels is not { } p || texture is null) return SKShader.CreateColor(SKColors.White);
        var tile = texture.Wrap == TextureWrap.Repeat ? SKShaderTileMode.Repeat : SKShaderTileMode.Clamp;
        return p.Image.ToShader(tile, tile, Brush.Sampling(texture.Filter), new SKMatrix(1 / p.Width, 0, 0, 0, -1 / p.Height, 1, 0, 0, 1));
    }
}
