namespace Pexil.Game;

/// <summary>The words by which the game asks for sounds, and where their files lie.</summary>
public static class SoundAddresses
{
    private static readonly HashSet<string> ReportedMissing = [];

    static SoundAddresses() => Statics.Begin(ReportedMissing.Clear);

    /// <summary>
    /// "Sounds/Letters/en/A", "Syllables" and "Words" are voices, "en/MetaIntro" is a line of the main character,
    /// "Sounds/Snap" and "UI/Sounds/SingleClick" are sounds.
    /// </summary>
    public static string? ToFile(string address) => address.Split('/', 4) switch
    {
        ["Sounds", ("Letters" or "Syllables" or "Words") and var part, var language, var name] =>
            // Chinese children learn the English letters.
            Voice($"{(language == "zh" ? "en" : language)}/{part.ToLowerInvariant()}/{name}"),
        ["Sounds", ..] or ["UI", "Sounds", ..] => address.Replace("Sounds/", ""),
        [var language, var line] when Enum.TryParse<OrunAppUILang>(language, ignoreCase: true, out _) => Voice($"{language}/lines/{line}"),
        _ => null,
    };

    // An animation may have no sound, but a missing voice is a fault: the log names each one once.
    private static string Voice(string address)
    {
        if (Assets.File("voices", address) is null && ReportedMissing.Add(address)) Report.Warning("There is no voice '{0}'", address);
        return address;
    }
}
