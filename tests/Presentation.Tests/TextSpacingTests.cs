namespace Pexil.Presentation.Tests;

public sealed class TextSpacingTests : GameTest
{
    [Theory]
    [InlineData("zh-CN", 4, 4)]
    [InlineData("ja", 4, 4)]
    [InlineData("ru", -8, 0)]
    public void A_text_takes_the_spacing_of_its_language(string language, float lines, float letters)
    {
        Asset("templates/Label.json", """{ "name": "Label", "TextRenderer": { "LineSpacing": 1, "LetterSpacing": 1 }, "AsianLanguagesText": { "text": "." } }""");
        TypeTable.Register(typeof(AsianLanguagesText).Assembly);
        var label = Assets.Need<SceneObject>("Label").Copy();
        Texts.Language = language;
        label.Need<AsianLanguagesText>().TryApplyAsianSpacing();
        Assert.Equal((lines, letters), (label.Need<TextRenderer>().LineSpacing, label.Need<TextRenderer>().LetterSpacing));
    }
}
