using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>The interface's texts by key, in the current language; from assets/texts/ui.</summary>
public static class Texts
{
    private static readonly Dictionary<string, JObject> Packs = [];
    private static string language = "en";

    static Texts() => Statics.OnReset(() =>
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
    public static string Get(string key)
    {
        if ((string?)Pack(language)[key] is { } text) return text;
        if ((string?)Pack("en")[key] is { } english) return english;
        Report.Warning("There is no text '{0}'", key);
        return key;
    }

    private static JObject Pack(string tag)
    {
        if (Packs.TryGetValue(tag, out var pack)) return pack;
        var file = Assets.File("texts", $"ui/{tag}") ?? Assets.File("texts", $"ui/{tag.Split('-')[0]}");
        return Packs[tag] = file is null ? [] : (JObject)SceneFiles.Parse(file);
    }
}
