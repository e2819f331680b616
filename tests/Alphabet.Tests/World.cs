namespace Pexil.Alphabet.Tests;

/// <summary>The data joined as the game joins it, and an interface language that a test may change.</summary>
public sealed class World : GameTest
{
    public readonly AlphabetsContainer Letters = new();
    public readonly CharactersContainer Characters = new();
    public readonly LevelCharacterContainer Levels = new();

    public World(OrunAppUILang language = OrunAppUILang.en)
    {
        TypeTable.Register(typeof(AppState).Assembly);
        Context.StartProject(new Installer(bind =>
        {
            bind.BindAppState().BindAppSettings().BindPrjSettings().BindAppScene();
            bind.Single<Alphabets>().WithInterfaces();
            bind.Instance<ICharactersData>(Characters);
            bind.Instance<IAlphabetsData>(Letters);
            bind.Instance<ILevelCharacters>(Levels);
        }));
        Language = language;
    }

    public OrunAppUILang Language
    {
        set => AppState.instance!.CurrentLang = value;
    }
}
