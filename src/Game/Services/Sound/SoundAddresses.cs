namespace Pexil.Game;

/// <summary>The words by which the game asks for sounds, and where their files lie.</summary>
public static class SoundAddresses
{
    /// <summary>
    /// "Sounds/Letters/en/A", "Syllables" and "Words" are voices, "en/MetaIntro" is a line of the main character,
    /// "Sounds/Snap" and "UI/Sounds/SingleClick" are sounds.
    /// </summary>
    public static string? ToFile(string address) => address.Split('/', 4) switch
    {
        ["Sounds", ("Letters" or "Syllables" or "Words") and var part, var language, var name] =>
            // Chinese children learn the English letters.
            $"{(language == "zh" ? "en" : language)}/{part.ToLowerInvariant()}/{name}",
        ["Sounds", ..] or ["UI", "Sounds", ..] => address.Replace("Sounds/", ""),
        [var language, var line] => $"{language}/lines/{line}",
        _ => null,
    };
}
