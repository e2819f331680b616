using static Pexil.Alphabet.DefaultsContainer;
using static Pexil.Foundation.OrunAppUILang;

namespace Pexil.Alphabet.Tests;

public class TablesTests
{
    [Fact]
    public void The_telling_rows_come_out_of_the_files()
    {
        (IReadOnlyDictionary<int, string> Table, int Row, string Text)[] rows =
        [
            (Characters_Text_Ru, 1, "АКУЛА"), (Characters_Test_En, 1, "SHARK"), (Characters_Test_De, 1, "HAI"), (Characters_Test_Fr, 1, "REQUIN"),
            (Characters_Test_Es, 1, "TIBURÓN"), (Characters_Test_Pt, 1, "TUBARÃO"), (Characters_Test_It, 1, "SQUALO"), (Characters_Test_Tr, 1, "***"),
            (Characters_Test_Uk, 1, "АКУЛА"), (Characters_Text_Ru, 28, "ПОДЪЁМНЫЙ КРАН"), (Characters_Text_Ru, 48, ""), (Characters_Test_En, 48, "X-RAY FISH"),
            (Characters_Test_Uk, 23, "ХОМ'ЯК"), (Characters_Test_Fr, 86, "UNAU"), (Characters_Test_Uk, 86, "ҐАВА"),

            (Spelling_RU, 1, "A_K_U'_L'_A"), (Spelling_RU, 28, "P'_O_D'_''_YO_M_H_Y'_J'_ _K_P_A_H"), (Spelling_EN, 48, "X_-_R_A_Y_ _F_I_S_H"),
            (Spelling_DE, 6, "W_A_S_C_H_B_A.._R"), (Spelling_FR, 3, "H_E''_L_I_C_O_P_T_E._R_E"), (Spelling_PT, 40, "A'_G_U_A_-_V_I_V_A"),
            (Spelling_TR, 13, "K_U_R_B_A_G^_A"), (Spelling_UK, 23, "X_O_M_|_YA_K"),

            (unitSyllables_RU, 12, "K/O_SH_K/A"), (SoundSpellingEN, 12, "C_A_T"), (SoundSpellingDE, 12, "K/A/T_Z/E"), (SoundSpellingFR, 12, "C/H/A/T"),
            (SoundSpellingUK, 12, "K/I/SH_K/A"), (unitSyllables_RU, 1, "A_K/U'_L'/A"), (SoundSpellingEN, 1, "S/H_A/R_K"), (SoundSpellingFR, 60, "X/Y_L/O_P/H/O/N/E"),
            (SoundSpellingEN, 48, "X_-_R_A/Y_ _F_I_S/H"), (SoundSpellingUK, 23, "X/O/M/|_YA/K"),

            (TranskriptionEN, 12, "K_AE_T"), (TranskriptionDE, 12, "KAT_ZE"), (TranskriptionFR, 12, "CHAT"), (TranskriptionUK, 12, "KISH_KA"),
            (TranskriptionEN, 1, "SH_AR_K"), (TranskriptionFR, 60, "XY_LO_PHO_NE"), (TranskriptionEN, 48, "EHKS_-_R_EY_ _F_IH_SH"),

            (AlphabetRU, 3, "B"), (AlphabetSmallRU, 3, "v_ru"), (AlphabetUK, 13, "I~"), (AlphabetDE, 30, "S.."), (AlphabetTR, 12, "I.."),
            (PersesListRU, 12, "12_47_36_38_71"), (PersesListUK, 15, "12_24_36_83_53"), (PersesListDE, 11, "36_28_12_71_32"), (PersesListTR, 24, "9_38_35_68_32"),
        ];
        Assert.Equal(rows.Select(r => (r.Row, r.Text)), rows.Select(r => (r.Row, r.Table[r.Row])));
    }

    [Fact]
    public void Every_table_is_complete()
    {
        IReadOnlyDictionary<int, string>[] byCharacter =
        [
            Characters_Text_Ru, Characters_Test_En, Characters_Test_De, Characters_Test_Fr, Characters_Test_Es, Characters_Test_Pt, Characters_Test_It,
            Characters_Test_Tr, Characters_Test_Uk, Spelling_RU, Spelling_EN, Spelling_DE, Spelling_FR, Spelling_ES, Spelling_PT, Spelling_IT, Spelling_TR,
            Spelling_UK, unitSyllables_RU, SoundSpellingEN, SoundSpellingDE, SoundSpellingFR, SoundSpellingUK, TranskriptionEN, TranskriptionDE, TranskriptionFR, TranskriptionUK,
        ];
        IReadOnlyDictionary<int, int>[] colors =
            [Text_Color_ru, Text_Color_en, Text_Color_de, Text_Color_fr, Text_Color_es, Text_Color_pt, Text_Color_it, Text_Color_tr, Text_Color_uk];

        // Numbers that no character has are in them too.
        var last = Characters.Keys.Max();
        Assert.All(byCharacter, table => Assert.Equal(Enumerable.Range(1, last), table.Keys));
        Assert.All(colors, table => Assert.Equal(Enumerable.Range(1, last + 1), table.Keys));
        Assert.Equal([-1, 26, 33, 26, 27, 21, 26, 30, 26, 29, 33], ((OrunAppUILang[])[none, en, ru, fr, es, it, pt, de, zh, tr, uk]).Select(Length));
    }

    [Fact]
    public void Colours_follow_the_walk_through_the_letters()
    {
        int[] russian = Walk(PersesListRU, Text_Color_ru), english = Walk(PersesListEN, Text_Color_en);
        Assert.Equal(Enumerable.Range(1, russian.Length), russian);
        Assert.Equal(Enumerable.Range(0, english.Length), english);
        Assert.Equal([-1, -1, 32, Text_Color_ru[12], 32], [Text_Color_ru[94], Text_Color_en[94], Text_Color_uk[94], Text_Color_uk[12], Text_Color_uk[41]]);
        Assert.Equal([Text_Color_en[1] % TextColors.Count, 1, 1, -1], [GetTextColor(1, en), GetTextColor(2, zh), GetTextColor(1, uk), GetTextColor(1, none)]);

        static int[] Walk(IReadOnlyDictionary<int, string> letters, IReadOnlyDictionary<int, int> colours) =>
            [.. letters.Values.SelectMany(numbers => numbers.Split('_')).Select(number => colours[int.Parse(number)])];
    }

    [Theory]
    [InlineData("A_B", "A", "B")]
    [InlineData("A__B", "A", "", "B")]
    [InlineData("_A", "", "A")]
    [InlineData("AB_", "AB_")]
    [InlineData("")]
    public void Words_are_divided_at_separators(string word, params string[] pieces) => Assert.Equal(pieces, DivideWordToLetters(word, '_'));

    [Fact]
    public void Look_ups_outside_the_tables_are_answered_or_clamped()
    {
        Assert.Equal(["z", "a", "", "v_ru", "b"], [SmallLetterKey(40, en), SmallLetterKey(0, en), SmallLetterKey(5, none), SmallLetterKey(3, ru), SmallLetterKey(3, uk)]);
        Assert.Equal(["S", "H", "A", "R", "K"], GetSpellingPatternByCharacterIndex(0, en));
        Assert.Equal(["S", "H", "A", "R", "K"], GetSpellingPatternByCharacterIndex(200, en));
        Assert.Empty(GetSpellingPatternByCharacterIndex(1, none));
        Assert.Equal([1, 6, -1], [GetLetterIndexByCharacterIndex("46", ru), GetLetterIndexByCharacterIndex("6", ru), GetLetterIndexByCharacterIndex("41", ru)]);
    }

    [Theory]
    [InlineData("''", ru, "Ъ")]
    [InlineData("'", ru, "Ь")]
    [InlineData("'", uk, "Ь")]
    [InlineData("O..", de, "Ö")]
    [InlineData("N~", fr, "Ñ")]
    [InlineData("", en, "")]
    [InlineData("", uk, null)]
    [InlineData("A..", en, null)]
    public void Keys_turn_into_letters(string key, OrunAppUILang lang, string? letter) =>
        Assert.Equal(letter, LanguagesLetterConverter.GetLettersTranslation(key, lang));

    [Fact]
    public void Russian_reading_words_have_keys_of_their_own()
    {
        using var world = new World(ru);
        Assert.Equal(["CAT_SHE", "CAT"], [LanguagesWordsConverter.GetWordTranslation("КОШКА"), LanguagesWordsConverter.GetWordTranslation("CAT")]);
        Assert.Equal(397, LanguagesWordsConverter.wordsListRu.Values.Distinct().Count());
        world.Language = uk;
        Assert.Equal("КОШКА", LanguagesWordsConverter.GetWordTranslation("КОШКА"));
    }
}
