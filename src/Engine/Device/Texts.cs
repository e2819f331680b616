using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>The interface's texts by key, in the current language. Each feature keeps its own in assets/texts/ui/FEATURE/LANGUAGE.json.</summary>
public static class Texts
{
    private static readonly Dictionary<string, Dictionary<string, string>> Packs = [];
    private static string language = null!;

    static Texts() => Statics.Begin(() =>
    {
        Packs.Clear();
        language = "en";
        LanguageChanged = null;
    });

    public static event Action? LanguageChanged;

    /// <summary>By tag: "en", "zh-CN".</summary>
    public static string Language
    {
        get => language;
        set
        {
            if (language == value) return;
            language = value;
            LanguageChanged?.Invoke();
        }
    }

    /// <summary>The language's English name: "Chinese (Simplified)".</summary>
    public static string LanguageName => language switch
    {
        "zh" or "zh-CN" => "Chinese (Simplified)",
        "zh-TW" => "Chinese (Traditional)",
        _ => CultureInfo.GetCultureInfo(language).EnglishName,
    };

    /// <summary>The text of a key; in English if the language lacks it, and the key itself if nobody has it.</summary>
    public static string Get(string key) => Get(key, language);

    /// <summary>The text of a key in any language, by its tag.</summary>
    public static string Get(string key, string language)
    {
        foreach (var tag in (ReadOnlySpan<string>)[language, language.Split('-')[0], "en"])
            if (Pack(tag).TryGetValue(key, out var text)) return text;
        Report.Warning("There is no text '{0}'", key);
        return key;
    }

    private static Dictionary<string, string> Pack(string tag)
    {
        if (Packs.TryGetValue(tag, out var pack)) return pack;
        Packs[tag] = pack = [];
        foreach (var address in Assets.Addresses("texts", "ui/").Where(a => a.EndsWith("/" + tag, StringComparison.Ordinal)))
        {
            foreach (var (key, text) in (JObject)SceneFiles.Parse(Assets.File("texts", address)!))
                if (!pack.TryAdd(key, (string)text!)) Report.Error("'{0}' has the text '{1}', which another feature has too", address, key);
        }

        return pack;
    }
}
