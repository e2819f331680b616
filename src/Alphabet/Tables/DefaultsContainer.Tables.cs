using static Pexil.Foundation.OrunAppUILang;
using Numbers = System.Collections.Generic.SortedList<int, int>;
using Table = System.Collections.Generic.SortedList<int, string>;

namespace Pexil.Alphabet;

/// <summary>The tables under their own names. A language's file is read when one of its tables is first asked for.</summary>
public static partial class DefaultsContainer
{
    private static readonly Dictionary<OrunAppUILang, LanguageTables> Languages = [];

    /// <summary>The name of each character's drawing.</summary>
    public static Table Characters { get; } = AlphabetTexts.ByNumber(AlphabetTexts.Read("characters")["drawings"]);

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

    // A word's colour follows its place in the walk through the letters; English counts from 0, and Ukrainian keeps the Russian colours.
    public static Numbers Text_Color_ru => field ??= Colors(ru);
    public static Numbers Text_Color_en => field ??= Colors(en, first: 0);
    public static Numbers Text_Color_de => field ??= Colors(de);
    public static Numbers Text_Color_fr => field ??= Colors(fr);
    public static Numbers Text_Color_es => field ??= Colors(es);
    public static Numbers Text_Color_pt => field ??= Colors(pt);
    public static Numbers Text_Color_it => field ??= Colors(it);
    public static Numbers Text_Color_tr => field ??= Colors(tr);
    public static Numbers Text_Color_uk => field ??= Colors(ru, none: 32);

    /// <summary>The drawing of a character in a language whose word means something else; nothing for all others.</summary>
    internal static string? OtherDrawing(int characterIndex, OrunAppUILang lang) =>
        Find(lang)?.OtherDrawings.GetValueOrDefault(characterIndex);

    /// <summary>Chinese is taught the English alphabet. Languages without one have no tables.</summary>
    private static LanguageTables? Find(OrunAppUILang lang) =>
        lang == zh ? Of(en) : AlphabetLanguages.Contains(lang) ? Of(lang) : null;

    internal static LanguageTables Of(OrunAppUILang lang)
    {
        if (!Languages.TryGetValue(lang, out var tables)) Languages[lang] = tables = new(lang, Characters.Count);
        return tables;
    }

    private static Numbers Colors(OrunAppUILang lang, int first = 1, int none = -1)
    {
        // One entry more than there are characters: number 94 once was one.
        var colors = new Numbers();
        for (var i = 1; i <= Characters.Count + 1; i++) colors.Add(i, none);
        foreach (var index in Of(lang).Walk) colors[index] = first++;
        return colors;
    }
}
