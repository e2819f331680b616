using static Pexil.Foundation.OrunAppUILang;
using Numbers = System.Collections.Generic.SortedList<int, int>;
using Table = System.Collections.Generic.SortedList<int, string>;

namespace Pexil.Alphabet;

/// <summary>The tables under their own names. A language's file is read when one of its tables is first asked for.</summary>
public static partial class DefaultsContainer
{
    private static readonly Dictionary<OrunAppUILang, LanguageTables> Languages = [];

    /// <summary>The name of each character's drawing.</summary>
    public static Table Characters { get; } = AlphabetTexts.ByNumber("characters", AlphabetTexts.Read("characters")["drawings"]);

    public static IReadOnlyList<Color> TextColors { get; } = Array.ConvertAll([.. AlphabetTexts.Letters["wordColors"]!.Values<string>()], c => Color.Parse(c!));

    public static Table AlphabetRU => Of(ru).Alphabet;
    public static Table AlphabetSmallRU => Of(ru).SmallAlphabet;
    public static Table AlphabetEN => Of(en).Alphabet;
    public static Table AlphabetDE => Of(de).Alphabet;
    public static Table AlphabetFR => Of(fr).Alphabet;
    public static Table AlphabetES => Of(es).Alphabet;
    public static Table AlphabetPT => Of(pt).Alphabet;
    public static Table AlphabetIT => Of(it).Alphabet;
    public static Table AlphabetTR => Of(tr).Alphabet;
    public static Table AlphabetUK => Of(uk).Alphabet;

    public static Table Characters_Text_Ru => Of(ru).Names;
    public static Table Characters_Test_En => Of(en).Names;
    public static Table Characters_Test_De => Of(de).Names;
    public static Table Characters_Test_Fr => Of(fr).Names;
    public static Table Characters_Test_Es => Of(es).Names;
    public static Table Characters_Test_Pt => Of(pt).Names;
    public static Table Characters_Test_It => Of(it).Names;
    public static Table Characters_Test_Tr => Of(tr).Names;
    public static Table Characters_Test_Uk => Of(uk).Names;

    public static Table Spelling_RU => Of(ru).Spelling;
    public static Table Spelling_EN => Of(en).Spelling;
    public static Table Spelling_DE => Of(de).Spelling;
    public static Table Spelling_FR => Of(fr).Spelling;
    public static Table Spelling_ES => Of(es).Spelling;
    public static Table Spelling_PT => Of(pt).Spelling;
    public static Table Spelling_IT => Of(it).Spelling;
    public static Table Spelling_TR => Of(tr).Spelling;
    public static Table Spelling_UK => Of(uk).Spelling;

    public static Table unitSyllables_RU => Of(ru).Syllables;
    public static Table SoundSpellingEN => Of(en).Syllables;
    public static Table SoundSpellingDE => Of(de).Syllables;
    public static Table SoundSpellingFR => Of(fr).Syllables;
    public static Table SoundSpellingUK => Of(uk).Syllables;
    public static Table TranskriptionEN => Of(en).Transcriptions;
    public static Table TranskriptionDE => Of(de).Transcriptions;
    public static Table TranskriptionFR => Of(fr).Transcriptions;
    public static Table TranskriptionUK => Of(uk).Transcriptions;

    public static Table PersesListRU => Of(ru).Characters;
    public static Table PersesListEN => Of(en).Characters;
    public static Table PersesListDE => Of(de).Characters;
    public static Table PersesListFR => Of(fr).Characters;
    public static Table PersesListES => Of(es).Characters;
    public static Table PersesListPT => Of(pt).Characters;
    public static Table PersesListIT => Of(it).Characters;
    public static Table PersesListTR => Of(tr).Characters;
    public static Table PersesListUK => Of(uk).Characters;

    public static Numbers Text_Color_ru => Of(ru).WordColors;
    public static Numbers Text_Color_en => Of(en).WordColors;
    public static Numbers Text_Color_de => Of(de).WordColors;
    public static Numbers Text_Color_fr => Of(fr).WordColors;
    public static Numbers Text_Color_es => Of(es).WordColors;
    public static Numbers Text_Color_pt => Of(pt).WordColors;
    public static Numbers Text_Color_it => Of(it).WordColors;
    public static Numbers Text_Color_tr => Of(tr).WordColors;
    public static Numbers Text_Color_uk => Of(uk).WordColors;

    /// <summary>The drawing of a character in a language whose word means something else; null for all others.</summary>
    internal static string? OtherDrawing(int characterIndex, OrunAppUILang lang) =>
        Find(lang)?.OtherDrawings.GetValueOrDefault(characterIndex);

    /// <summary>Chinese is taught the English alphabet. Languages without one have no tables.</summary>
    internal static LanguageTables? Find(OrunAppUILang lang) =>
        lang == zh ? Of(en) : AlphabetLanguages.Contains(lang) ? Of(lang) : null;

    internal static LanguageTables Of(OrunAppUILang lang)
    {
        if (!Languages.TryGetValue(lang, out var tables)) Languages[lang] = tables = new(lang, Characters.Keys.Max());
        return tables;
    }
}
