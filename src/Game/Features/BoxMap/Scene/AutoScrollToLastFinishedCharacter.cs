namespace Pexil.Game;

/// <summary>A child who comes back finds the character that it played with.</summary>
public sealed class AutoScrollToLastFinishedCharacter(SessionInfoService sessionInfoService, ConveyorScroller scroller, OpenCloseContentService openCloseContentService)
{
    public void Setup()
    {
        if (scroller.Pexil.Find(b => b.Character == sessionInfoService.LastSelectedCharacter) is { } box) scroller.ArriveAt(box);
    }

    public void ScrollToLastOpenLetter()
    {
        if (scroller.Pexil.Find(b => b.Letter == openCloseContentService.OpenLetters[^1]) is { } box) scroller.ScrollTo(box);
    }
}
