namespace Pexil.Presentation;

/// <summary>Tells all shaders where the point light beside it stands and how it shines.</summary>
public sealed class VemoUberLight : Component
{
    private Light? cachedLight;

    protected override void FirstFrame() => cachedLight = Owner.Get<Light>();

    protected override void Late()
    {
        if (cachedLight.Live() is not { Kind: LightKind.Point } light) return;
        Shader.Globals.SetVector("_LightPosSize", new(Transform.Position, 1 / (light.Range * light.Range)));
        Shader.Globals.SetVector("_LightColor", new(light.Color.R, light.Color.G, light.Color.B, light.Intensity));
    }
}
