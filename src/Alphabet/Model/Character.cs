namespace Pexil.Alphabet;

/// <summary>A syllable as letter keys joined by "/", and the key of its voice.</summary>
public sealed class SyllableData
{
    public string Syllable = "";
    public string Transcription = "";

    public bool IsNamesEquals => Syllable.Equals(Transcription, StringComparison.OrdinalIgnoreCase);
}

/// <summary>A character in one language.</summary>
public sealed class CharactersData
{
    public string TranslatedName = "";

    /// <summary>The place of its letter in the alphabet, −1 for none.</summary>
    public int LetterIndex;

    public string LetterName = "";

    /// <summary>The drawing shown instead of the character's own, if the word means something else: 46 is a van, but a bus in German.</summary>
    public string? OtherDrawing;

    public Color Color;
    public List<SyllableData> Syllables = [];

    /// <summary>The name as letter keys, one for each written character.</summary>
    public List<string> Letters = [];
}

public sealed class MultiLangCharactersDictionary : SerializableDictionaryBase<OrunAppUILang, CharactersData>;

/// <summary>A pictured character, with its data in the languages that use it.</summary>
public class Character(CharacterType characterType, string templateName, int index, MultiLangCharactersDictionary characterData) : ICloneable
{
    public CharacterType CharacterType = characterType;
    public string TemplateName = templateName;
    public int Index = index;
    public MultiLangCharactersDictionary CharacterData = characterData;

    public bool IsLangAvailable => CharacterData.ContainsKey(InterfaceLanguage.Current);
    public CharactersData Value => CharacterData[InterfaceLanguage.Current];

    public int LetterIndex => Value.LetterIndex;
    public string TranslatedName => Value.TranslatedName;
    public Color Color => Value.Color;
    public List<string> ByLetters => Value.Letters;

    public int GlobalIndex => Index;
    public CharacterType GetCharacterType => CharacterType;
    public MultiLangCharactersDictionary AllData => CharacterData;

    /// <summary>The drawing in the current language: <see cref="CharactersData.OtherDrawing"/> or else <see cref="TemplateName"/>.</summary>
    public string GetTemplateName => CharacterData.GetValueOrDefault(InterfaceLanguage.Current)?.OtherDrawing ?? TemplateName;

    public List<string> BySyllables() => Value.Syllables.ConvertAll(s => s.Syllable);
    public List<string> ByTranscription() => Value.Syllables.ConvertAll(s => s.Transcription);

    /// <summary>The same character: copied lists share their entries.</summary>
    public virtual object Clone() => this;
}

public static class ListExtensions
{
    public static List<T> Duplicate<T>(this List<T> list) where T : ICloneable => list.ConvertAll(item => (T)item.Clone());
}
