namespace Pexil.Game;

/// <summary>The services of the box map.</summary>
public sealed class LobbyInstaller : NarvoSceneComponent, IInstaller
{
    public UIContainer UIContainer = null!;
    public LobbyAspectRatioPresetsSetuper LobbyAspectRatioPresetsSetuper = null!;
    public ConveyorScrollerModules ConveyorScrollerModules = null!;
    public ConveyorScrollerAnimator ConveyorScrollerAnimator = null!;
    public ConveyorScrollerPaginationSettings ConveyorScrollerPaginationSettings = null!;
    public MainCharacterParent MainCharacterParent = null!;

    public void Install(Bindings bind)
    {
        bind.Instance(UIContainer);
        bind.Instance(LobbyAspectRatioPresetsSetuper);
        BindBelt(bind);
        BindCrossPromo(bind);
        BindLetters(bind);
        bind.Single<CharacterSelectSubscriber>().As<IInitializable>();
        bind.Single<CrossPromoEventsHandler>().WithInterfaces().AtOnce();
        bind.Single<LobbyBootstrap>().WithInterfaces();
        bind.Single<ConveyorRollingSound>().WithInterfaces();
        bind.Settings<ConveyorRollingSoundData>();
        bind.Instance(MainCharacterParent);
        bind.Single<MainCharacterShowInDefaultLobby>().WithInterfaces();
        bind.Single<MainCharacterLobbyCommandsFactory>().As<MainCharacterCommandsFactory>();
    }

    private void BindBelt(Bindings bind)
    {
        bind.Single<BoxFactory>();
        bind.Single<ConveyorScroller>().WithInterfaces();
        bind.Single<ScrollerPexilAnimator>();
        bind.Single<AutoScrollToLastFinishedCharacter>();
        bind.Instance(ConveyorScrollerModules);
        bind.Settings<BoxFactoryData>();
        bind.Instance(ConveyorScrollerAnimator);
        bind.Settings<ScrollerPexilAnimatorData>();
        bind.Settings<BoxSoundsData>();
    }

    private static void BindCrossPromo(Bindings bind)
    {
        bind.Single<CrossPromoAdder>();
        bind.Single<CrossPromoBoxFactory>();
        bind.Single<CrossPromoPexilLocker>();
        bind.Settings<CrossPromoBoxFactoryData>();
    }

    private void BindLetters(Bindings bind)
    {
        bind.Single<LetterButtonsFactory>();
        bind.Single<PaginationFitter>();
        bind.Single<ConveyorScrollerPagination>().WithInterfaces();
        bind.Settings<LetterButtonsFactoryData>();
        bind.Instance(ConveyorScrollerPaginationSettings);
    }
}
