namespace Pexil.Game;

/// <summary>Starts the box map: first what parents should see, then the belt and all that belongs to it.</summary>
public sealed class LobbyBootstrap : IInitializable
{
    private readonly ConveyorScroller conveyorScroller;
    private readonly ConveyorScrollerPagination pagination;
    private readonly ScrollerPexilAnimator scrollerPexilAnimator;
    private readonly CrossPromoPexilLocker crossPromoPexilLocker;
    private readonly AutoScrollToLastFinishedCharacter autoScrollToLastFinishedCharacter;
    private readonly ViewSequenceService viewSequenceService;
    private readonly MainCharacterShowInDefaultLobby mainCharacterShowInDefaultLobby;

    public LobbyBootstrap(
        ConveyorScroller conveyorScroller, ConveyorScrollerPagination pagination, ScrollerPexilAnimator scrollerPexilAnimator,
        CrossPromoPexilLocker crossPromoPexilLocker, AutoScrollToLastFinishedCharacter autoScrollToLastFinishedCharacter,
        ViewSequenceService viewSequenceService, MainCharacterShowInDefaultLobby mainCharacterShowInDefaultLobby,
        UIContainer uiContainer, UIViewFactory viewFactory)
    {
        (this.conveyorScroller, this.pagination, this.scrollerPexilAnimator) = (conveyorScroller, pagination, scrollerPexilAnimator);
        (this.crossPromoPexilLocker, this.autoScrollToLastFinishedCharacter) = (crossPromoPexilLocker, autoScrollToLastFinishedCharacter);
        (this.viewSequenceService, this.mainCharacterShowInDefaultLobby) = (viewSequenceService, mainCharacterShowInDefaultLobby);
        viewFactory.Configure(uiContainer.Transform);
    }

    public void Initialize() => StartLobby();

    public void StartLobby() => viewSequenceService.PlaySequenceFor(PexilPlacement.LobbyEnter, MeetingSource.Contributor, SetupStartScreen);

    public void SetupStartScreen()
    {
        conveyorScroller.Setup();
        crossPromoPexilLocker.Setup();
        scrollerPexilAnimator.Setup();
        pagination.Setup();
        autoScrollToLastFinishedCharacter.Setup();
        mainCharacterShowInDefaultLobby.Execute().Forget();
    }
}
