namespace Pexil.Ads;

/// <summary>Fills the strip below the game's picture, where a banner lies, with a quiet picture of its own.</summary>
public sealed class BannerCamera : NarvoSceneComponent
{
    /// <summary>The picture in the banner's strip; it also keeps taps from what lies behind.</summary>
    public SceneObject Artboard = null!;

    public Camera Camera { get; private set; } = null!;

    /// <summary>Half of what it shows from top to bottom, in units.</summary>
    public float OrthographicSize
    {
        get => Camera.HalfHeight;
        set => Camera.HalfHeight = value;
    }

    /// <summary>The strip's part of the picture, in fractions.</summary>
    public Rect Rect
    {
        get => Camera.Viewport;
        set => Camera.Viewport = value;
    }

    /// <summary>Looks at the world right below another camera's view.</summary>
    public void SyncPositionWithCamera(Camera cameraForSync)
    {
        var p = cameraForSync.Transform.Position;
        Transform.Position = new(p.X, p.Y - OrthographicSize - cameraForSync.HalfHeight, p.Z + 10);
    }

    public void ArtboardSetActive(bool state) => Artboard.IsOn = state;

    protected override void Wake()
    {
        Owner.SurviveScenes();
        Camera = Owner.Need<Camera>();
    }
}

public sealed class BannerCameraFactory(IAssetProvider assetProvider)
{
    public const string TemplateAddress = "BannerCamera";

    public async Task<BannerCamera> Instantiate()
    {
        var template = await assetProvider.Load<SceneObject>(TemplateAddress) ?? throw new FileNotFoundException($"There is no template '{TemplateAddress}'");
        return template.Copy().Need<BannerCamera>();
    }
}
