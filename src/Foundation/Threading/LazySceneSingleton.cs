namespace Pexil.Foundation;

/// <summary>A component that is found in the scenes, or made when first asked for; once destroyed, it does not come back.</summary>
public abstract class LazySceneSingleton<T> : Component where T : LazySceneSingleton<T>
{
    private static T? instance;

    static LazySceneSingleton() => Statics.Begin(() => instance = null);

    public static T Instance
    {
        get
        {
            if (instance.IsLive()) return instance;
            if (instance is not null || Stage.IsQuitting)
                throw new ObjectDisposedException(typeof(T).FullName, "Attempt to get destroyed object.");
            instance = Search.First<T>();
            if (instance is null) return CreateInstance();
            Report.Warning("Object of type " + typeof(T).FullName + "was found and used as instance.");
            return instance;
        }
    }

    private static T CreateInstance()
    {
        var host = new SceneObject("(singleton) " + typeof(T).FullName);
        host.SurviveScenes();
        return instance = (T)host.Add(typeof(T));
    }
}
