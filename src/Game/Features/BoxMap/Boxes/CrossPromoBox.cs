namespace Pexil.Game;

public sealed class CrossPromoSettings : DataAsset
{
    /// <summary>Places for icons of other apps on the belt; −1 is one before each letter but the first.</summary>
    public int CountCrossPromo = -1;

    public bool AfterEachLetter => CountCrossPromo == -1;
}

public static class CrossPromoExtensions
{
    /// <summary>The icon takes no taps.</summary>
    public static void Lock(this PromoIconCopy iconCopy) => SetTouchable(iconCopy, false);

    public static void Unlock(this PromoIconCopy iconCopy) => SetTouchable(iconCopy, true);

    private static void SetTouchable(PromoIconCopy iconCopy, bool value)
    {
        if (iconCopy.Owner.GetBelow<Collider>() is { } collider) collider.IsEnabled = value;
    }
}

/// <summary>Carries the icon of another app between the boxes.</summary>
public sealed class CrossPromoBox : NarvoSceneComponent
{
    public Transform IconParent = null!;

    public PromoIconCopy? PromoIconCopy { get; private set; }

    public void SetIcon(SceneObject icon)
    {
        icon.Transform.ResetToParent(IconParent, default);
        PromoIconCopy = icon.GetBelow<PromoIconCopy>();
    }
}

public sealed class CrossPromoBoxFactoryData : DataAsset
{
    public CrossPromoBox CrossPromoBoxTemplate = null!;
}

public sealed class CrossPromoBoxFactory(CrossPromoBoxFactoryData data, CrossManager crossManager, Context diContainer)
{
    private static readonly ILog Log = LogFactory.CreateFor<CrossPromoBoxFactory>();

    /// <summary>Makes at most so many boxes with icons. An icon that is missing leaves its position in the analytics free.</summary>
    public List<SceneObject> CreateCrossPromoPexil(int count)
    {
        var copies = crossManager.GetIconCopiesForCurrentLanguage();
        // An icon without a place on the belt would still play and count as seen.
        foreach (var copy in copies.Skip(count)) copy.DestroyThisCopy();
        var boxes = new List<SceneObject>();
        for (var i = 0; i < Math.Min(count, copies.Count); i++)
        {
            if (!copies[i].IsLive()) continue;
            try
            {
                copies[i].PositionForAnalytics = i + 1;
                var box = diContainer.InstantiateInjectable(data.CrossPromoBoxTemplate);
                box.SetIcon(copies[i].Owner);
                boxes.Add(box.Owner);
            }
            catch (Exception e)
            {
                // The map must open even if an icon fails.
                Log.Error(e, "An icon was left out");
            }
        }

        return boxes;
    }
}

/// <summary>Puts the icons of other apps between the letters.</summary>
public sealed class CrossPromoAdder(CrossPromoSettings settings, CrossPromoBoxFactory crossPromoBoxFactory)
{
    public List<SceneObject> BlendPexilWithCrossPromo(List<Box> boxes)
    {
        // No more than there are places between letters: what finds no place would stand about in the scene.
        var places = GetCountLetters(boxes) - 1;
        var count = settings.AfterEachLetter ? places : Math.Min(settings.CountCrossPromo, places);
        var promos = new Queue<SceneObject>(crossPromoBoxFactory.CreateCrossPromoPexil(count));
        var blended = new List<SceneObject>();
        for (var i = 0; i < boxes.Count; i++)
        {
            if (i > 0 && boxes[i].Letter != boxes[i - 1].Letter && promos.TryDequeue(out var promo)) blended.Add(promo);
            blended.Add(boxes[i].Owner);
        }

        return blended;
    }

    /// <summary>Runs of equal letters.</summary>
    public int GetCountLetters(List<Box> boxes) => boxes.Where((b, i) => i == 0 || b.Letter != boxes[i - 1].Letter).Count();
}

/// <summary>While the belt moves, a tap must not open another app.</summary>
public sealed class CrossPromoPexilLocker(ConveyorScroller conveyorScroller, ConveyorScrollerModules scrollerModules)
{
    // So near to its place the belt counts as still. A finger that taps always moves it a little, and boxes allow for as much. The last bit
    // of its way takes a second that nobody sees.
    private const float NearlyThere = 60;

    private bool isLocked;

    private bool IsOnItsWay => scrollerModules.Mover.IsScrolling
        || MathF.Abs(scrollerModules.ContentContainer.ClosestToAnchorItem!.Position.X - scrollerModules.ContentContainer.Settings.Anchor.Position.X) > NearlyThere;

    public void Setup()
    {
        scrollerModules.HorizontalMoverCallback.OnMove += (_, _) => SetLocked(IsOnItsWay);
        scrollerModules.HorizontalMoverCallback.OnStopMove += (_, _) => SetLocked(false);
    }

    private void SetLocked(bool value)
    {
        if (value == isLocked) return;
        isLocked = value;
        foreach (var box in conveyorScroller.CrossPromoPexil)
        {
            if (value) box.PromoIconCopy.Live()?.Lock();
            else box.PromoIconCopy.Live()?.Unlock();
        }
    }
}
