namespace Pexil.CrossPromo;

/// <summary>Gives what came from outside the game's own shaders of the same names, and goes.</summary>
public sealed class ReApplyShadersBehaviour : Component
{
    protected override void FirstFrame()
    {
        var materials = Owner.GetAllBelow<Renderer>().SelectMany(r => r.SharedMaterials).Where(m => m.IsLive()).Distinct();
        foreach (var material in materials)
            if (Shader.Find(material.Shader.Name) is { } shader) material.Shader = shader;
        Destroy();
    }
}
