using static Pexil.Foundation.OrunAppUILang;
using Table = System.Collections.Generic.OrderedDictionary<string, string>;

namespace Pexil.Alphabet;

/// <summary>From the key of a letter to the letter as displayed. Each table leads from the displayed letter to its key.</summary>
public static class LanguagesLetterConverter
{
    public static Table AlphabetEn => field ??= WithEmpty(en);
    public static Table AlphabetEs => field ??= WithEmpty(es);
    public static Table AlphabetDe => field ??= WithEmpty(de);
    public static Table AlphabetTr => field ??= WithEmpty(tr);
    public static Table AlphabetRu => field ??= WithEmpty(ru);
    public static Table AlphabetUk => DefaultsContainer.Of(uk).Letters;

    /// <summary>Null for a key that the language lacks.</summary>
    public static string? GetLettersTranslation(string currentName, OrunAppUILang lang)
    {
        foreach (var (displayed, key) in lang == fr ? AlphabetEs : TableOf(lang))
            if (key == currentName) return displayed;
        return null;
    }

    /// <summary>The whole table of the current interface language.</summary>
    public static Table GetLettersTranslation() => TableOf(InterfaceLanguage.Current);

    private static Table TableOf(OrunAppUILang lang) => lang switch
    {
        ru => AlphabetRu,
        es => AlphabetEs,
        de => AlphabetDe,
        tr => AlphabetTr,
        uk => AlphabetUk,
        en or fr or it or pt or zh => AlphabetEn,
        _ => DefaultsContainer.Find(lang)?.Letters ?? AlphabetEn,
    };

    private static Table WithEmpty(OrunAppUILang lang) => new(DefaultsContainer.Of(lang).Letters) { { "", "" } };
}
