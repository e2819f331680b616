namespace Pexil.Game;

/// <summary>A story's own services. The analytics subscriber comes before the bootstrap, so that it hears of the start.</summary>
public sealed class MetaStoryInstaller : NarvoSceneComponent, IInstaller
{
    public UIContainer UIContainer = null!;
    public MainCharacterParent MainCharacterParent = null!;
    public LetterAnimator LetterAnimator = null!;
    public PresentBoxFitter PresentBoxFitter = null!;

    public void Install(Bindings bind)
    {
        bind.Instance(UIContainer);
        bind.Instance(MainCharacterParent);
        bind.Single<MainCharacterMetaStoryCommandsFactory>();
        bind.Instance(LetterAnimator);
        bind.Single<StoryLetterFactory>();
        bind.Settings<PresentBoxFactoryData>();
        bind.Instance(PresentBoxFitter);
        bind.Single<PresentBoxFactory>();
        bind.Settings<MetaStorySegment>();
        bind.Single<MetaStorySubscriber>().WithInterfaces();
        bind.Settings<PresentsPexilAnimatorData>();
        bind.Single<PresentsPexilAnimator>();
        bind.Single<MetaStoryLifecycle>().WithInterfaces();
        bind.Single<MetaStoryBootstrap>().As<IInitializable>();
    }
}

public sealed class MetaStoryBootstrap(UIContainer uiContainer, UIViewFactory viewFactory, MetaStoryLifecycle lifecycle) : IInitializable
{
    public void Initialize()
    {
        viewFactory.Configure(uiContainer.Transform);
        lifecycle.Start().Forget();
    }
}
