using System.Diagnostics.CodeAnalysis;

namespace Pexil.Presentation;

/// <summary>Switches and choices of materials by name. What the shader does not have reads as false, −1 or null, and is not written.</summary>
public static class ShaderInfoMaterialExtensions
{
    public static bool GetBool(this Material material, int nameID) => material.GetProperty<BoolProperty>(nameID, out var property) && property.Get(material);

    public static void SetBool(this Material material, int nameID, bool value)
    {
        if (material.GetProperty<BoolProperty>(nameID, out var property)) property.Set(material, value);
    }

    public static int GetEnum(this Material material, int nameID) => material.GetProperty<EnumProperty>(nameID, out var property) ? property.Get(material) : -1;

    public static void SetEnum(this Material material, int nameID, int value)
    {
        if (material.GetProperty<EnumProperty>(nameID, out var property)) property.Set(material, value);
    }

    public static string? GetEnumName(this Material material, int nameID) =>
        material.GetProperty<EnumProperty>(nameID, out var property) ? property.GetName(material) : null;

    public static void SetEnumName(this Material material, int nameID, string? value)
    {
        if (material.GetProperty<EnumProperty>(nameID, out var property)) property.SetName(material, value);
    }

    public static bool GetBool(this Material material, string name) => material.GetBool(Shader.PropertyId(name));
    public static void SetBool(this Material material, string name, bool value) => material.SetBool(Shader.PropertyId(name), value);
    public static int GetEnum(this Material material, string name) => material.GetEnum(Shader.PropertyId(name));
    public static void SetEnum(this Material material, string name, int value) => material.SetEnum(Shader.PropertyId(name), value);
    public static string? GetEnumName(this Material material, string name) => material.GetEnumName(Shader.PropertyId(name));
    public static void SetEnumName(this Material material, string name, string? value) => material.SetEnumName(Shader.PropertyId(name), value);

    private static bool GetProperty<T>(this Material material, int nameID, [NotNullWhen(true)] out T? property) where T : Property
    {
        property = material.Shader.IsLive() ? ShaderInfo.Find(material.Shader.Name)?[nameID] as T : null;
        return property is not null;
    }
}
