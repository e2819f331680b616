namespace Pexil.Game;

/// <summary>Services for code that the container does not reach, such as the actions of graphs.</summary>
public static class GameplayServiceLocator
{
    private static readonly Dictionary<Type, object> Services = [];

    static GameplayServiceLocator() => Statics.Begin(Services.Clear);

    public static void Register<T>(T service, bool overrideIfHas) where T : class
    {
        if (overrideIfHas) Services[typeof(T)] = service;
        else if (!Services.TryAdd(typeof(T), service)) Report.Warning("Service for type {0} already exist", typeof(T));
    }

    /// <summary>Null, and an error in the log, if there is none.</summary>
    public static T? ServiceFor<T>() where T : class
    {
        if (Services.TryGetValue(typeof(T), out var service)) return (T)service;
        Report.Error("Service {0} not found in service locator store", typeof(T));
        return null;
    }
}
