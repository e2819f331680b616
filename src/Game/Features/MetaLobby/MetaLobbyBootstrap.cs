namespace Pexil.Game;

/// <summary>Begins the letters map.</summary>
public sealed class MetaLobbyBootstrap(MainCharacterShowInMetaLobby mainCharacter) : IInitializable
{
    public void Initialize() => mainCharacter.Execute().Forget();
}
