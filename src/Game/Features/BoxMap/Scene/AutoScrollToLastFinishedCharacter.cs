namespace Pexil.Game;

/// <summary>A child who comes back finds the character that it played with.</summary>
public sealed class AutoScrollToLastFinishedCharacter(SessionInfoService sessionInfoService, ConveyorScroller scroller, OpenCloseContentService openCloseContentService)
{
    public void Setup() => ScrollTo(b => b.Character == sessionInfoService.LastSelectedCharacter);

    public void ScrollToLastOpenLetter() => ScrollTo(b => b.Letter == openCloseContentService.OpenLetters[^1]);

    private void ScrollTo(Predicate<Box> condition)
    {
        if (scroller.Pexil.Find(condition) is { } box) scroller.ScrollTo(box);
    }
}
