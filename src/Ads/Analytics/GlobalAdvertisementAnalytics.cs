namespace Pexil.Ads;

/// <summary>Sends the events of ads, and knows the impressions and clicks of all runs together.</summary>
public sealed class GlobalAdvertisementAnalytics(Config.IAnalyticsService analyticsService)
{
    public const string AdImpressionCounterKey = "zkv_ad_number_impression";
    public const string AdBannerClickCounterKey = "zkv_ad_number_click";

    // Counting saves nothing: both counters reach the disk when the local preferences are saved next.

    public static int AdImpressionCounter
    {
        get => LocalPrefs.GetInt(AdImpressionCounterKey);
        set => LocalPrefs.SetInt(AdImpressionCounterKey, value);
    }

    public static int AdBannerClickCounter
    {
        get => LocalPrefs.GetInt(AdBannerClickCounterKey);
        set => LocalPrefs.SetInt(AdBannerClickCounterKey, value);
    }

    public void SendAdImpressionEvent(AdEventArgs args, AdFormatType format, int impressionCounter) => analyticsService.TrackEvent(new AdImpression(
        format.ToString(), args.AdId, impressionCounter, args.UniqueId, args.NetworkName,
        (float)((args.RealtimeSinceStartup - args.TimeFromRequest) / (double)TimeSpan.TicksPerMillisecond)));

    public void SendAdClickEvent(AdEventArgs args, AdFormatType format) =>
        analyticsService.TrackEvent(new AdClick(format.ToString(), args.AdId, args.UniqueId, args.NetworkName));

    public void SendRewardEvent(AdEventArgs args) => analyticsService.TrackEvent(new AdReward());

    public void SendAdImpressionRevenueEvent(object? sender, RevenueAdEventArgs args) => analyticsService.TrackEvent(new AdImpressionRevenue(args));

    /// <summary>All formats count together.</summary>
    public void IncrementImpressionCounter(AdFormatType format)
    {
        if (++AdImpressionCounter == 10) analyticsService.TrackEvent(new Ad10Impressions());
    }

    public void IncrementClickCounter()
    {
        var clicks = ++AdBannerClickCounter;
        if (clicks == 3) analyticsService.TrackEvent(new Ad3Clicks());
        else if (clicks == 5) analyticsService.TrackEvent(new Ad5Clicks());
    }
}
