namespace Pexil.Ads;

/// <summary>What is told with every event of an ad. All listeners get the same object.</summary>
public class AdEventArgs(string adId, string networkName, string uniqueId, string message) : EventArgs
{
    public AdEventArgs(string message) : this("", "", "", message) { }

    /// <summary>The ad unit's.</summary>
    public string AdId => adId;

    /// <summary>Why something failed; otherwise empty.</summary>
    public string Message => message;

    public string UniqueId => uniqueId;
    public string NetworkName => networkName;

    /// <summary>When the ad was asked for, in ticks of the clock in UTC; 0 if nobody said.</summary>
    public long TimeFromRequest { get; set; }

    /// <summary>When this was reported, on the same clock.</summary>
    public long RealtimeSinceStartup { get; set; } = Clock.UtcNow.Ticks;
}

/// <summary>An ad has been paid for.</summary>
public sealed class RevenueAdEventArgs(string adId, string networkName, string uniqueId, string message) : AdEventArgs(adId, networkName, uniqueId, message)
{
    public RevenueAdEventArgs(string message) : this("", "", "", message) { }

    public string CurrencyCode { get; set; } = "";

    /// <summary>As the network gave it.</summary>
    public double Revenue { get; set; }

    public string? CountryCode { get; set; }
    public string Precision { get; set; } = "";
}
