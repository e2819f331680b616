namespace Pexil.Presentation;

/// <summary>Moves materials between the members of the toolkit's shader family.</summary>
public static class UberShader
{
    /// <summary>The choices that make a member: family, separate alpha, constant colour, vertex colour.</summary>
    public static readonly string[] UberPropertyNames = ["?Shader", "?RGB+A", "?Color", "?Vertex"];

    private static readonly ILog Log = LogFactory.Create(typeof(UberShader));
    private static string[]? shaderNames;
    private static string? lastUpdated;

    static UberShader() => Statics.Begin(() => shaderNames = null);

    /// <summary>The families that exist, each once, in order.</summary>
    public static string[] Names
    {
        get
        {
            if (shaderNames is null || lastUpdated != ShaderInfo.LastUpdated)
                (shaderNames, lastUpdated) = ([.. EnumerateUberNames().Distinct().Order()], ShaderInfo.LastUpdated);
            return shaderNames;
        }
    }

    public static IEnumerable<string> EnumerateUberNames()
    {
        foreach (var info in ShaderInfo.All())
            if ((UberShaderInfo)info.ShaderName is { Name: { Length: > 0 } family }) yield return family;
    }

    /// <summary>A material that comes from outside the family keeps what it could do.</summary>
    public static void Set(Material? material, string name)
    {
        if (!material.IsLive()) return;
        var isParticle = material.Shader.IsLive() && material.Shader.Name.Contains("Particle", StringComparison.Ordinal);
        Set(material, name, material.HasProperty("_MainTex_Alpha"), material.HasProperty("_Color"), isParticle);
    }

    /// <summary>The choices count only for a material that comes from outside the family.</summary>
    public static void Set(Material? material, string name, bool alpha, bool color, bool vertex)
    {
        if (!material.IsLive()) return;
        UberShaderInfo info = material.Shader;
        if (info.Name != name) SetShader(material, info ? info with { Name = name } : new(name, alpha, color, vertex));
    }

    public static void UseSeparateAlpha(Material? material, bool value) => Change(material, info => info with { UseSeparateAlpha = value });
    public static void UseConstantColor(Material? material, bool value) => Change(material, info => info with { UseConstantColor = value });
    public static void UseVertexColor(Material? material, bool value) => Change(material, info => info with { UseVertexColor = value });

    /// <summary>Weights of red, green and blue; the last number tells apart the modes that are no plain sum.</summary>
    public static Vector4 GrayscaleModeToVector4(GrayscaleMode mode) => mode switch
    {
        GrayscaleMode.Lightness => new(1, 1, 1, -1),
        GrayscaleMode.Luminosity => new(0.21f, 0.72f, 0.07f, 0),
        GrayscaleMode.Average => new(1 / 3f, 1 / 3f, 1 / 3f, 0),
        GrayscaleMode.Perceived => new(0.490918f, 0.831264f, 0.260768f, 1),
        GrayscaleMode.W3C => new(0.299f, 0.587f, 0.114f, 0),
        _ => default,
    };

    public static GrayscaleMode Vector4ToGrayscaleMode(Vector4 v) => v switch
    {
        { W: < 0 } => GrayscaleMode.Lightness,
        { W: > 0 } => GrayscaleMode.Perceived,
        { Y: < 0.5f } => GrayscaleMode.Average,
        { Z: < 0.1f } => GrayscaleMode.Luminosity,
        _ => GrayscaleMode.W3C,
    };

    private static void Change(Material? material, Func<UberShaderInfo, UberShaderInfo> change)
    {
        if (!material.IsLive()) return;
        UberShaderInfo info = material.Shader;
        if (info && change(info) != info) SetShader(material, change(info));
    }

    private static void SetShader(Material material, UberShaderInfo info)
    {
        if ((Shader?)info is { } shader) material.Shader = shader;
        else Log.Error("There is no shader '{0}': {1} keeps its own", (string?)info, material.Name);
    }
}
