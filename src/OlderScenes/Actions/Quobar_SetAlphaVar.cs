namespace Pexil.OlderScenes;

/// <summary>Makes objects transparent together; what cannot be seen any more is not drawn either.</summary>
public sealed class Quobar_SetAlphaVar : MachineAction
{
    private Renderer?[] renderers = [];

    public In<SceneObject>[] Objs = [];

    /// <summary>Limited to 0 to 1. The graph's variable gets the limited value.</summary>
    public In<float> Alpha = new();

    public In<bool> EveryFrame = new();

    public override void OnEnter()
    {
        renderers = [.. Objs.Select(o => o.Value?.Get<Renderer>())];
        SetAlpha();
        if (!EveryFrame.Value) Finish();
    }

    public override void OnUpdate() => SetAlpha();

    private void SetAlpha()
    {
        var alpha = Alpha.Value = Math.Clamp(Alpha.Value, 0, 1);
        foreach (var renderer in renderers)
        {
            if (!renderer.IsLive()) continue;
            renderer.Material.Color = renderer.Material.Color.WithAlpha(alpha);
            renderer.IsEnabled = alpha != 0;
        }
    }
}
