namespace Pexil.Ads;

public interface IAdAnalyticEvent : IAnalyticsEvent;

/// <summary>The part that all have in common: a name, and the values in their order.</summary>
public abstract class AdAnalyticEvent(string action, params (string Name, object? Value)[] values) : IAdAnalyticEvent
{
    public AnalyticsKey Key { get; } = new AdvertisementAnalyticsKey(action);

    public IDictionary<string, object?> ToDictionary() => values.ToDictionary(v => v.Name, v => v.Value);
}

/// <summary>The time is in milliseconds since the ad was asked for.</summary>
public sealed class AdImpression(string format, string unitId, int numberImpression, string impressionId, string source, float time) : AdAnalyticEvent(
    "impression", ("format", format), ("unit_id", unitId), ("number_impression", numberImpression), ("impression_id", impressionId), ("source", source), ("time", time));

public sealed class AdClick(string format, string unitId, string impressionId, string source) : AdAnalyticEvent(
    "click", ("format", format), ("unit_id", unitId), ("impression_id", impressionId), ("source", source));

public sealed class AdImpressionRevenue(RevenueAdEventArgs paid) : AdAnalyticEvent(
    "impression_rev", ("value", (float)paid.Revenue * 1000000f), ("unit_id", paid.AdId), ("precision", paid.Precision), ("impression_id", paid.UniqueId),
    ("source", paid.NetworkName), ("country_code", paid.CountryCode), ("currency_code", paid.CurrencyCode));

public sealed class AdReward() : AdAnalyticEvent("reward", ("true/false", true));

// Each of these once in the life of an installation.

public sealed class Ad10Impressions() : AdAnalyticEvent("10impressions", ("value", 10));
public sealed class Ad3Clicks() : AdAnalyticEvent("3clicks", ("value", 3));
public sealed class Ad5Clicks() : AdAnalyticEvent("5clicks", ("value", 5));
