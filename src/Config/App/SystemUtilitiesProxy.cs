namespace Pexil.Config;

/// <summary>What the toolkit asks of the device.</summary>
public static class SystemUtilitiesProxy
{
    public static bool AppIsInstalled(string urlApp) => Device.InstalledApps.Contains(urlApp);

    /// <summary>No program is ever started by an id: the wish is logged.</summary>
    public static void OpenApp(string urlApp, bool checkIsInstalled) => Report.Plain($"SysUtilsProxy: OpenApp: can not open app: {urlApp}".WithTime());

    public static long FreeDiskSpace => Device.FreeDiskSpace;
    public static int ApiLevel => Device.ApiLevel;
    public static float Dpi => Device.Dpi;

    /// <summary>The diagonal in inches.</summary>
    public static float ScreenSize => MathF.Sqrt((float)Screen.Width * Screen.Width + (float)Screen.Height * Screen.Height) / Dpi;

    public static bool IsTV => Device.IsTelevision;

    /// <summary>The offered language that the device's locales ask for, else the default.</summary>
    public static OrunAppUILang GetPreferredAppLanguage(IReadOnlyCollection<OrunAppUILang>? supportedLanguages, OrunAppUILang defaultLanguage)
    {
        if (supportedLanguages is null or { Count: 0 }) return defaultLanguage;
        var tags = new List<string> { defaultLanguage.ToBCP47Tag() };
        foreach (var language in supportedLanguages)
            if (language != OrunAppUILang.none) tags.Add(language.ToBCP47Tag());
        var preferred = ApplyLanguageFallbackLogic(GetNativePreferredAppLanguage(tags), tags).ConvertBCP47TagToOrunAppLanguage(OrunAppUILang.none);
        return preferred != OrunAppUILang.none && supportedLanguages.Contains(preferred) ? preferred : defaultLanguage;
    }

    /// <summary>The first locale whose base language is offered, else the first of all.</summary>
    internal static string? GetNativePreferredAppLanguage(IReadOnlyList<string> languageTags)
    {
        var bases = languageTags.Select(Base).ToHashSet(StringComparer.OrdinalIgnoreCase);
        return Device.Locales.FirstOrDefault(l => bases.Contains(Base(l))) ?? Device.Locales.FirstOrDefault();
    }

    internal static string ApplyLanguageFallbackLogic(string? chosenLanguage, IReadOnlyList<string> supportedLanguages)
    {
        if (string.IsNullOrEmpty(chosenLanguage)) return supportedLanguages[0];
        if (supportedLanguages.Contains(chosenLanguage)) return chosenLanguage;
        var language = Base(chosenLanguage);
        if (language == "zh")
        {
            if (chosenLanguage.Split('-') is [_, var script, _])
                return script switch { "Hans" => "zh-CN", "Hant" => "zh-TW", _ => supportedLanguages[0] };
            return supportedLanguages[0];
        }

        if (supportedLanguages.Contains(language)) return language;
        return supportedLanguages.Where(t => t.StartsWith(language, StringComparison.OrdinalIgnoreCase)).Order(StringComparer.Ordinal).FirstOrDefault()
            ?? supportedLanguages[0];
    }

    private static string Base(string tag) => tag.Split('-')[0];
}
