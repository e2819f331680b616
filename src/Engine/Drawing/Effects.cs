using SkiaSharp;

namespace Pexil.Engine;

/// <summary>The two shaders that are more than a picture and a colour, in Skia's shading language, SkSL. Colours come and go premultiplied.</summary>
internal static class Effects
{
    public static readonly Lazy<SKRuntimeEffect> RoundRect = new(() => Make("""
        uniform float4 quad;        // centre, size
        uniform float4 border;      // radius, width, blur, size of a pixel
        uniform float4 borderColor, tint, color0, color1, gradient, turn;  // turn: cos, sin, kind, relative
        uniform float4 fillPlace;   // scale, offset
        uniform float4 displace;    // u, v, constant, factor
        uniform float4 shadowColor, shadow;
        uniform shader fill;
        uniform shader bumps;

        float edge(float2 p, float2 size, float radius) {
            float r = min(radius, min(size.x, size.y) / 2);
            float2 q = abs(p) - size / 2 + r;
            return min(max(q.x, q.y), 0) + length(max(q, 0)) - r;
        }

        half4 main(float2 place) {
            float2 p = place - quad.xy;
            float2 uv = p / quad.zw + 0.5;
            float d = edge(p, quad.zw, border.x);
            if (displace.w != 0) d -= (bumps.eval(uv + displace.xy).r - displace.z) * displace.w;
            float blur = max(border.z, border.w);
            float inside = clamp(0.5 - d / blur, 0, 1);
            half4 body = fill.eval(uv * fillPlace.xy + fillPlace.zw);
            if (turn.z > 0) {
                float2 unit = turn.w > 0 ? quad.zw : float2(1);
                float2 g = (p - gradient.xy * unit) / max(gradient.zw * unit, 1e-5);
                float t = turn.z > 1.5 ? length(g) * 2 : dot(g, turn.xy) + 0.5;
                half4 c = half4(mix(color0, color1, clamp(t, 0, 1)));
                body *= half4(c.rgb * c.a, c.a);
            }
            if (border.y > 0) {
                half4 b = half4(borderColor.rgb * borderColor.a, borderColor.a);
                body = mix(b, body, half(clamp(0.5 - (d + border.y) / blur, 0, 1)));
            }
            body *= half4(tint.rgb * tint.a, tint.a) * half(inside);
            if (shadowColor.a <= 0) return body;
            float2 size = quad.zw * (1 + shadow.z);
            float soft = max(border.z + shadow.w, border.w);
            float shade = shadowColor.a * clamp(0.5 - edge(p - shadow.xy, size, border.x * (1 + shadow.z)) / soft, 0, 1);
            return body + half4(shadowColor.rgb * shade, shade) * (1 - body.a);
        }
        """));

    public static readonly Lazy<SKRuntimeEffect> Outline = new(() => Make("""
        uniform float4 color, outline;
        uniform float4 shape;       // size in pixels of the picture, influence of the picture, sharpness, least alpha
        uniform shader picture;

        half4 main(float2 place) {
            half4 c = picture.eval(place);
            half a = c.a <= half(shape.w) ? 0 : c.a;
            half4 silhouette = half4(color.rgb, 1) * a;
            half4 body = mix(silhouette, c * half4(half3(color.rgb), 1), half(shape.y)) * half(color.a);
            if (shape.x <= 0) return body;
            half ring = 0;
            for (int i = 0; i < 16; i++) {
                float angle = float(i) * 0.3926991;
                float2 offset = float2(cos(angle), sin(angle)) * shape.x;
                ring = max(ring, max(picture.eval(place + offset).a, picture.eval(place + offset * 0.5).a));
            }
            ring = half(clamp((float(ring) - 0.5) * max(shape.z, 1) + 0.5, 0, 1)) * half(outline.a);
            return body + half4(half3(outline.rgb), 1) * ring * (1 - body.a);
        }
        """));

    private static SKRuntimeEffect Make(string source) =>
        SKRuntimeEffect.CreateShader(source, out var errors) ?? throw new InvalidOperationException(errors);
}
