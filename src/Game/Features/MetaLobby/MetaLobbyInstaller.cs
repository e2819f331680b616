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

/// <summary>Begins the letters map.</summary>
public sealed class MetaLobbyBootstrap(MainCharacterShowInMetaLobby mainCharacter) : IInitializable
{
    public void Initialize() => mainCharacter.Execute().Forget();
}
