namespace Pexil.Testing;

/// <summary>A cloud platform whose remote values the test names; to be set before the game starts.</summary>
public sealed class GivenRemoteValues(IReadOnlyCollection<string> names, Func<string, string> valueOf) : ICloudPlatform, ICloudConfigService
{
    private readonly LocalCloudPlatform local = new();

    public GivenRemoteValues(Dictionary<string, string> values) : this(values.Keys, name => values[name]) { }

    /// <summary>It has a value for whatever name the game asks.</summary>
    public static GivenRemoteValues ForAnyName(Func<string, string> valueOf) => new(new HashSet<string>([""], EqualityComparer<string>.Create((_, _) => true, _ => 0)), valueOf);

    public ICloudConfigService Config => this;
    public ICloudAnalyticsService Analytics => local.Analytics;
    public FetchInfo Info { get; init; }
    public IReadOnlyCollection<string> Keys => names;
    public Task<DependencyStatus> CheckDependencies() => local.CheckDependencies();
    public void SetUserProperty(string name, string? value) { }
    public Task Fetch(TimeSpan cacheExpiration) => Wait.NextFrame();
    public Task Activate() => Task.CompletedTask;
    public CloudValue GetValue(string name) => new(valueOf(name));
}
