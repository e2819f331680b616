using System.Reflection;

namespace Pexil.Foundation;

/// <summary>A component that names itself the instance whenever it wakes or is enabled; see <see cref="SceneSingletonAttribute"/>.</summary>
public abstract class SceneSingleton<T> : Component where T : SceneSingleton<T>
{
    private static readonly SceneSingletonAttribute Options = typeof(T).GetCustomAttribute<SceneSingletonAttribute>() ?? new();
    private static T? instance;
    private static bool wasSearched;

    static SceneSingleton() => Statics.Begin(() =>
    {
        instance = null;
        wasSearched = false;
    });

    /// <summary>Null, if there is none and none may be made, and once the game ends.</summary>
    public static T? Instance
    {
        get
        {
            if (Stage.IsQuitting) return null;
            if (!instance.IsLive()) FindOrCreate();
            return instance.Live();
        }
        set
        {
            if (Stage.IsQuitting) return;
            wasSearched = false;
            if (value == instance) return;
            if (instance.IsLive() && value.IsLive())
                Report.Error("{0} instance already exists!\nCurrent: {1}\nNew: {2}", typeof(T), ObjectInfo(instance), ObjectInfo(value));
            else instance = value.Live();
        }
    }

    protected override void Wake() => Instance = (T)this;

    protected override void Enabled() => Instance = (T)this;

    private static void FindOrCreate()
    {
        if (!wasSearched)
        {
            instance = SceneObjects.Any<T>(!Options.OnlyActive);
            wasSearched = true;
        }

        if (instance.IsLive() || !Options.AutoCreate) return;
        wasSearched = false;
        var host = new SceneObject(typeof(T).FullName!);
        instance = (T)host.Add(typeof(T));
        if (Options.DontDestroyOnLoad) host.SurviveScenes();
    }

    private static string ObjectInfo(T component) => $"{component.Owner.Scene.Name}/{component.Transform.GetHierarchyPath()}";
}
