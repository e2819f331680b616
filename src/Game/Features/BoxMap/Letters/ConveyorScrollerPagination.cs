namespace Pexil.Game;

/// <summary>
/// The letters below the belt. The one of the box in front is marked; a tap on another runs the belt to its first box,
/// the faster the farther it is.
/// </summary>
public sealed class ConveyorScrollerPagination : IDisposable
{
    private readonly LetterButtonsFactory letterButtonsFactory;
    private readonly ConveyorScroller conveyorScroller;
    private readonly ConveyorScrollerPaginationSettings settings;
    private readonly ConveyorScrollerModules scrollerModules;
    private readonly Config.AppState appState;
    private readonly PaginationFitter paginationFitter;
    private readonly float baseScrollSpeed;

    private List<LetterButton> letterButtons = [];
    private Transform? scrollTargetItem;
    private LetterButton? highlightedButton;

    public ConveyorScrollerPagination(
        LetterButtonsFactory letterButtonsFactory, ConveyorScroller conveyorScroller, ConveyorScrollerPaginationSettings settings,
        ConveyorScrollerModules scrollerModules, Config.AppState appState, PaginationFitter paginationFitter)
    {
        (this.letterButtonsFactory, this.conveyorScroller, this.settings) = (letterButtonsFactory, conveyorScroller, settings);
        (this.scrollerModules, this.appState, this.paginationFitter) = (scrollerModules, appState, paginationFitter);
        baseScrollSpeed = Speeds.ClickScrollSpeed;
        appState.AppLanguageChanged += RegenerateButtons;
        // ScreenShapeWatcher subscribed when the program started, so it has placed the row's ends by then.
        Screen.Resized += Fit;
    }

    public bool ScrollingComplete => !scrollerModules.Mover.IsScrolling;

    private RepeatingMoverSettings Speeds => scrollerModules.Mover.MoverSettings;

    public void Setup()
    {
        GenerateButtons();
        scrollerModules.ClosestItemCallback.OnChangeClosestItem += HandleChangeFirstBox;
    }

    public void SelectLetter(object? sender, string letter)
    {
        if (!ScrollingComplete || conveyorScroller.Pexil.Find(b => b.Letter == letter) is not { } box) return;
        // On a television the next Enter opens the box. That of the marked letter is in front already.
        var isInFront = letter == highlightedButton?.Letter;
        RemoteControl.Suggest(isInFront ? conveyorScroller.GetClosetsToAnchorPexil(1)[0].Owner : box.Owner);
        if (isInFront) return;
        // Neither a finger nor the pull to the anchor may disturb the way.
        scrollerModules.Tweaker.Lock();
        scrollerModules.TouchInput.Lock();
        scrollTargetItem = box.Transform;
        conveyorScroller.ScrollTo(box);
    }

    public void HighlightLetter(string letter)
    {
        if (highlightedButton is { IsSelectLetter: true }) highlightedButton.HighlightOff();
        highlightedButton = letterButtons.Find(b => b.Letter == letter);
        if (highlightedButton is null) return;
        settings.PagePointer.Transform.LocalPosition = highlightedButton.Transform.LocalPosition;
        highlightedButton.HighlightOn();
    }

    public void Dispose()
    {
        appState.AppLanguageChanged -= RegenerateButtons;
        Screen.Resized -= Fit;
    }

    private void HandleChangeFirstBox(object? sender, Transform item)
    {
        if (item == scrollTargetItem) EndJump();
        if (item.Owner.Get<Box>() is { } box) HighlightLetter(box.Letter);
        if (ScrollingComplete) Unlock();
        if (scrollTargetItem is not null) ScaleScrollingSpeed();
    }

    private void ScaleScrollingSpeed()
    {
        var content = scrollerModules.ContentContainer;
        var itemsLeft = Math.Abs(content.Settings.Items.IndexOf(scrollTargetItem!) - content.CurrentItemIndex);
        Speeds.ClickScrollSpeed = baseScrollSpeed * (1 + settings.SpeedMultiplayer * itemsLeft);
    }

    private void EndJump()
    {
        Speeds.ClickScrollSpeed = baseScrollSpeed;
        scrollTargetItem = null;
    }

    private void Unlock()
    {
        scrollerModules.Tweaker.Unlock();
        scrollerModules.TouchInput.Unlock();
    }

    private void GenerateButtons()
    {
        letterButtons = letterButtonsFactory.CreateButtons();
        foreach (var button in letterButtons) button.OnSelectLetter += SelectLetter;
        paginationFitter.Fit(letterButtons);
        if (!SystemUtilitiesProxy.IsTV) return;
        // Down leads from each box to its letter, whatever lies nearer.
        foreach (var box in conveyorScroller.Pexil) box.Owner.GetOrAdd<InputMTButton>().TransitionDown = letterButtons.Find(b => b.Letter == box.Letter)?.Owner;
    }

    private void Fit()
    {
        var marked = highlightedButton;
        marked?.HighlightOff();
        paginationFitter.Fit(letterButtons);
        if (marked is not null) HighlightLetter(marked.Letter);
    }

    private void RegenerateButtons(LanguageChangedEventArgs args)
    {
        if (letterButtons.Count == 0) return;
        // The box that a jump was on its way to is gone.
        EndJump();
        Unlock();
        foreach (var button in letterButtons) button.Owner.Destroy();
        highlightedButton = null;
        GenerateButtons();
    }
}
