namespace Pexil.CrossPromo;

/// <summary>A place on the gallery's row. A whole item is 1 wide; one that has just come grows from nothing.</summary>
public abstract class GalleryRowItem
{
    public abstract string Tag { get; }
    public abstract bool IsLoaded { get; }
    public bool IsInitialized { get; protected set; }

    /// <summary>Prepares the item as soon as all of it is there; true once it can be shown.</summary>
    public abstract bool Initialize();

    public float Progress { get; set; }
    public float Scale { get; set; }
    public float Position { get; set; }
    public float Center => Position + Scale / 2;
}

/// <summary>
/// The gallery's row: which item stands in the middle, how far the row is moved away from it, and who moves it.
/// Distances are counted in items; a greater offset shows later ones.
/// </summary>
public sealed partial class GalleryRow(IReadOnlyList<GalleryRowItem> items, BannerGalleryOptions options)
{
    // When the gallery had opened, and when it first showed one and two items.
    private readonly double?[] shownSince = new double?[3];
    private int grownItems;

    /// <summary>The width of all items.</summary>
    public float TotalSize { get; private set; }

    /// <summary>The item in the middle, −1 before there is one.</summary>
    public int Index { get; private set; } = -1;

    /// <summary>How far the middle of the view is from that of the item.</summary>
    public float Offset { get; private set; }

    // The banner that leaves, the one that comes, and how far that has gone. The same twice: it rests.
    public int BannerSource { get; private set; } = -1;
    public int BannerTarget { get; private set; } = -1;
    public float BannerTime { get; private set; }

    /// <summary>The light behind the icon in the middle; between two icons it is out.</summary>
    public float Glow { get; private set; }

    private int LoadedItemsCount => items.Count(i => i.IsLoaded);

    public void Reset()
    {
        (TotalSize, grownItems, Offset, Index, BannerSource, BannerTarget, BannerTime, Glow) = (0, 0, 0, -1, -1, -1, 0, 0);
        Array.Clear(shownSince);
        routine = null;
        isSwipe = swipesBanners = false;
        RestartWaits();
    }

    /// <summary>Lets items grow that are ready, and moves those behind them along.</summary>
    public void Distribute()
    {
        if (grownItems == items.Count) return;
        var step = options.ItemAppearanceDuration > 0 ? Clock.Delta / options.ItemAppearanceDuration : 1;
        var shown = grownItems = 0;
        TotalSize = 0;
        foreach (var item in items)
        {
            if (!item.Initialize()) continue;
            item.Progress = Math.Clamp(item.Progress + step, 0, 1);
            item.Scale = options.AppearanceCurve.At(item.Progress);
            item.Position = TotalSize;
            TotalSize += item.Scale;
            if (item.Progress >= 1) grownItems++;
            shown++;
        }

        for (var i = 0; i <= Math.Min(shown, 2); i++) shownSince[i] ??= Clock.Time;
    }

    /// <summary>From 0 to 1, from the moment on at which so many items were shown.</summary>
    public float Appearance(int shownItems) =>
        options.ElementAppearanceDuration <= 0 ? 1
        : shownSince[shownItems] is { } since ? options.AppearanceCurve.At((float)(Clock.Time - since) / options.ElementAppearanceDuration) : 0;

    /// <summary>The place on the row that is in the middle of the picture.</summary>
    public float ViewCenter => items[Index].Center + (options.UseInfiniteScroll ? Offset % TotalSize : ClampOffset(Offset));

    /// <summary>Chooses who stands in the middle first: the wanted one if it is ready, otherwise whoever is.</summary>
    public void SetStartingItem(string? tag)
    {
        if (Index >= 0) return;
        var start = items.TakeWhile(i => i.Tag != tag).Count();
        if (start == items.Count || !items[start].Initialize())
        {
            var readyItems = Enumerable.Range(0, items.Count).Where(i => items[i].Initialize()).ToArray();
            if (readyItems.Length == 0) return;
            start = readyItems[options.UseInfiniteScroll ? 0 : readyItems.Length / 2];
        }

        Index = BannerSource = BannerTarget = start;
        BannerTime = 1;
    }

    /// <summary>The shorter way from one item to another; of two equal ones the direct one.</summary>
    public int CalculateAutoDirection(int source, int target)
    {
        var direct = target - source;
        if (!options.UseInfiniteScroll) return Math.Sign(direct);
        int back = Math.Abs(direct - items.Count), forth = Math.Abs(direct + items.Count);
        return Math.Min(back, forth) >= Math.Abs(direct) ? Math.Sign(direct) : back < forth ? -1 : 1;
    }

    /// <summary>The index that lies a number of shown items further on, or as many as there are.</summary>
    public int ShiftInitializedIndex(int index, int shift)
    {
        if (index < 0 || index >= items.Count || shift == 0) return index;
        var (step, left, destination) = (Math.Sign(shift), Math.Abs(shift), index);
        var end = options.UseInfiniteScroll ? index : step < 0 ? items.Count - 1 : 0;
        for (var i = Wrap(index + step); i != end && left > 0; i = Wrap(i + step))
        {
            if (!items[i].IsInitialized) continue;
            destination = i;
            left--;
        }

        return destination;
    }

    private int Wrap(int index) => (index % items.Count + items.Count) % items.Count;

    /// <summary>A row with ends cannot be moved beyond the middle of its first and last item.</summary>
    private float ClampOffset(float offset)
    {
        if (options.UseInfiniteScroll) return offset;
        var center = items[Index].Center;
        return Math.Clamp(offset, items.First(i => i.IsInitialized).Center - center, items.Last(i => i.IsInitialized).Center - center);
    }

    /// <summary>The item that is in the middle after all that scrolling, and the way from its centre.</summary>
    private (int Index, float Offset) Nearest()
    {
        if (TotalSize <= 0) return (Index, Offset);
        var place = Maths.Repeat(items[Index].Center + ClampOffset(Offset), TotalSize);
        for (var i = items.Count - 1; i >= 0; i--)
            if (items[i].Scale > 0 && items[i].Position <= place) return (i, place - items[i].Center);
        return (0, -items[0].Center);
    }
}
