namespace Pexil.OlderScenes;

/// <summary>Gives a silhouette the outline of its own picture.</summary>
public sealed class Letter_SiluetteFix : GameAction
{
    public override void OnEnter()
    {
        Finish();
        if (Object?.Get<Renderer>()?.Material is { } material) material.SetTexture("_AlphaMap", material.MainTexture);
    }
}

public sealed class PEX_SetShader : GameAction
{
    public In<Color> MainColor = new(Color.White);
    public In<string> ShaderName = new(""), ColorProp = new("");

    public override void OnEnter()
    {
        Finish();
        if (Object?.Get<Renderer>()?.Material is not { } material) return;
        if (Shader.Find(ShaderName.Value!) is { } shader) material.Shader = shader;
        if (material.HasProperty(ColorProp.Value!)) material.SetColor(ColorProp.Value!, MainColor.Value);
    }
}

public sealed class PEX_SetOutlineShader : GameAction
{
    public In<float> OutlineSize = new(), MainTexInfluence = new();
    public In<Color> OutlineColor = new(Color.White), MainOutlineColor = new(Color.White);
    public In<string> ShaderName = new(""), ColorProp = new(""), MainColorProp = new(""), SizeProp = new("");

    public override void OnEnter()
    {
        Finish();
        if (Object?.Get<Renderer>()?.Material is not { } material) return;
        if (Shader.Find(ShaderName.Value!) is { } shader) material.Shader = shader;
        if (material.HasProperty(SizeProp.Value!)) material.SetFloat(SizeProp.Value!, OutlineSize.Value);
        else Report.Plain("hasn't size Prop  " + SizeProp.Value);
        if (material.HasProperty(MainColorProp.Value!)) material.SetColor(MainColorProp.Value!, MainOutlineColor.Value);
        if (material.HasProperty(ColorProp.Value!)) material.SetColor(ColorProp.Value!, OutlineColor.Value);
        foreach (var (name, value) in (ReadOnlySpan<(string, float)>)[("_TexInfluence", MainTexInfluence.Value), ("_Sharpness", 1), ("_AlphaMin", 0.8f)])
            if (material.HasProperty(name)) material.SetFloat(name, value);
    }
}

/// <summary>Shows a letter's body, a little transparent.</summary>
public sealed class SetAlphaForLetter : MachineAction
{
    private const float Alpha = 0.75f;

    public In<SceneObject> LetterObj = new();

    public override void OnEnter()
    {
        Finish();
        if (LetterObj.Value?.FindChild(RoundNames.InnerBody)?.Transform.Children.FirstOrDefault()?.Transform.Children.FirstOrDefault() is not { } body) return;
        body.IsOn = true;
        var renderer = body.Get<Renderer>() ?? body.Transform.Children.FirstOrDefault()?.Get<Renderer>();
        if (renderer is not null) renderer.Material.Color = renderer.Material.Color.WithAlpha(Alpha);
    }
}
