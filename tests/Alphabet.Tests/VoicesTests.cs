using Pexil.Voices;

namespace Pexil.Alphabet.Tests;

public class VoicesTests : GameTest
{
    [Fact]
    public void The_main_character_has_every_line_in_every_language()
    {
        var lines = Script.Languages.ToDictionary(lang => lang, lang => Script.Read(lang.ToString()).ToObject<Dictionary<string, string>>()!);
        var clips = lines[OrunAppUILang.en].Keys.ToHashSet();
        Assert.All(lines.Values, own => Assert.Equal(clips, own.Keys.ToHashSet()));
        Assert.All(lines.Values, own => Assert.Equal(own.Count, own.Values.Where(text => text.Trim().Length > 3).Distinct().Count()));
    }

    /// <summary>A letter and a syllable must be over before the next one follows, 0.8 seconds later.</summary>
    [Fact]
    public void All_that_the_game_may_say_can_be_heard()
    {
        var faults = new List<string>();
        foreach (var saying in Script.Languages.SelectMany(Script.Of))
        {
            var (shortest, longest) = saying.Part switch { Part.Letters or Part.Syllables => (0.3, 0.81), Part.Words => (0.25, 2.5), _ => (0.5, 15) };
            // Chinese children learn the English letters and words.
            if (saying.Language == OrunAppUILang.en && saying.Part != Part.Lines && Assets.Find<AudioClip>(saying.Address.Replace("/en/", "/zh/")) is null)
                faults.Add($"{saying.Address} is missing in Chinese");
            var length = Assets.Find<AudioClip>(saying.Address)?.Length;
            if (length is null) faults.Add($"{saying.Address} is missing: {saying.Written}");
            else if (length < shortest || length > longest) faults.Add($"{saying.Address} lasts {length:0.00} s: {saying.Written}");
        }

        Assert.Empty(faults);
    }

    [Fact]
    public void No_two_voices_share_a_file_where_capitals_do_not_count() =>
        Assert.Empty(Script.Languages.SelectMany(Script.Of).GroupBy(s => s.File.ToLowerInvariant()).Where(same => same.Count() > 1).Select(same => same.Key));
}
