using System.Globalization;
using System.Text;

namespace Pexil.CrossPromo;

/// <summary>How icons and banners move. What was read first holds for the run.</summary>
public static class CPAnimRemoteSettings
{
    private static readonly ILog Log = LogFactory.Create(typeof(CPAnimRemoteSettings), LogConstants.PromoUsageLogAnimation);

    private static (PromoAnimationSettings Settings, bool IsTied, float Proportion)? icon;
    private static PromoAnimationSettings? banner;

    static CPAnimRemoteSettings() => Statics.Begin(() => (icon, banner) = (null, null));

    public static PromoAnimationSettings iconSettings => Icon.Settings;
    public static PromoAnimationSettings bannerSettings => banner ??= ReadBanner();

    /// <summary>Whether an icon moves only while it is seen.</summary>
    public static bool tieIconAnimToVisibility => Icon.IsTied;

    /// <summary>How much of an icon must be on the screen for that, from 0 to 1.</summary>
    public static float visibilityProportion => Icon.Proportion;

    private static (PromoAnimationSettings Settings, bool IsTied, float Proportion) Icon => icon ??= ReadIcon();

    private static (PromoAnimationSettings, bool, float) ReadIcon()
    {
        var values = CPRemoteSettings.ParseStringValue(CPRemoteSettings.GetIconAnimationValue());
        var settings = ParseAnimation(values);
        var isTied = !CPRemoteSettings.TryParseBool(values.GetValueOrDefault("tieToVisibility"), out var tie) || tie;
        var proportion = 0.2f;
        if (isTied && CPRemoteSettings.TryParseInteger(values.GetValueOrDefault("percents"), out var percents)) proportion = Math.Clamp(percents, 1, 100) / 100f;
        Log.Info(() =>
        {
            var text = Describe("icon", settings);
            if (settings.useIntro || settings.useBckg) text.Append(CultureInfo.InvariantCulture, $"   * tie to visibility = {isTied}\n");
            if (isTied && (settings.useIntro || settings.useBckg)) text.Append(CultureInfo.InvariantCulture, $"   * visibility proportion = {proportion}\n");
            return text.ToString();
        });
        return (settings, isTied, proportion);
    }

    private static PromoAnimationSettings ReadBanner()
    {
        var settings = ParseAnimation(CPRemoteSettings.ParseStringValue(CPRemoteSettings.GetBannerAnimationValue()));
        Log.Info(() => Describe("banner", settings).ToString());
        return settings;
    }

    private static PromoAnimationSettings ParseAnimation(Dictionary<string, string> values)
    {
        var settings = new PromoAnimationSettings { useIntro = true, switchDelay = new(0.5f, 0.5f), useBckg = true, bckgDelay = new(1, 3) };
        if (CPRemoteSettings.TryParseBool(values.GetValueOrDefault("intro"), out var intro)) settings.useIntro = intro;
        if (CPRemoteSettings.TryParseBool(values.GetValueOrDefault("bckg"), out var background)) settings.useBckg = background;
        if (!settings.useBckg) return settings;
        if (settings.useIntro && CPRemoteSettings.TryParseInterval(values.GetValueOrDefault("switchDelay"), out var change)) settings.switchDelay = change;
        if (CPRemoteSettings.TryParseInterval(values.GetValueOrDefault("bckgDelay"), out var pause)) settings.bckgDelay = pause;
        return settings;
    }

    private static StringBuilder Describe(string what, PromoAnimationSettings settings)
    {
        var text = new StringBuilder($"{what} settings:\n   * intro = {settings.useIntro}\n");
        if (settings.useIntro && settings.useBckg) text.Append($"   * switch delay = {Interval(settings.switchDelay)}\n");
        text.Append($"   * bckg = {settings.useBckg}\n");
        if (settings.useBckg) text.Append($"   * bckg delay = {Interval(settings.bckgDelay)}\n");
        return text;

        static string Interval(FloatInterval interval) => string.Create(CultureInfo.InvariantCulture, $"[{interval.min}, {interval.max}]");
    }
}
