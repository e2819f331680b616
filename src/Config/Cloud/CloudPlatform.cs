using System.Globalization;

namespace Pexil.Config;

/// <summary>Whether all that the cloud platform needs is there: 0 means yes, any other value names what is missing.</summary>
public enum DependencyStatus { Available = 0, Unavailable = 1 }

public enum LastFetchStatus { Success = 0, Failure = 1, Pending = 2 }

public enum FetchFailureReason { None = 0, Throttled = 1, Error = 2 }

public readonly record struct FetchInfo(LastFetchStatus Status, FetchFailureReason Reason, DateTime ThrottledUntil, DateTime FetchTime);

/// <summary>The outside service of remote values and analytics, as far as the game uses it. Its tasks end on the main thread.</summary>
public interface ICloudPlatform
{
    Task<DependencyStatus> CheckDependencies();
    void SetUserProperty(string name, string? value);
    ICloudConfigService Config { get; }
    ICloudAnalyticsService Analytics { get; }
}

public interface ICloudConfigService
{
    Task Fetch(TimeSpan cacheExpiration);
    FetchInfo Info { get; }
    Task Activate();
    IReadOnlyCollection<string> Keys { get; }

    CloudValue GetValue(string name);
}

/// <summary>A remote value. Each reading fails if the text does not fit it.</summary>
public readonly record struct CloudValue(string Text)
{
    public long Integer => long.Parse(Text, CultureInfo.InvariantCulture);

    // Without separators of thousands: "0,5" is no five.
    public double Number => double.Parse(Text, NumberStyles.Float, CultureInfo.InvariantCulture);

    public bool Flag => Text.ToLowerInvariant() switch
    {
        "1" or "true" or "t" or "yes" or "y" or "on" => true,
        "0" or "false" or "f" or "no" or "n" or "off" or "" => false,
        _ => throw new FormatException($"'{Text}' is neither true nor false"),
    };
}

public interface ICloudAnalyticsService
{
    void SetCollectionEnabled(bool enabled);
    void LogEvent(string name, IReadOnlyList<(string Name, object Value)> parameters);
}

public static class CloudPlatform
{
    static CloudPlatform() => Statics.Begin(() => Current = new LocalCloudPlatform());

    public static ICloudPlatform Current { get; set; } = null!;
}
