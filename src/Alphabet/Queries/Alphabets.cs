namespace Pexil.Alphabet;

/// <summary>The three sets of data for code that the container does not reach; set from the container's start on.</summary>
public sealed class Alphabets : IInitializable
{
    static Alphabets() => Statics.OnReset(() =>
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
