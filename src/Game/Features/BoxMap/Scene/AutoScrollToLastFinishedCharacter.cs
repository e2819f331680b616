namespace Pexil.Game;

/// <summary>A child who comes back finds the character that it played with.</summary>
public sealed class AutoScrollToLastFinishedCharacter(SessionInfoService sessionInfoService, ConveyorScroller scroller, OpenCloseContentService openCloseContentService)
{
    public void Setup()
    {
        var boxes = scroller.Pexil;
        if (boxes.Find(b => b.Character == sessionInfoService.LastSelectedCharacter) is not { } box) return;
        scroller.ArriveAt(box);
        // On a television Enter opens the box again whose round was left, and after a whole picture the next one.
        RemoteControl.Suggest(sessionInfoService.IsLastCharacterWhole ? boxes[(boxes.IndexOf(box) + 1) % boxes.Count].Owner : box.Owner);
    }

    public void ScrollToLastOpenLetter()
    {
        if (scroller.Pexil.Find(b => b.Letter == openCloseContentService.OpenLetters[^1]) is { } box) scroller.ScrollTo(box);
    }
}
