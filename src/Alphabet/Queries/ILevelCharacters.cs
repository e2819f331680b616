namespace Pexil.Alphabet;

public interface ILevelCharacters
{
    /// <summary>One level for each letter of the current alphabet.</summary>
    List<LevelCharacters> GetLevels();
}

public sealed class LevelCharacterContainer : Engine.DataAsset, ILevelCharacters
{
    public AllLanguagesCharacterLevels Data = [];

    public List<LevelCharacters> GetLevels() => Data.CurrentLevel;
}
