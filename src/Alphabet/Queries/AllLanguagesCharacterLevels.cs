namespace Pexil.Alphabet;

public sealed class LevelCharacters
{
    public List<CharacterType> Characters = [];
}

/// <summary>The levels of the current language: one for each letter, made anew at each call.</summary>
public sealed class AllLanguagesCharacterLevels : SerializableDictionaryBase<OrunAppUILang, LevelCharacters>
{
    public List<LevelCharacters> CurrentLevel => AlphabetList();

    private static List<LevelCharacters> AlphabetList()
    {
        var levels = new List<LevelCharacters>();
        var alphabets = Alphabets.alphabetsData;
        for (var i = 0; i < alphabets.Length; i++)
        {
            try
            {
                levels.Add(new() { Characters = alphabets.GetCharactersBy(i + 1).ConvertAll(c => c.CharacterType) });
            }
            catch (Exception)
            {
                // One letter without its characters must not cost the others.
                Report.Error("index {0}", i);
            }
        }

        return levels;
    }

    /// <summary>Cuts the stored characters of the current language into so many consecutive levels.</summary>
    public List<LevelCharacters> SplitList(int levelCount)
    {
        var characters = this[InterfaceLanguage.Current].Characters;
        var size = (characters.Count + 0.1f) / levelCount;
        return [.. Enumerable.Range(0, levelCount).Select(i => new LevelCharacters { Characters = characters[(int)(size * i)..(int)(size * (i + 1))] })];
    }
}
