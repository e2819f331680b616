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
        // Neither a finger nor the pull to the anchor may disturb the way.
        scrollerModules.Tweaker.Lock();
        scrollerModules.TouchInput.Lock();
        scrollTargetItem = box.Transform;
        LeadArrowsTo(box);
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
        if (item.Owner.Get<Box>() is { } box)
        {
            HighlightLetter(box.Letter);
            if (scrollTargetItem is null) LeadArrowsTo(box);
        }

        if (ScrollingComplete) Unlock();
        if (scrollTargetItem is not null) ScaleScrollingSpeed();
    }

    /// <summary>On a television the arrows lead from a box's letter up to the box, whatever lies nearer, and back.</summary>
    private void LeadArrowsTo(Box box)
    {
        if (!SystemUtilitiesProxy.IsTV) return;
        foreach (var button in letterButtons)
        {
            var isOfBox = button.Letter == box.Letter;
            button.Owner.GetOrAdd<InputMTButton>().TransitionUp = isOfBox ? box.Owner : null;
            if (isOfBox) box.Owner.GetOrAdd<InputMTButton>().TransitionDown = button.Owner;
        }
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
