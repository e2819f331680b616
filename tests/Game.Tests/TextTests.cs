using Newtonsoft.Json.Linq;

namespace Pexil.Game.Tests;

public class TextTests : GameTest
{
    [Fact]
    public void Every_feature_speaks_ten_languages_in_texts_of_its_own()
    {
        var features = Assets.Addresses("texts", "ui/").GroupBy(a => Path.GetDirectoryName(a)!).ToArray();
        foreach (var feature in features)
        {
            Assert.Equal(["de", "en", "es", "fr", "it", "pt", "ru", "tr", "uk", "zh"], feature.Select(a => Path.GetFileName(a)!).Order());
            Assert.All(feature, language => Assert.Equal(Keys($"{feature.Key}/en"), Keys(language)));
        }

        Assert.Distinct(features.SelectMany(feature => Keys($"{feature.Key}/en")));

        static IEnumerable<string> Keys(string address) =>
            JObject.Parse(File.ReadAllText(Assets.File("texts", address)!)).Properties().Select(p => p.Name).Order();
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
