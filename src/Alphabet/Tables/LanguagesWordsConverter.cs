namespace Pexil.Alphabet;

/// <summary>Short Russian reading words, each with an English key.</summary>
public static class LanguagesWordsConverter
{
    public static OrderedDictionary<string, string> wordsListRu => field ??= AlphabetTexts.ByText(AlphabetTexts.Read("russian-words"));

    /// <summary>The key of a word while the interface speaks Russian; otherwise the word itself.</summary>
    public static string GetWordTranslation(string originName) => InterfaceLanguage.Current == OrunAppUILang.ru ? ConvertToRu(originName) : originName;

    public static string ConvertToRu(string origin) => wordsListRu.GetValueOrDefault(origin, origin);
}
