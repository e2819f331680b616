using System.Globalization;
using System.Text.RegularExpressions;

namespace Pexil.CrossPromo;

/// <summary>Takes the names of packs apart: "google-prefab-farm-ico-a-1-en" is the app "farm", an icon, the code "a-1" and English.</summary>
public static partial class StringUtils
{
    public const string TemplateBundlePrefix = "prefab-";
    internal const string Icon = "ico", Banner = "banner";

    /// <summary>Whether a tag or a code from a document may be part of a name and an address.</summary>
    public static bool IsPlainName(string? text) => text is not null && PlainName().IsMatch(text);

    /// <summary>The place behind the first occurrence; −1 without one.</summary>
    public static int LastLetterInWordIndex(string? sentence, string? word)
    {
        var start = string.IsNullOrEmpty(sentence) || string.IsNullOrEmpty(word) ? -1 : sentence.IndexOf(word, StringComparison.Ordinal);
        return start < 0 ? -1 : start + word!.Length;
    }

    public static string GetAppTag(string name)
    {
        // The letter before the kind is a hyphen.
        var end = name.IndexOf(Icon, StringComparison.Ordinal) - 1;
        if (end < 0) end = name.IndexOf(Banner, StringComparison.Ordinal) - 1;
        return Between(name, TagStart(name), end < 0 ? name.Length : end);
    }

    public static string GetBundleNameWithoutAppTag(string name) => GetAppTag(name) is { Length: > 0 } tag ? name.Replace(tag, "#") : name;

    /// <summary>"farm-ico".</summary>
    public static string GetAppTagAndBundleType(string name) => Between(name, TagStart(name), KindEnd(name) is > 0 and var end ? end : name.Length);

    /// <summary>The language in a pack's name, also if the file's ending stands behind it.</summary>
    public static OrunAppUILang GetLangFromBundleName(string name)
    {
        var end = name.IndexOf(CrossConstants.BundleFileSuffix, StringComparison.Ordinal);
        if (end >= 0) name = name[..end];
        var last = name.LastIndexOf('-');
        return last >= 0 && Enum.TryParse<OrunAppUILang>(name[(last + 1)..], ignoreCase: true, out var language) ? language : OrunAppUILang.none;
    }

    public static string GetBundleLoaderObjectName(string name) => GetBundleLoaderObjectName(GetAppTagAndBundleType(name), GetLangFromBundleName(name));

    public static string GetBundleLoaderObjectName(string appAndType, OrunAppUILang lang) => $"cp_loader_{appAndType}-{LowerName(lang)}";

    public static string GetTemplateObjName(string appTag, OrunAppUILang lang, string bundleType) => $"{appTag}-{bundleType}-{LowerName(lang)}";

    public static string GetIconObjName(string appTag, OrunAppUILang lang) => GetTemplateObjName(appTag, lang, Icon);

    public static string GetBannerObjName(string appTag, OrunAppUILang lang) => GetTemplateObjName(appTag, lang, Banner);

    /// <summary>"farm-ico-a-1-en".</summary>
    public static string GetAnalyticsBundleName(string name) => name[TagStart(name)..];

    /// <summary>The code, "a-1".</summary>
    public static string GetBundleVersion(string name) => KindEnd(name) is > 0 and var end ? Between(name, end + 1, name.LastIndexOf('-')) : "";

    /// <summary>−1 for a code without one, 0 for one that is no number.</summary>
    public static int GetBundleRevisionFromBundleCode(string code) => code.Split('-', StringSplitOptions.RemoveEmptyEntries) is [_, var revision, ..]
        ? int.TryParse(revision, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0
        : -1;

    public static int GetBundleRevisionFromBundleName(string name) => GetBundleRevisionFromBundleCode(GetBundleVersion(name));

    private static int TagStart(string name) => Math.Max(LastLetterInWordIndex(name, TemplateBundlePrefix), 0);

    /// <summary>Behind "ico" or "banner"; −1 without either.</summary>
    private static int KindEnd(string name) => LastLetterInWordIndex(name, Icon) is > 0 and var end ? end : LastLetterInWordIndex(name, Banner);

    // A tag may itself hold the name of a kind; then there is nothing left between.
    private static string Between(string name, int start, int end) => start < end ? name[start..end] : "";

    private static string LowerName(OrunAppUILang lang) => lang.ToString().ToLowerInvariant();

    [GeneratedRegex(@"\A[A-Za-z0-9][A-Za-z0-9._-]*\z", RegexOptions.CultureInvariant)]
    private static partial Regex PlainName();
}
