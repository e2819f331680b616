namespace Pexil.Desktop.Tests;

public class OptionsTests
{
    [Theory]
    [InlineData("--assets /nowhere", "/nowhere/scenes")]
    [InlineData("--scene --tv", "--scene: a value is missing")]
    [InlineData("--data ", "--data: a value is missing")]
    [InlineData("--seconds soon", "--seconds: a value is missing or wrong")]
    [InlineData("--fullscreen", "does not know '--fullscreen'")]
    public void A_word_that_cannot_be_followed_is_answered_with_what_is_wrong(string words, string answer)
    {
        Assert.False(Options.TryRead(words.Split(' '), out _, out var problem));
        Assert.Contains(answer, problem);
    }
}
