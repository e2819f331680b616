namespace Pexil.Foundation;

/// <summary>A component that is found in the scenes, or made when first asked for. A second one loses its whole object.</summary>
public abstract class GlobalSingletonBehaviour<T> : GlobalSingleton<T> where T : GlobalSingletonBehaviour<T>
{
    private const string RootName = "_autoGlobal_Singleton";

    /// <summary>Found or made if there is none yet. Once the game ends, none is made any more.</summary>
    public static T? instance => Present ?? (Stage.IsQuitting ? null : Load());

    /// <summary>Finds or makes the instance; switches its object on, if asked to.</summary>
    public static bool Run(bool forceActivateObject = false) => Run(instance, forceActivateObject);

    /// <summary>Destroys the instance, with or without its object.</summary>
    public static void Release(bool justComponent = false)
    {
        if (!Registered.IsLive()) return;
        if (justComponent) Registered.Destroy();
        else Registered.Owner.Destroy();
    }

    public static T Load()
    {
        var instance = Search.First<T>() ?? Create();
        instance.Register();
        return instance;
    }

    private static T Create()
    {
        var host = new SceneObject("_autoGlobal_" + typeof(T).Name);
        var component = (T)host.Add(typeof(T));
        var root = Search.Named(RootName);
        if (root is null)
        {
            root = new(RootName);
            root.SurviveScenes();
        }

        host.Transform.SetParent(root.Transform);
        return component;
    }

    private protected override void Refused() => Owner.Destroy();
}
