using System.Globalization;
using static Pexil.Foundation.OrunAppUILang;

namespace Pexil.Alphabet.Tests;

public class QueriesTests
{
    [Fact]
    public void Letters_are_found_by_place_key_and_small_form()
    {
        using var world = new World();
        var letters = world.Letters;

        Assert.Equal([1, -1], [letters.GetIndexBy("a"), letters.GetIndexBy("Ж")]);
        Assert.Equal(1, letters.LetterDataBy("_a")!.LetterIndex);
        Assert.Null(letters.LetterDataBy(27));
        Assert.Equal([12, 14, 36, 35, 53], letters.GetCharactersBy("C").Select(c => c.Index));
        Assert.Empty(letters.GetCharactersBy("c"));
        Assert.Equal([true, false, false], [letters.IsSmallLetterOf("A", "_a"), letters.IsSmallLetterOf("A", "A"), letters.IsSmallLetterOf("SHH", "_shh")]);
        Assert.Equal(["C_12", "C_14", "C_36", "C_35", "C_53"], letters.GetAllGameCharacters().Where(name => name[0] == 'C'));
        Assert.Equal(19, letters.GetLetterIndexFromAllCharacterList((int)CharacterType.Shark));

        var all = letters.GetAllowedCharacters(null);
        Assert.Equal(Enumerable.Range(1, letters.Length).SelectMany(i => letters.GetCharactersBy(i)), all);
        Assert.Equal(all.Where(c => c.CharacterType != CharacterType.Airplane), letters.GetAllowedCharacters([CharacterType.Airplane]));
    }

    [Fact]
    public void Answers_follow_the_interface_language()
    {
        using var world = new World();
        Assert.Equal("KITTEN", world.Characters.GetTranslatedName(CharacterType.Kitten));
        Assert.Equal(["K", "AE", "T"], world.Characters.GetTranscriptionPattern(CharacterType.Cat));

        world.Language = ru;
        Assert.Null(world.Characters.GetCharacterData(CharacterType.Kitten));
        Assert.Equal(["", "", "-1"], [world.Characters.GetTemplateName(CharacterType.Kitten), world.Characters.GetTranslatedName(41), $"{world.Characters.GetLetterIndex(41)}"]);
        Assert.Equal(["KO", "SH", "KA"], world.Characters.GetTranscriptionPattern(CharacterType.Cat));

        Assert.All([world.Letters.GetCharactersCount(none), world.Characters.AllCharacters.Count], count => Assert.Equal(world.Letters.GetCharactersCount(ru), count));
    }

    /// <summary>Whoever adds a word writes here what is counted now. Nothing else notices one that got lost.</summary>
    [Theory]
    [InlineData(en, 76)]
    [InlineData(zh, 76)]
    [InlineData(de, 71)]
    [InlineData(fr, 67)]
    [InlineData(es, 70)]
    [InlineData(pt, 66)]
    [InlineData(it, 70)]
    [InlineData(tr, 66)]
    [InlineData(uk, 76)]
    [InlineData(ru, 70)]
    public void No_word_has_got_lost(OrunAppUILang language, int words)
    {
        using var world = new World();
        Assert.Equal(words, world.Letters.GetCharactersCount(language));
    }

    [Fact]
    public void Number_86_is_a_sloth_in_French_and_a_crow_in_Ukrainian()
    {
        using var world = new World(fr);
        Assert.Equal("SLOTH", world.Characters.GetTemplateName(86));
        world.Language = uk;
        Assert.Equal("RAVEN", world.Characters.GetTemplateName(86));
        Assert.All(["raven", "sloth"], name => Assert.Equal(CharacterType.Sloth, world.Characters.GetCharacterData(name)!.CharacterType));
    }

    [Fact]
    public void Small_letters_follow_their_own_language_on_any_device()
    {
        foreach (var device in (string[])["tr-TR", "en-US"])
        {
            CultureInfo.CurrentCulture = new(device);
            var alphabets = DefaultsContainer.GetAlphabetDefaults();
            Assert.Equal([("ı", "_i"), ("i", "_i..")], alphabets[tr].Value[10..12].Select(l => (l.LowerLetter.Name, l.LowerLetter.Template)));
            Assert.Equal(("i", "_i"), (alphabets[en].Value[8].LowerLetter.Name, alphabets[en].Value[8].LowerLetter.Template));
            Assert.Equal("ö", alphabets[de].Value[27].LowerLetter.Name);
        }
    }

    [Fact]
    public void Each_letter_is_a_level_and_one_that_fails_costs_no_other()
    {
        using var world = new World();
        Assert.Equal(26, world.Levels.GetLevels().Count);

        world.Letters.GetAlphabet().Value[5].AllowedCharacters = null!;
        var log = ReportLog.Begin();
        Assert.Equal(25, world.Levels.GetLevels().Count);
        Assert.Equal(["index 5"], log.Lines);
    }

    [Fact]
    public void The_letter_being_played_is_kept_as_key_and_place()
    {
        using var world = new World();
        var old = AlphabetsOld.instance;
        old.CurrentPlayableLetter = "B_1";
        Assert.Equal(2, old.CurrentPlayableLetterIndex);
        old.CurrentPlayableLetterIndex = 3;
        Assert.Equal("C", old.CurrentPlayableLetter);
        Assert.Equal(["KOSHKA", "RAVEN", "SLOTH", null], ((string[])["12_3", "86", "94", "CAT"]).Select(old.GetRightNameOfCharacter));

        Assert.Equal(["C", "A", "T"], old.GetSyllablesSpellingPatternByCharacterIndex(12));
        world.Language = ru;
        Assert.Equal(["K/O", "SH", "K/A"], old.GetSyllablesSpellingPatternByCharacterIndex(12));
        Assert.Equal(["KO", "SH", "KA"], old.GetTranscriptionPatternByCharacterIndex(12));
        Assert.Equal(("GREEN", 84), (old.LetterColor["B'"], old.unitSyllables_RU.Count));
    }
}
