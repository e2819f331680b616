namespace Pexil.OlderScenes;

// The binders of the services that stand alone, in the same manner as those in Binders.cs.

public static class ServiceInjectExtensions
{
    public static AssetProviderBinder DiAssetProvider(this Bindings container) => new(container);
    public static AudioServiceBinder DiAudioService(this Bindings container) => new(container);
    public static RoutineRunnerBinder DiRoutineRunner(this Bindings container) => new(container);
    public static SaveLoadServiceBinder DiSaveLoadService(this Bindings container) => new(container);
    public static SceneManagementServicesBinder DiSceneManagement(this Bindings container) => new(container);
    public static TimerServiceBinder DiTimerService(this Bindings container) => new(container);
    public static InternetConnectionBinder DiInternetConnection(this Bindings container) => new(container);
    public static UIServicesBinder DiUIServices(this Bindings container) => new(container);
}

public sealed class AssetProviderBinder(Bindings container)
{
    public AssetProviderBinder BindAssetProvider<T>() where T : class, IAssetProvider
    {
        container.Single<T>().As<IAssetProvider>();
        return this;
    }
}

public sealed class AudioServiceBinder(Bindings container)
{
    public AudioServiceBinder BindAudioService()
    {
        container.Single<AudioService>().WithInterfaces();
        return this;
    }

    public AudioServiceBinder BindAudioSourceFactory()
    {
        container.Single<AudioSourceFactory>().WithInterfaces();
        return this;
    }

    public AudioServiceBinder BindAudioServiceData(AudioServiceData data)
    {
        container.Instance(data).WithInterfaces();
        return this;
    }
}

public sealed class RoutineRunnerBinder(Bindings container)
{
    public RoutineRunnerBinder BindRoutineRunner()
    {
        container.SingleFrom<RoutineRunner, RoutineRunnerFactory>();
        return this;
    }
}

public sealed class SaveLoadServiceBinder(Bindings container)
{
    public SaveLoadServiceBinder BindPrefsSaveLoadService()
    {
        container.Single<PrefsSaveLoadService>().WithInterfaces();
        return this;
    }
}

public sealed class SceneManagementServicesBinder(Bindings container)
{
    public SceneManagementServicesBinder BindSceneLoader<T>() where T : class, ISceneLoader
    {
        container.Single<T>().As<ISceneLoader>();
        return this;
    }

    public SceneManagementServicesBinder BindDefaultSceneLoader() => BindSceneLoader<DefaultSceneLoader>();
}

public sealed class TimerServiceBinder(Bindings container)
{
    /// <summary>Every consumer has a timer of its own.</summary>
    public TimerServiceBinder BindTimerService()
    {
        container.New<TimerService>().As<ITimerService>();
        return this;
    }
}

public sealed class InternetConnectionBinder(Bindings container)
{
    /// <summary>Every consumer has one of its own, and asks it for <see cref="InternetConnectionService.UpdateState"/>.</summary>
    public InternetConnectionBinder BindInternetConnectionService()
    {
        container.Settings<ProbeFile>();
        container.New<InternetConnectionService>().WithInterfaces();
        return this;
    }
}

public sealed class UIServicesBinder(Bindings container)
{
    public UIServicesBinder BindUIViewFactory<TFactory, TView, TViewType, TViewSource>() where TFactory : class, IUIViewFactory<TView, TViewType, TViewSource>
    {
        container.Single<TFactory>().WithInterfaces();
        return this;
    }

    public UIServicesBinder BindViewState<TViewState>() where TViewState : class
    {
        container.Single<TViewState>().WithInterfaces();
        return this;
    }
}
