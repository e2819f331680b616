namespace Pexil.Game;

/// <summary>The introduction's own services. The analytics subscriber comes before the bootstrap, so that it hears of the start.</summary>
public sealed class MetaIntroInstaller : NarvoSceneComponent, IInstaller
{
    public UIContainer UIContainer = null!;
    public IntroAnimator IntroAnimator = null!;
    public MainCharacterParent MainCharacterParent = null!;

    public void Install(Bindings bind)
    {
        bind.Settings<MetaIntroSegment>();
        bind.Single<MetaIntroSubscriber>().WithInterfaces();
        bind.Instance(UIContainer);
        bind.Instance(IntroAnimator);
        bind.Instance(MainCharacterParent);
        bind.Single<MetaIntroLifeCycle>().WithInterfaces();
        bind.Single<MainCharacterMetaIntroCommandsFactory>().As<MainCharacterCommandsFactory>();
        bind.Single<MetaIntroBootstrap>().As<IInitializable>();
    }
}

public sealed class MetaIntroBootstrap(UIContainer uiContainer, UIViewFactory viewFactory, MetaIntroLifeCycle lifeCycle) : IInitializable
{
    public void Initialize()
    {
        viewFactory.Configure(uiContainer.Transform);
        lifeCycle.PlayIntro().Forget();
    }
}
