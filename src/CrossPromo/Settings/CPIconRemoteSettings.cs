namespace Pexil.CrossPromo;

/// <summary>When an icon counts as seen.</summary>
public static class CPIconRemoteSettings
{
    public enum BoundsType { Collider = 0, Visual = 1 }

    private static bool isParsed;

    static CPIconRemoteSettings() => Statics.Begin(() =>
    {
        isParsed = enableTestDrawBounds = false;
        visibilityProportion = visibilityMinTime = 0;
        visibilityBoundsType = BoundsType.Collider;
    });

    /// <summary>How much of it is on the screen, from 0 to 1; with 0 no icon is ever reported.</summary>
    public static float visibilityProportion { get; set; }

    /// <summary>In seconds.</summary>
    public static float visibilityMinTime { get; set; }

    public static BoundsType visibilityBoundsType { get; set; }
    public static bool enableTestDrawBounds { get; set; }
    public static bool enableVisibilityAnalytics => visibilityProportion > 0;

    /// <summary>To be called before the icons use the values. The first call holds for the run.</summary>
    public static void ParseAnalyticsKey()
    {
        if (isParsed) return;
        isParsed = true;
        (visibilityProportion, visibilityMinTime, visibilityBoundsType, enableTestDrawBounds) = (0.5f, 1, BoundsType.Visual, false);
        var values = CPRemoteSettings.ParseStringValue(CPRemoteSettings.GetIconAnalyticsValue());
        if (CPRemoteSettings.TryParseInteger(values.GetValueOrDefault("percents"), out var percents)) visibilityProportion = Math.Clamp(percents, 0, 100) / 100f;
        if (CPRemoteSettings.TryParseNumber(values.GetValueOrDefault("minTime"), out var seconds)) visibilityMinTime = seconds;
        if (CPRemoteSettings.TryParseEnum<BoundsType>(values.GetValueOrDefault("bounds"), out var bounds)) visibilityBoundsType = bounds;
        if (Device.IsDevelopment && CPRemoteSettings.TryParseBool(values.GetValueOrDefault("testDrawBounds"), out var draws)) enableTestDrawBounds = draws;
    }
}
