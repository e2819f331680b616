namespace Pexil.Game;

/// <summary>Letters, characters and levels.</summary>
public sealed class AlphabetsCoreInstaller : IInstaller
{
    public DataWrapper Datas = new();

    public void Install(Bindings bind)
    {
        bind.Single<Alphabets>().As<IInitializable>();
        // The two refer to each other: both exist before either is given its services.
        bind.Instance(Datas.Characters).As<ICharactersData>();
        bind.Instance(Datas.Alphabets).As<IAlphabetsData>();
        bind.Instance(Datas.Levels).As<ILevelCharacters>();
    }
}
