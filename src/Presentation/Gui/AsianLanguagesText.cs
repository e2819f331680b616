namespace Pexil.Presentation;

/// <summary>Gives a text the spacing of its language, each time when it is told to: Chinese, Japanese and Korean signs want more room.</summary>
public sealed class AsianLanguagesText : Component
{
    private const int AsianSpacing = 4, DefaultLineSpacing = -8, DefaultCharacterSpacing = 0;

    [Stored] private List<string> asianLanguages = ["Chinese", "Japanese", "Korean"];
    [Stored] private TextRenderer text = null!;

    public void TryApplyAsianSpacing()
    {
        if (ShouldApplyAsianSpacing()) ApplySpacing(AsianSpacing, AsianSpacing);
        else ApplySpacing(DefaultLineSpacing, DefaultCharacterSpacing);
    }

    // A language's name may say more: "Chinese (Simplified)".
    private bool ShouldApplyAsianSpacing() => asianLanguages.Exists(l => Texts.LanguageName.Contains(l, StringComparison.Ordinal));

    private void ApplySpacing(float lineSpacing, float characterSpacing) => (text.LineSpacing, text.LetterSpacing) = (lineSpacing, characterSpacing);
}
