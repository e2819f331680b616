namespace Pexil.Presentation;

public enum PropertyValueType { Float, Int, Vector, Color, Matrix, Texture }

/// <summary>How a shader's property is meant to be used.</summary>
public enum PropertyContext { Float, Int, Toggle, Enum, KeywordEnum, Range, PowerSlider, Vector, Color, Tex2D, Tex3D, TexCube, TexRect, TexAny, TexUnknown }

[Flags]
public enum PropertyFlags { None = 0, Hidden = 1, PerRenderer = 2, NoScaleOffset = 4, NormalMap = 8, HDR = 16, Gamma = 32 }

/// <summary>A shader's property as it stands in the file.</summary>
public sealed class PropertyInfo
{
    public string Name = "";
    public string Description = "";

    /// <summary>The default, as a text.</summary>
    public string? Value;

    /// <summary>A toggle's keyword, a range's ends, an enumeration's items, or else the name of who draws the property.</summary>
    public string? Meta;

    public PropertyValueType ValueType;
    public PropertyContext Context;
    public PropertyFlags Flags;
}
