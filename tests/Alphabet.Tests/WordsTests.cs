using System.Text.RegularExpressions;

namespace Pexil.Alphabet.Tests;

/// <summary>What a child reads, in every language: no letter may lack its name, its spelling, its sound or its colour.</summary>
public class WordsTests
{
    public static readonly TheoryData<OrunAppUILang> All = [.. DefaultsContainer.AlphabetLanguages];

    [Theory, MemberData(nameof(All))]
    public void Every_character_of_every_letter_can_be_read(OrunAppUILang lang)
    {
        var alphabet = DefaultsContainer.GetAlphabetDefaults()[lang];
        var characters = DefaultsContainer.GetCharacterDefaults();
        var seen = new HashSet<CharacterType>();
        var faults = new List<string>();
        foreach (var letter in alphabet.Value)
        {
            Assert.InRange(letter.AllowedCharacters.Count, 1, 5);
            foreach (var type in letter.AllowedCharacters)
            {
                if (characters.Find(c => c.CharacterType == type) is not { } character)
                {
                    faults.Add($"{lang} {letter.UpperLetter.Name}: no drawing has the number {(int)type}");
                    continue;
                }

                var data = character.CharacterData[lang];
                void Check(bool fine, string fault)
                {
                    if (!fine) faults.Add($"{lang} {letter.UpperLetter.Name} {(int)type} {data.TranslatedName}: {fault}");
                }

                Check(seen.Add(type), "stands under two letters");
                Check(Regex.IsMatch(data.TranslatedName, @"^[\p{L}' -]{2,}$") && !data.TranslatedName.Any(char.IsLower), "no name in capitals");
                Check(data.LetterIndex == letter.LetterIndex && data.LetterName == letter.UpperLetter.Template, "belongs to another letter");
                Check(data.Letters.Count == data.TranslatedName.Length, "spelt with more or fewer letters");
                Check(data.Letters.Contains(letter.UpperLetter.Template) || data.Letters[0][0] == letter.UpperLetter.Template[0], "lacks its letter");
                Check(data.Letters.SequenceEqual(data.Syllables.SelectMany(s => s.Syllable.Split('/'))), "syllables join to another word");
                Check(data.Syllables.All(s => s.Transcription.Length > 0), "a syllable without a reading");
                Check(data.Syllables.All(s => s.Syllable.Split('/').Length <= 7), "a syllable longer than the longest box");
                Check(data.Syllables.All(s => s.Syllable is " " or "-" || AlphabetsOld.instance.LetterColor.ContainsKey(s.Syllable.Split('/')[0])), "a syllable without a colour");
                Check(data.Color.A == 1, "no colour");
            }
        }

        Assert.Empty(faults);
    }
}
