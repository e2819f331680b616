using System.Globalization;
using System.Text.RegularExpressions;

namespace Pexil.Config;

// The rules by which version texts become versions and numbers.
public sealed partial class AppInformation
{
    /// <summary>Four parts, of which the first and the last are at least 1; each carries at most 1 to the next.</summary>
    public static Version GetAppVersion(string text)
    {
        var fallback = new Version(1, 0, 0, 1);
        if (!DigitsAndDots().IsMatch(text)) return fallback;
        if (!Version.TryParse(text, out var version))
        {
            Report.Plain("OvCommonUtils: GetAppVersion: version parsing error!");
            return fallback;
        }

        int major = Math.Max(version.Major, 1), minor = version.Minor, build = Math.Max(version.Build, 0), revision = Math.Max(version.Revision, 1);
        if (revision >= 1000) (revision, build) = (0, build + 1);
        if (build >= 100) (build, minor) = (0, minor + 1);
        if (minor >= 10) (minor, major) = (0, major + 1);
        return new(major, minor, build, revision);
    }

    public static int GetAppBundleCode(Version version) => version.Major * 1000000 + version.Minor * 100000 + version.Build * 1000 + version.Revision;

    public static int GetAppBundleCode(string text) => GetAppBundleCode(GetAppVersion(text));

    public static int GetAssetBundleCode(Version version) => version.Major * 1000 + version.Minor * 100 + version.Build;

    /// <summary>Of three or four whole numbers, without the rules above; 1000 for any other text.</summary>
    public static int GetAssetBundleCode(string text)
    {
        var parts = text.Split('.');
        if (parts.Length is not (3 or 4)) return 1000;
        var numbers = new int[3];
        for (var i = 0; i < 3; i++)
        {
            if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i])) return 1000;
            numbers[i] = Math.Abs(numbers[i]);
        }

        var (major, minor, build) = (numbers[0], numbers[1], numbers[2]);
        if (build >= 100) (build, minor) = (0, minor + 1);
        if (minor > 9) (minor, major) = (0, major + 1);
        return major * 1000 + minor * 100 + build;
    }

    [GeneratedRegex(AppConfig.BundleVersionPattern)]
    private static partial Regex DigitsAndDots();
}
