namespace Pexil.Game;

/// <summary>Letters, characters and levels.</summary>
public sealed class AlphabetsCoreInstaller : IInstaller
{
    public void Install(Bindings bind)
    {
        bind.Single<Alphabets>().As<IInitializable>();
        // The two refer to each other: both exist before either is given its services.
        bind.Instance(new CharactersContainer()).As<ICharactersData>();
        bind.Instance(new AlphabetsContainer()).As<IAlphabetsData>();
        bind.Instance(new LevelCharacterContainer()).As<ILevelCharacters>();
    }
}
