namespace Pexil.Game;

/// <summary>The endless belt: fills it with boxes, runs it to one of them, and lets a child choose once in a scene.</summary>
public sealed class ConveyorScroller : IDisposable
{
    private readonly ConveyorScrollerModules modules;
    private readonly BoxFactory boxFactory;
    private readonly CrossPromoAdder crossPromoAdder;
    private readonly Config.AppState appState;
    private bool characterSelected;

    public ConveyorScroller(ConveyorScrollerModules modules, BoxFactory boxFactory, CrossPromoAdder crossPromoAdder, Config.AppState appState)
    {
        (this.modules, this.boxFactory, this.crossPromoAdder, this.appState) = (modules, boxFactory, crossPromoAdder, appState);
        appState.AppLanguageChanged += Regenerate;
    }

    /// <summary>The first box that was opened in this scene.</summary>
    public event EventHandler<CharacterType>? OnSelectCharacter;

    /// <summary>New items lie on the belt: at the start and after each change of language.</summary>
    public event EventHandler? OnSetup;

    /// <summary>In the order of the belt.</summary>
    public List<Box> Pexil { get; set; } = [];

    public List<CrossPromoBox> CrossPromoPexil { get; private set; } = [];

    public bool IsSetup { get; private set; }

    /// <summary>The child has chosen, and nothing else on the screen should lead away.</summary>
    public bool HasOpenedBox => Pexil.Exists(b => b.IsOpened);

    private ContentSettings Content => modules.ContentContainer.Settings;

    public void Setup()
    {
        Generate();
        modules.Scroller.Setup();
        IsSetup = true;
        OnSetup?.Invoke(this, EventArgs.Empty);
    }

    public void ScrollTo(Box box)
    {
        var index = Content.Items.IndexOf(box.Transform);
        if (index >= 0) modules.Mover.ScrollTo(index, DirectionTo(box));
    }

    /// <summary>Runs only the end of the way to a box, for a belt that nobody has seen yet.</summary>
    public void ArriveAt(Box box)
    {
        const int lastItems = 3;
        var (items, anchor) = (Content.Items, Content.Anchor.LocalPosition);
        var front = Math.Max(items.IndexOf(box.Transform) - lastItems, 0);
        for (var i = 0; i < items.Count; i++)
        {
            var place = (i - front + items.Count) % items.Count;
            items[i].LocalPosition = anchor + Content.GapSize * (place <= items.Count / 2 ? place : place - items.Count);
        }

        ScrollTo(box);
    }

    public void ScrollOneItem(ScrollDirection direction) => modules.Mover.ScrollOneItem(direction);

    /// <summary>The box at the anchor and those that follow it on the belt.</summary>
    public List<Box> GetClosetsToAnchorPexil(int count)
    {
        var items = Content.Items;
        var boxes = new List<Box>(count);
        var first = Math.Max(modules.ContentContainer.CurrentItemIndex, 0);
        for (var i = 0; i < items.Count && boxes.Count < count; i++)
            if (items[(first + i) % items.Count].Owner.Get<Box>() is { } box) boxes.Add(box);
        return boxes;
    }

    public void Dispose() => appState.AppLanguageChanged -= Regenerate;

    private void Generate()
    {
        Pexil = boxFactory.CreatePexil();
        foreach (var box in Pexil)
        {
            box.OnOpen += LeaveToGame;
            box.OnSelectCharacter += SelectCharacter;
        }

        var itemsInOrder = crossPromoAdder.BlendPexilWithCrossPromo(Pexil);
        CrossPromoPexil = [.. itemsInOrder.Select(o => o.Get<CrossPromoBox>()).OfType<CrossPromoBox>()];
        foreach (var item in itemsInOrder)
        {
            Content.Items.Add(item.Transform);
            item.Transform.SetParent(Content.ItemParent, keepWorld: false);
            item.Transform.LocalPosition = Content.Anchor.LocalPosition;
        }
    }

    private void Regenerate(LanguageChangedEventArgs args)
    {
        // Before the first items there is nothing to replace.
        if (!IsSetup) return;
        IsSetup = false;
        modules.Scroller.Lock();
        modules.Mover.StopScrolling();
        foreach (var item in Content.Items) item.Owner.Destroy();
        Content.Items.Clear();
        Setup();
        modules.Scroller.Unlock();
    }

    /// <summary>A hand may touch a box and another app's icon at once: while the game starts, the icon must not open anything.</summary>
    private void LeaveToGame(object? sender, EventArgs args)
    {
        foreach (var promo in CrossPromoPexil) promo.PromoIconCopy.Live()?.Owner.GetBelow<OpenUIViewPromo>()?.EnableTouch(false);
    }

    private void SelectCharacter(object? sender, CharacterType character)
    {
        if (characterSelected) return;
        characterSelected = true;
        OnSelectCharacter?.Invoke(this, character);
    }

    /// <summary>A box that comes earlier on the belt is always reached backwards, even where going on past the end would be shorter.</summary>
    private ScrollDirection DirectionTo(Box box)
    {
        // Where another app's icon is in front, this is the box that follows it.
        var from = Pexil.IndexOf(GetClosetsToAnchorPexil(1)[0]);
        var to = Pexil.IndexOf(box);
        var distance = Math.Abs(to - from);
        return to >= from && distance < Pexil.Count - distance ? ScrollDirection.Right : ScrollDirection.Left;
    }
}
