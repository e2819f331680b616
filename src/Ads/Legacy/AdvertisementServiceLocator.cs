namespace Pexil.Ads;

/// <summary>For older code that the container does not reach.</summary>
public static class AdvertisementServiceLocator
{
    private static readonly Dictionary<Type, object?> Services = [];

    static AdvertisementServiceLocator() => Statics.Begin(Services.Clear);

    public static void Register<T>(T service) => Services[typeof(T)] = service;

    public static void Configure<T>(IOptions<T> options) where T : class => Register(options);

    public static T? ServiceFor<T>() =>
        Services.TryGetValue(typeof(T), out var service) ? (T?)service : throw new KeyNotFoundException($"Service {typeof(T)} not found in service locator store");

    public static void RegisterForGroup<T>(T service)
    {
        if (Services.GetValueOrDefault(typeof(T)) is not List<T> group) Services[typeof(T)] = group = [];
        group.Add(service);
    }

    public static List<T> ServicesFor<T>() => Services.GetValueOrDefault(typeof(T)) as List<T> ?? [];
}

public sealed class OutdatedSystemInstaller(IAdService adService, ICommonAdSettings settings, IAdvertisementEventsService eventsService) : IInitializable
{
    public void Initialize()
    {
        AdvertisementServiceLocator.Register(adService);
        AdvertisementServiceLocator.Register(settings);
        AdvertisementServiceLocator.Register(eventsService);
    }
}

public interface IObsoleteAdService
{
    IAdService DefaultInstance { get; }
}

public sealed class ObsoleteAdService : GlobalSingletonBehaviourDI<ObsoleteAdService>, IObsoleteAdService
{
    public IAdService DefaultInstance { get; private set; } = null!;

    [Inject]
    public void Construct(IAdService adService) => DefaultInstance = adService;
}

public sealed class ApplicationLifetimeListener
{
    public event Action<bool>? ApplicationPauseChanged;

    public void Pause() => ApplicationPauseChanged?.Invoke(true);
    public void Resume() => ApplicationPauseChanged?.Invoke(false);
}
