namespace Pexil.Game;

/// <summary>The letters map's own services.</summary>
public sealed class MetaLobbyInstaller : NarvoSceneComponent, IInstaller
{
    public UIContainer UIContainer = null!;
    public LetterCardsAdder LetterCardsAdder = null!;
    public Collider2DMask Collider2DMask = null!;
    public PostScrollerHelpHand PostScrollerHelpHand = null!;
    public TransferFromMetaHelpHand TransferFromMetaHelpHand = null!;
    public MainCharacterParent MainCharacterParent = null!;

    public void Install(Bindings bind)
    {
        bind.Instance(UIContainer);
        bind.Single<MetaLobbyBootstrap>().WithInterfaces();
        bind.Single<LetterCardsFactory>();
        bind.Settings<LetterFactoryData>();
        bind.Instance(LetterCardsAdder);
        bind.Instance(Collider2DMask);
        bind.Instance(PostScrollerHelpHand);
        bind.Instance(TransferFromMetaHelpHand);
        bind.Instance(MainCharacterParent);
        bind.Single<MainCharacterShowInMetaLobby>().WithInterfaces();
        bind.Single<MainCharacterMetaLobbyCommandsFactory>();
    }
}
