using Newtonsoft.Json.Linq;
using Pexil.Engine;
using Xunit;

namespace Pexil.Alphabet.Tests;

public class VoicesTests
{
    [Fact]
    public void The_main_character_has_every_line_in_every_language()
    {
        var lines = WordsTests.All.Select(row => row.Data).ToDictionary(
            lang => lang, lang => JObject.Parse(File.ReadAllText(Assets.File("texts", $"voices/{lang}")!)).ToObject<Dictionary<string, string>>()!);
        var clips = lines[Foundation.OrunAppUILang.en].Keys.ToHashSet();
        Assert.All(lines.Values, own => Assert.Equal(clips, own.Keys.ToHashSet()));
        Assert.All(lines.Values, own => Assert.Equal(own.Count, own.Values.Where(text => text.Trim().Length > 3).Distinct().Count()));
    }
}
