namespace Pexil.Engine;

/// <summary>A way to draw surfaces, found by its name. All of them blend and none is lit.</summary>
public sealed class Shader : EngineObject
{
    private const string Uber = "VemoUber/";

    private static readonly Dictionary<string, Shader> ByName = [];

    private static readonly Dictionary<string, int> PropertyIds = [];

    private readonly Dictionary<string, Vector4> numbers = [];
    private readonly HashSet<string> textures = ["_MainTex"];

    static Shader()
    {
        Statics.Begin(() => Globals = new());
        var white = Vector4.One;
        Add("Sprites/Default", ShaderKind.Tinted, ["_AlphaTex"], ("_Color", white));
        Add("SVG/Color", ShaderKind.Tinted, [], ("_Color", white));
        Add("Unlit/Transparent", ShaderKind.Tinted, []);
        Add("Unlit/AndroidTransparentQuobar", ShaderKind.Tinted, [], ("_Color", white));
        Add("Custom/SiluetteShader", ShaderKind.Silhouette, ["_AlphaMap"], ("_Color", white));
        Add("Custom/OutlineShader", ShaderKind.Outline, [], ("_Color", white), ("_OutlineColor", white),
            ("_OutlineSize", new(8)), ("_TexInfluence", white), ("_Sharpness", white), ("_AlphaMin", default));
        Add("VemoUI/RoundRect", ShaderKind.RoundRect, ["_DisplaceTex"], ("_QuadXYWH", new(0, 0, 100, 100)), ("_MainTex_ST", new(1, 1, 0, 0)),
            ("_GradientRelative", default), ("_GradientColor0", white), ("_GradientColor1", white), ("_GradientXYWH", new(0, 0, 1, 1)),
            ("_GradientAngle", default), ("_BorderColor", new(0, 0, 0, 1)), ("_BorderRadius", default), ("_BorderSize", default),
            ("_BorderBlur", default), ("_DisplaceUVCF", default), ("_ShadowColor", default), ("_ShadowXYSB", default));
        foreach (var alpha in (string[])["RGBA", "RGB+A"])
        {
            foreach (var colour in (string[])["T", "TC", "TV", "TVC"])
            {
                Add($"{Uber}{alpha}/{colour}/Blend: Alpha", ShaderKind.Tinted, alpha == "RGBA" ? [] : ["_MainTex_Alpha"],
                    colour.Contains('C') ? [("_Color", white)] : []);
            }
        }
    }

    private Shader(string name, ShaderKind kind)
    {
        Name = name;
        Kind = kind;
        HasVertexColours = kind != ShaderKind.Silhouette && (!name.StartsWith(Uber, StringComparison.Ordinal) || name.Split('/')[2].Contains('V'));
    }

    /// <summary>Null for an unknown name.</summary>
    public static Shader? Find(string name) => ByName.GetValueOrDefault(name);

    /// <summary>Values that belong to no material, such as those of a light.</summary>
    public static ShaderValues Globals { get; private set; } = null!;

    /// <summary>A number that stands for a property's name as long as the program runs.</summary>
    public static int PropertyId(string name)
    {
        if (!PropertyIds.TryGetValue(name, out var id)) PropertyIds[name] = id = PropertyIds.Count + 1;
        return id;
    }

    public bool Has(string property) => numbers.ContainsKey(property) || textures.Contains(property);

    public int PassCount => 1;

    internal ShaderKind Kind { get; }

    /// <summary>How many plain pictures take as long without a graphics card: an outline is looked for around each pixel.</summary>
    internal float Layers => Kind switch { ShaderKind.Outline => 200, ShaderKind.RoundRect => 20, _ => 1 };

    /// <summary>The texture that brings a picture's alpha, for shaders that keep it apart.</summary>
    internal string? AlphaName { get; private set; }
    internal bool HasVertexColours { get; }

    internal Vector4 Default(string property) => numbers.GetValueOrDefault(property);

    private static void Add(string name, ShaderKind kind, string[] textures, params (string Name, Vector4 Value)[] numbers)
    {
        var shader = ByName[name] = new(name, kind);
        shader.textures.UnionWith(textures);
        if (kind == ShaderKind.Tinted) shader.AlphaName = textures.FirstOrDefault();
        foreach (var (property, value) in numbers) shader.numbers[property] = value;
        shader.numbers["_Alpha"] = Vector4.One;
    }
}

internal enum ShaderKind { Tinted, Silhouette, Outline, RoundRect }
