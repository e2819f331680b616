namespace Pexil.Game;

/// <summary>The letters map's own services.</summary>
public sealed class MetaLobbyInstaller : Component, IInstaller
{
    public MainCharacterParent MainCharacterParent = null!;

    public void Install(Bindings bind)
    {
        bind.Single<MetaLobbyBootstrap>().As<IInitializable>();
        bind.Instance(MainCharacterParent);
        bind.Single<MainCharacterShowInMetaLobby>().WithInterfaces();
        bind.Single<MainCharacterMetaLobbyCommandsFactory>();
    }
}
