namespace Pexil.OlderScenes;

/// <summary>The shaders that pictures change between.</summary>
public static class ShadersKeeper
{
    private static Shader? alpha, plain, hsv;

    public static Shader? AlphaShader => FindOnce(ref alpha, "Unlit/AndroidTransparentQuobar");
    public static Shader? DefaultShader => FindOnce(ref plain, "Unlit/Transparent");
    public static Shader? HSVShader => FindOnce(ref hsv, "Custom/ModifyHSV");

    private static Shader? FindOnce(ref Shader? shader, string name) => shader = shader.Live() ?? Shader.Find(name);
}

/// <summary>A renderer's look before it was made transparent.</summary>
public struct ObjectMaterialData
{
    public Material? savedMaterial;
    public Shader? savedShader;
    public Color savedColor;

    public ObjectMaterialData(Renderer renderer)
    {
        savedColor = Color.White;
        if (renderer.SharedMaterial is null)
        {
            Report.Warning($"No material on {renderer.Name} renderer!");
            return;
        }

        savedMaterial = renderer.Material;
        savedShader = savedMaterial.Shader;
        if (ShadersKeeper.AlphaShader is { } alpha) savedMaterial.Shader = alpha;
        savedColor = savedMaterial.Color;
    }

    public readonly void Reset()
    {
        if (savedMaterial is null) return;
        savedMaterial.Color = savedColor;
        savedMaterial.Shader = savedShader!;
    }

    public void SaveColor() => savedColor = savedMaterial?.Color ?? Color.White;
}
