namespace Pexil.Alphabet;

/// <summary>The three sets of data for code into which nothing is injected. They are there once the dependency container has started.</summary>
public sealed class Alphabets : IInitializable
{
    static Alphabets() => Statics.Begin(() =>
    {
        CharactersContainer = null!;
        alphabetsData = null!;
        levelCharacters = null!;
    });

    public static ICharactersData CharactersContainer { get; set; } = null!;
    public static IAlphabetsData alphabetsData { get; set; } = null!;
    public static ILevelCharacters levelCharacters { get; set; } = null!;

    [Inject]
    public void Injection(ICharactersData charactersContainer, IAlphabetsData alphabetsData, ILevelCharacters levelCharacters)
    {
        CharactersContainer = charactersContainer;
        Alphabets.alphabetsData = alphabetsData;
        Alphabets.levelCharacters = levelCharacters;
    }

    public void Initialize() { }
}
