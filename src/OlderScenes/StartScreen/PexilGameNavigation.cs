using System.Globalization;

namespace Pexil.OlderScenes;

/// <summary>A page of the older start screen, read from "letter_character_level".</summary>
public sealed class SwiperItem
{
    public int LetterIndex;
    public string Letter;
    public CharacterType CharacterType;

    /// <summary>The character's number in all languages.</summary>
    public int CharacterIndex;

    public int Level;

    public SwiperItem(string data)
    {
        var parts = data.Split('_');
        Letter = parts[0];
        LetterIndex = Alphabets.alphabetsData.GetIndexBy(Letter);
        CharacterIndex = int.Parse(parts[1], CultureInfo.InvariantCulture);
        CharacterType = Alphabets.CharactersContainer.GetCharacterDataByGlobalIndex(CharacterIndex)!.CharacterType;
        Level = int.Parse(parts[2], CultureInfo.InvariantCulture);
    }
}

/// <summary>Where the older start screen led to. The page is kept for each language.</summary>
public sealed class PexilGameNavigation
{
    private static PexilGameNavigation? instance;

    public string Letter = "";
    public int LetterIndex, CharacterGlobalIndex, SwiperListIndex, Level;

    static PexilGameNavigation() => Statics.Begin(() => instance = null);

    private PexilGameNavigation() { }

    public static PexilGameNavigation Instance => instance ??= new();

    public static string PrefsName => "LastPlayedSwiperIndex" + Config.AppState.instance!.CurrentLangStr;

    public int GetLastPlayed() => Prefs.Get(PrefsName, 0);
    public void SetLastPlayed() => Prefs.Set(PrefsName, SwiperListIndex);
    public void SetBySwiperIndex(int swiperIndex) => SwiperListIndex = swiperIndex;
}
