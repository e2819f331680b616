namespace Pexil.CrossPromo;

/// <summary>Fades renderers together. Each gets a value of its own, so that shared materials stay as they are.</summary>
public sealed class BannerGalleryOpacityManager(IReadOnlyList<Renderer> renderers)
{
    /// <summary>Every shader has it.</summary>
    private const string Alpha = "_Alpha";

    public float GetOpacity() => renderers.Count == 0 ? 0 : renderers.Average(r => Math.Clamp(GetOpacity(r), 0, 1));

    public void SetOpacity(float opacity)
    {
        foreach (var renderer in renderers) SetOpacity(renderer, opacity);
    }

    private static float GetOpacity(Renderer renderer) =>
        !renderer.IsLive() ? 0
        : renderer.Values is { } own && own.TryGet(Alpha, out Vector4 value) ? value.X
        : renderer.SharedMaterial?.GetFloat(Alpha) ?? 1;

    private static void SetOpacity(Renderer renderer, float opacity)
    {
        if (renderer.IsLive()) (renderer.Values ??= new()).SetFloat(Alpha, opacity);
    }
}
