namespace Pexil.Game;

/// <summary>The services of one game's scene. The initialisables run in this order.</summary>
public sealed class PexilMiniGameInstaller : Component, IInstaller
{
    public UIContainer UIContainer = null!;
    public GameplayStarter GameplayStarter = null!;
    public LetterFinalContainer LetterFinalContainer = null!;

    /// <summary>Views that open during a game appear in its scene.</summary>
    [Inject]
    public void Construct(UIViewFactory viewFactory) => viewFactory.Configure(UIContainer.Transform);

    public void Install(Bindings bind)
    {
        bind.Instance(GameplayStarter);
        bind.Single<MiniGameLifecycle>();
        bind.Single<MiniGameGameplayServicesRegister>().As<IInitializable>();
        bind.Single<MiniGameBootstrap>().As<IInitializable>();
        bind.SingleFrom<MiniGameFinisher, MiniGameFinisherFactory>().WithInterfaces();
        bind.Single<NextGameArbiter>();
        bind.Single<MetaLetterFinalFactory>();
        bind.Instance(LetterFinalContainer);
        bind.Single<MainCharacterMiniGameCommandsFactory>();
        bind.Single<MiniGameSubscriber>().As<IInitializable>();
        bind.Settings<MetaLetterFinalSegment>();
        bind.Single<MetaLetterFinalSubscriber>().WithInterfaces();
    }
}
