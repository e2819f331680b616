namespace Pexil.Game;

/// <summary>What a scene with a banner needs.</summary>
public sealed class AdvertisingInstaller : NarvoSceneComponent, IInstaller
{
    public AddHider AddHider = null!;

    public void Install(Bindings bind)
    {
        bind.Single<ShowAdInEnterScene>().As<IInitializable>();
        bind.BindAddHider(AddHider);
    }
}

public sealed class ShowAdInEnterScene(AdvertisementService advertisementService) : IInitializable
{
    public void Initialize() => advertisementService.ShowBanner(BannerPlacement.All);
}
