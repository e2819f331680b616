namespace Pexil.Testing;

/// <summary>A cloud platform whose remote values the test names; to be set before the game starts.</summary>
public sealed class GivenRemoteValues(Dictionary<string, string> values) : ICloudPlatform, ICloudConfigService
{
    private readonly LocalCloudPlatform local = new();

    public ICloudConfigService Config => this;
    public ICloudAnalyticsService Analytics => local.Analytics;
    public FetchInfo Info => new(LastFetchStatus.Success, FetchFailureReason.None, default, default);
    public IReadOnlyCollection<string> Keys => values.Keys;
    public Task<DependencyStatus> CheckDependencies() => local.CheckDependencies();
    public void SetUserProperty(string name, string? value) { }
    public Task Fetch(TimeSpan cacheExpiration) => Wait.NextFrame();
    public Task Activate() => Task.CompletedTask;
    public CloudValue GetValue(string name) => new(values[name]);
}
