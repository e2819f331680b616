namespace Pexil.Alphabet;

/// <summary>The three data assets together, as the installer takes them.</summary>
public sealed class DataWrapper : DataAsset
{
    public AlphabetsContainer Alphabets = new();
    public CharactersContainer Characters = new();
    public LevelCharacterContainer Levels = new();
}
