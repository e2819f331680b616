using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using Pexil.Alphabet;

namespace Pexil.Game.Tests;

public class TextTests : GamePlay
{
    /// <summary>What a new language still lacks stands here; its words and voices are looked at by the alphabet's tests.</summary>
    [Fact]
    public void Every_language_that_is_offered_is_whole()
    {
        Launcher.Prepare();
        var features = Assets.Addresses("texts", "ui/").Select(a => Path.GetDirectoryName(a)!).Distinct().ToArray();
        var characters = DefaultsContainer.GetCharacterDefaults();
        var missing = new List<string>();
        foreach (var (name, isOffered) in (JObject)JObject.Parse(File.ReadAllText(Assets.File("settings", "AppSettings_android_google")!))["ui"]!["supportedLang"]!)
        {
            if (!(bool)isOffered!) continue;
            var lang = Enum.Parse<OrunAppUILang>(name);
            foreach (var feature in features.Append("voices")) Need("texts", $"{feature}/{lang}", "json");
            Need("pictures", $"menus/flags/{lang}", "svg");
            if (!DefaultsContainer.HasLetters(lang)) Need("texts", $"alphabet/{lang}", "json");
            var hasSyllables = characters.Any(c => c.CharacterData.GetValueOrDefault(lang)?.Syllables.Any(s => s.Syllable.Contains('/')) == true);
            if (hasSyllables == Get<ReadingModeService>().LanguagesWithoutSelectMode.Contains(lang))
                missing.Add($"{lang} {(hasSyllables ? "has syllables, but stands" : "has no syllables, but is not")} in assets/settings/ReadingModeServiceData.json");
        }

        Assert.Empty(missing);

        void Need(string folder, string address, string ending)
        {
            if (Assets.File(folder, address) is null) missing.Add($"assets/{folder}/{address}.{ending}");
        }
    }

    [Fact]
    public void Each_feature_has_the_same_texts_in_all_languages_and_shares_none()
    {
        var features = Assets.Addresses("texts", "ui/").GroupBy(a => Path.GetDirectoryName(a)!).ToArray();
        foreach (var feature in features) Assert.All(feature, language => Assert.Equal(Keys($"{feature.Key}/en"), Keys(language)));
        Assert.Distinct(features.SelectMany(feature => Keys($"{feature.Key}/en")));

        // With the pages to which a text leads.
        static IEnumerable<string> Keys(string address) =>
            JObject.Parse(File.ReadAllText(Assets.File("texts", address)!)).Properties().Select(p => p.Name + string.Concat(Regex.Matches((string)p.Value!, "link=\"\\w+"))).Order();
    }

    [Fact]
    public void No_two_letters_look_alike()
    {
        var letters = (JObject)JObject.Parse(File.ReadAllText(Assets.File("typeface", "pexil")!))["letters"]!;
        // Cyrillic ones may look like Latin ones.
        Assert.Distinct(letters.Properties().Where(l => l.Name[0] < 'Ͱ' && char.IsLetter(l.Name[0])).Select(l => (string)l.Value[1]!));
    }

    [Fact]
    public void Chinese_signs_get_more_room_whenever_their_language_is_chosen()
    {
        Launcher.Prepare();
        var caption = Assets.Need<SceneObject>("UI/rateUsUIView").Copy().FindChild("Title")!.Need<TextRenderer>();
        Assert.Equal(0, caption.LetterSpacing);
        Config.AppState.instance!.CurrentLang = OrunAppUILang.zh;
        Assert.Equal(4, caption.LetterSpacing);
        Config.AppState.instance.CurrentLang = OrunAppUILang.fr;
        Assert.Equal(0, caption.LetterSpacing);
    }
}
