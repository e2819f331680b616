namespace Pexil.Presentation;

/// <summary>Shows one of several textures on the renderer beside it: the one whose number a clip animates, or a message names. −1 is the renderer's own.</summary>
public sealed class VmAnimReplaceTextures : Component
{
    private const int Original = -1;

    private static readonly ILog Log = LogFactory.CreateFor<VmAnimReplaceTextures>();

    /// <summary>The number of the texture to show; its fraction does not count.</summary>
    public float activeTextureIndex = Original;

    public Texture?[] textures = [];

    private Texture? originalTexture;
    private Renderer? cachedRenderer;
    private int cachedActiveIndex = Original, restoreActiveIndex = Original;

    // A renderer that is off is only on while it shows one of the textures.
    private bool isFirstReplace = true, wasRendererEnabled;

    protected override void Wake() => originalTexture = Renderer?.Material.MainTexture;

    protected override void Enabled()
    {
        if (originalTexture is not null) Show(restoreActiveIndex);
        Messages.Subscribe(VmAnimEventDecorator.ReplaceTextureMessage, AE_ReplaceTexture);
    }

    protected override void FirstFrame() => ReplaceTexture((int)activeTextureIndex);

    protected override void Frame() => Show((int)activeTextureIndex);

    protected override void Disabled()
    {
        // Without a texture of its own the renderer keeps the one that it shows.
        if (originalTexture is not null && !Owner.IsDestroyed)
        {
            restoreActiveIndex = cachedActiveIndex;
            Show(Original);
        }

        Messages.Unsubscribe(VmAnimEventDecorator.ReplaceTextureMessage, AE_ReplaceTexture);
    }

    /// <summary>Tells whether another texture is shown now.</summary>
    public bool ReplaceTexture(int index)
    {
        if (!IsActiveAndEnabled) return false;
        activeTextureIndex = index;
        return Show(index);
    }

    public void ResetTexture()
    {
        if (Renderer is { } renderer && originalTexture.IsLive()) renderer.Material.MainTexture = originalTexture;
    }

    public void AE_ReplaceTexture(int index, SceneObject target)
    {
        if (target == Owner) ReplaceTexture(index);
    }

    private Renderer? Renderer => cachedRenderer.Live() ?? (cachedRenderer = Owner.Get<Renderer>());

    private bool Show(int index)
    {
        if (index == cachedActiveIndex) return false;
        cachedActiveIndex = index;
        if (Renderer is not { } renderer)
        {
            Log.Error("{0} ReplaceTexture internal error: no access to renderer!", Owner.Name);
            return false;
        }

        if (!renderer.Material.IsLive())
        {
            Log.Error("{0} ReplaceTexture internal error: no access to material!", Owner.Name);
            return false;
        }

        if (index >= 0 && index < textures.Length)
        {
            if (isFirstReplace) (isFirstReplace, wasRendererEnabled) = (false, renderer.IsEnabled);
            renderer.IsEnabled = true;
            if (textures[index].IsLive()) renderer.Material.MainTexture = textures[index];
        }
        else
        {
            ResetTexture();
            if (!isFirstReplace) renderer.IsEnabled = wasRendererEnabled;
            isFirstReplace = true;
        }

        return true;
    }
}
