namespace Pexil.Presentation;

/// <summary>Lets clips fade the renderer beside it. Its material, which others may share, stays as it is.</summary>
public sealed class AlphaController : Component
{
    private const string ColorName = "_Color";

    public float alpha = 1;

    private float lastAlpha = -1;
    private Renderer? renderer;
    private ShaderValues? propertyBlock;

    protected override void FirstFrame() => PrepareData();

    protected override void Late()
    {
        PrepareData();
        if (!renderer.IsLive() || Maths.Approximately(alpha, lastAlpha)) return;
        if (renderer.SharedMaterial is not { } material || !material.HasProperty(ColorName)) return;
        propertyBlock!.SetColor(ColorName, material.GetColor(ColorName).WithAlpha(alpha));
        renderer.Values = propertyBlock;
        lastAlpha = alpha;
    }

    public void PrepareData()
    {
        if (!renderer.IsLive()) renderer = Owner.Get<Renderer>();
        propertyBlock ??= new();
    }
}
