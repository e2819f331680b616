namespace Pexil.OlderScenes;

/// <summary>Has a second set of places for a picture that leaves room for a banner.</summary>
public sealed class AspectRatioPresetWithBannerDepend : AspectRatioPreset
{
    private Game.AdvertisementService advertisementService = null!;

    [Stored] public PresetData BannerUiPresetsData { get; private set; } = [];

    public bool UseBannerPreset => advertisementService.BannerEnabled;

    [Inject]
    public void Construct(Game.AdvertisementService advertisementService) => this.advertisementService = advertisementService;

    protected override TransformWrapper PresetFor(AspectRatioType type) =>
        UseBannerPreset && BannerUiPresetsData.TryGetValue(type, out var preset) ? preset : base.PresetFor(type);
}
