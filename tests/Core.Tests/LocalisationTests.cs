namespace Pexil.Core.Tests;

public class LocalisationTests : GameTest
{
    private enum Choice { A, B }

    private enum Twins { One = 1, Also = 1 }

    [Fact]
    public void A_choice_has_a_text_of_its_own()
    {
        var terms = new TermByEnum<Choice>("X");
        Assert.Equal(("texts/PL_X_A", "texts/PL_X_B"), (terms.GetTerm(Choice.A), terms.GetTerm(Choice.B)));
        Assert.Throws<KeyNotFoundException>(() => terms.GetTerm((Choice)7));
        Assert.Throws<ArgumentException>(() => new TermByEnum<Twins>(""));
    }

    [Theory]
    [InlineData(OrunAppUILang.ru, "ru both")]
    [InlineData(OrunAppUILang.en, "en both")]
    [InlineData(OrunAppUILang.de, "en both")]
    public void Only_the_objects_of_a_language_show(OrunAppUILang language, string shown)
    {
        SceneObject en = new("en"), ru = new("ru"), both = new("both");
        var switcher = new SceneObject("switcher") { IsOn = false }.Add<LanguageBasedObjectSwitcher>();
        switcher.DefaultLanguage = OrunAppUILang.en;
        switcher.LocalizedObjects = new() { [OrunAppUILang.en] = new() { Value = [en, both] }, [OrunAppUILang.ru] = new() { Value = [ru, both] } };
        switcher.Apply(language);
        Assert.Equal(shown, string.Join(' ', ((SceneObject[])[en, ru, both]).Where(o => o.IsOn).Select(o => o.Name)));
        switcher.ShowAll();
        Assert.True(en.IsOn && ru.IsOn);
    }

    [Fact]
    public void A_text_is_set_when_it_starts()
    {
        var label = new SceneObject("label").Add<TextRenderer>();
        label.Text = "Level 1 (beta)";
        label.Owner.Add<RemoveTextFromLabel>().TextForReplace = " (beta)";
        label.Owner.Add<EditTextSettingsByLanguage>().Settings = new()
        {
            [OrunAppUILang.none] = new(30, true, 12, 40, 300, 80, false, 5, 7),
            [OrunAppUILang.en] = new() { FontSize = 99 },
        };
        Frames();
        Assert.Equal(("Level 1", 30f, 12f, false), (label.Text, label.FontSize, label.MinSize, label.Wraps));
        Assert.Equal((new Vector2(300, 80), new Vector3(5, 7, 0)), (label.Rectangle.Size, label.Transform.LocalPosition));
        var kept = label.Owner.Need<EditTextSettingsByLanguage>().CurrentTextSettings;
        Assert.Equal((40f, 80f, 7f), (kept.MaxSize, kept.Height, kept.YPosition));
        Assert.True(new TextSettings { Wrapping = true }.IsEmpty);
        Assert.False(new TextSettings { FontSize = 0.1f }.IsEmpty);
        Assert.False(new TextSettings { ChangeSize = true }.Copy().ChangeSize);
    }
}
