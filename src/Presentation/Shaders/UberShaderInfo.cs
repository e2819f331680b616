namespace Pexil.Presentation;

/// <summary>
/// A shader of the toolkit's family by its choices. Its name is made of them: "VemoUber/RGB+A/TVC/Blend: Alpha" takes alpha from a texture of
/// its own, and multiplies the texture with the vertices' colours and with a constant one. Without a family it is no such shader.
/// </summary>
public record struct UberShaderInfo(string? Name, bool UseSeparateAlpha = false, bool UseConstantColor = false, bool UseVertexColor = false)
{
    private const string Prefix = "VemoUber/";

    public static implicit operator UberShaderInfo(string? shaderName)
    {
        if (shaderName?.StartsWith(Prefix, StringComparison.Ordinal) != true) return default;
        // The family's own name may have further parts.
        if (shaderName[Prefix.Length..].Split('/', 3) is not [var alpha, var colour, var family]) return default;
        if (alpha is not ("RGBA" or "RGB+A") || colour is not ("T" or "TC" or "TV" or "TVC")) return default;
        return new(family, alpha == "RGB+A", colour.Contains('C'), colour.Contains('V'));
    }

    public static implicit operator UberShaderInfo(Shader? shader) => shader.IsLive() ? shader.Name : default(UberShaderInfo);

    public static implicit operator string?(UberShaderInfo info) =>
        info ? $"{Prefix}{(info.UseSeparateAlpha ? "RGB+A" : "RGBA")}/T{(info.UseVertexColor ? "V" : "")}{(info.UseConstantColor ? "C" : "")}/{info.Name}" : null;

    /// <summary>Null, if there is no such shader.</summary>
    public static implicit operator Shader?(UberShaderInfo info) => info ? Shader.Find(((string?)info)!) : null;

    public static implicit operator bool(UberShaderInfo info) => !string.IsNullOrEmpty(info.Name);
}
