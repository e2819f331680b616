using System.Globalization;

namespace Pexil.Foundation;

/// <summary>Enumerations as texts, and the toolkit's own ones beside those of the device.</summary>
public static class EnumExtensions
{
    /// <summary>Wherever it runs, the game counts as a phone's.</summary>
    public static OrunAppPlatform Platform => DevicePlatform.Android.ToOrunAppPlatform();

    /// <summary>The member's name; null for a value without one.</summary>
    public static string? ConvertToString<T>(this T value) where T : struct, Enum => Enum.GetName(value);

    /// <summary>By exact name or number; fails for any other text.</summary>
    public static T ConvertToEnum<T>(this string text) where T : struct, Enum => Enum.Parse<T>(text);

    public static T ConvertToEnum<T>(this string? text, T defaultValue) where T : struct, Enum
    {
        if (string.IsNullOrEmpty(text)) return defaultValue;
        try
        {
            return text.ConvertToEnum<T>();
        }
        catch (Exception e) when (e is ArgumentException or OverflowException)
        {
            Report.Plain("Can not convert '{0}' to {1} Message:{2}", text, typeof(T).FullName, e.Message);
            return defaultValue;
        }
    }

    public static OrunAppStore AutoDetect(this OrunAppStore store) => store == OrunAppStore.std ? OrunAppStore.google : store;

    public static OrunAppPlatform ToOrunAppPlatform(this DevicePlatform platform) => platform switch
    {
        DevicePlatform.IOS => OrunAppPlatform.ios,
        DevicePlatform.Android => OrunAppPlatform.android,
        DevicePlatform.StoreApp => OrunAppPlatform.wsa,
        DevicePlatform.TvOS => OrunAppPlatform.tvos,
        _ => OrunAppPlatform.editor,
    };

    /// <summary>The language as a tag such as "en-GB".</summary>
    public static string ToBCP47Tag(this OrunAppUILang language) => language switch
    {
        OrunAppUILang.none => "en",
        OrunAppUILang.zh => "zh-CN",
        // Regional members are a language and a country in one name.
        _ => language.ToString() is { Length: 4 } name ? $"{name[..2]}-{name[2..]}" : language.ToString(),
    };

    public static string ToXCodeLocalIdentifier(this OrunAppUILang language) => language.ToBCP47Tag().Replace('-', '_');

    public static OrunAppUILang ConvertBCP47TagToOrunAppLanguage(this string? tag, OrunAppUILang defaultLanguage) =>
        tag == "zh-CN" ? OrunAppUILang.zh : tag?.Replace("-", "").ConvertToEnum(defaultLanguage) ?? defaultLanguage;

    public static string ToISO639_1(this OrunAppUILang language) => language == OrunAppUILang.none ? "uni" : language.ToString();

    /// <summary>The interface language for the device's; <see cref="OrunAppUILang.none"/>, if the game does not speak it.</summary>
    public static OrunAppUILang ToOrunAppUILang(this CultureInfo systemLanguage)
    {
        switch (systemLanguage.TwoLetterISOLanguageName)
        {
            case "be": return OrunAppUILang.ru;
            case "zh": return systemLanguage.Name.Contains("Hant") || systemLanguage.Parent.Name == "zh-Hant" ? OrunAppUILang.zhTW : OrunAppUILang.zh;
            case "hi" or "id" or "ms": return OrunAppUILang.none;
            case var name: return Enum.TryParse<OrunAppUILang>(name, out var language) ? language : OrunAppUILang.none;
        }
    }
}
