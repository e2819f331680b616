using Pexil.Foundation;
using Pexil.Engine;

namespace Pexil.Alphabet.Tests;

/// <summary>The three data assets joined as the game joins them, and a language that a test may change.</summary>
public sealed class World : IInstaller, IDisposable
{
    public readonly AlphabetsContainer Letters = new();
    public readonly CharactersContainer Characters = new();
    public readonly LevelCharacterContainer Levels = new();
    public OrunAppUILang Language = OrunAppUILang.en;

    public World(OrunAppUILang language = OrunAppUILang.en)
    {
        Language = language;
        InterfaceLanguage.Source = () => Language;
        var context = new Context(null, this);
        context.Begin();
        context.Initialize();
    }

    public void Install(Bindings bind)
    {
        bind.Single<Alphabets>().WithInterfaces();
        bind.Instance<ICharactersData>(Characters);
        bind.Instance<IAlphabetsData>(Letters);
        bind.Instance<ILevelCharacters>(Levels);
    }

    public void Dispose() => Statics.Reset();
}
