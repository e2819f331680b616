using System.Collections;

namespace Pexil.CrossPromo;

// Who moves the row: a finger, what is left of its speed, or a scroll to a chosen item; never two at once.
public sealed partial class GalleryRow
{
    private IEnumerator? routine;

    // The routine belongs to a finger; and it began on the banner, which then moves with the icons.
    private bool isSwipe, swipesBanners;
    private double arrowsTriggerTime, autoMoveTime;

    /// <summary>Nobody has touched the row for a while: the arrows shall show that they are there.</summary>
    public event Action? ArrowsTriggered;

    /// <summary>Nobody has touched the row for a longer while: it shall move by itself.</summary>
    public event Action? AutoMoveTriggered;

    public bool MovesBannersWithIcons => options.SynchronizeBannersToIcons || swipesBanners;

    // Each frame ---------------------------------------------------------------------------------------------------------

    public void Step()
    {
        // A routine may have put its successor into its place.
        if (routine is { } running && !running.MoveNext() && routine == running) routine = null;
        MoveToRest();
        StepBanners();
        StepWaits();
    }

    private void MoveToRest()
    {
        if (routine is not null) return;
        Offset = ReduceMagnitude(Offset, options.IconRelaxationCurve.At(MathF.Abs(Offset)));
        Glow = GlowHere;
    }

    /// <summary>Banners follow the icons one after another, and leave out those that were passed meanwhile.</summary>
    private void StepBanners()
    {
        if (routine is null || !isSwipe) swipesBanners = false;
        BannerTime = Math.Clamp(BannerTime + FramePart(options.ScrollDuration), 0, 1);
        if (BannerTime < 1 || routine is not null && isSwipe) return;
        BannerSource = BannerTarget;
        if (BannerTarget == Index) return;
        BannerTarget = Index;
        BannerTime = 0;
    }

    private void StepWaits()
    {
        if (routine is not null) RestartWaits();
        if (Clock.Time > arrowsTriggerTime)
        {
            if (LoadedItemsCount > 1) ArrowsTriggered?.Invoke();
            arrowsTriggerTime = TimeAfter(options.ArrowsTriggerPeriod);
        }

        if (Clock.Time > autoMoveTime)
        {
            if (LoadedItemsCount > 1) AutoMoveTriggered?.Invoke();
            autoMoveTime = TimeAfter(options.AutoMovePeriod);
        }
    }

    /// <summary>Called while somebody moves the row, or the parental gate is open: both periods begin anew.</summary>
    public void RestartWaits() => (arrowsTriggerTime, autoMoveTime) = (TimeAfter(options.ArrowsTriggerPeriod), TimeAfter(options.AutoMovePeriod));

    private static double TimeAfter(float period) => period < 0 ? double.PositiveInfinity : Clock.Time + period;

    // Touches ------------------------------------------------------------------------------------------------------------

    /// <summary>A finger went down somewhere in the picture; perhaps it will drag. It is told in pixels from the camera's corner.</summary>
    public void OnTouchScreen(Vector2 touch, Rect camera, Rect icons)
    {
        if (Index < 0 || TotalSize <= 0 || grownItems < 2 || !camera.Contains(touch)) return;
        var onBanner = touch.Y >= icons.YMax;
        var ignore = false;
        if (onBanner && !options.SynchronizeBannersToIcons)
        {
            if (routine is not null) return;
            ignore = BannerTime < 1 || BannerTarget != Index || MathF.Abs(Offset) > 0.001f;
        }

        // A tap lets a scroll go on, but stops a fling.
        var previous = isSwipe ? null : routine;
        routine = ScrollDrag(Pointer, 1 / (onBanner ? camera.Width : icons.Height), onBanner, ignore, previous);
        isSwipe = true;
        swipesBanners = onBanner && !options.SynchronizeBannersToIcons && !ignore;
    }

    public void OnTouchArrow(int direction) => StartScroll(ShiftInitializedIndex(Index, direction), direction);

    public void OnTouchIcon(int index) => StartScroll(index, CalculateAutoDirection(Index, index));

    private void StartScroll(int index, int direction)
    {
        if (routine is not null) return;
        routine = ScrollTo(index, direction);
        isSwipe = swipesBanners = false;
    }

    // Routines, a step a frame -------------------------------------------------------------------------------------------

    /// <param name="itemsPerPixel">How far the row goes with the finger.</param>
    /// <param name="toNeighbor">At its end the row goes to the next item, if at all; otherwise it runs on.</param>
    /// <param name="ignore">The drag moves nothing, but no button takes it for a tap either.</param>
    private IEnumerator ScrollDrag(Vector2 origin, float itemsPerPixel, bool toNeighbor, bool ignore, IEnumerator? previous)
    {
        var isDrag = false;
        while (InputMT.GetMouseButton(0) && !isDrag)
        {
            isDrag = Vector2.Distance(Pointer, origin) > options.ScrollDragThreshold;
            yield return null;
        }

        // A scroll that goes on counts from the item to which it leads.
        if (isDrag || previous is null) (Index, Offset) = Nearest();
        if (!isDrag)
        {
            routine = previous;
            isSwipe = false;
            yield break;
        }

        if (swipesBanners) BannerSource = BannerTarget = Index;
        origin = Pointer;
        // What was pressed does not take the end of a drag for a tap.
        InputMT.DragObject = null;
        if (ignore) yield break;

        var (start, before, speed) = (Offset, Offset, 0f);
        while (InputMT.GetMouseButton(0))
        {
            Offset = ClampOffset(start - itemsPerPixel * (Pointer.X - origin.X));
            if (Clock.Delta > 0) speed = Maths.Lerp((Offset - before) / Clock.Delta, speed, options.SwipeSpeedSmoothing);
            before = Offset;
            Glow = GlowHere;
            yield return null;
        }

        if (toNeighbor) SwipeToNeighbor(speed);
        else routine = SwipeDecelerate(speed);
    }

    private void SwipeToNeighbor(float speed)
    {
        var direction = MathF.Abs(speed) > options.SwipeSpeedThreshold ? Math.Sign(speed) : 0;
        if (direction == 0 && MathF.Abs(Offset) > options.SwipeShiftThreshold / 2) direction = Math.Sign(Offset);
        var next = ShiftInitializedIndex(Index, direction);
        // A flick back to where the drag came from ends it there.
        if (next != Index && Offset * direction >= 0)
        {
            Index = next;
            Offset -= direction;
        }

        routine = SwipeFinish(speed);
    }

    private IEnumerator SwipeDecelerate(float speed)
    {
        speed = Math.Clamp(speed, -options.SwipeSpeedLimit, options.SwipeSpeedLimit);
        while (MathF.Abs(speed) > options.SwipeSpeedThreshold)
        {
            var next = Offset + speed * Clock.Delta;
            Offset = ClampOffset(next);
            speed = ReduceMagnitude(speed, options.SwipeDeceleration);
            Glow = GlowHere;
            if (Offset != next) break;
            yield return null;
        }

        (Index, Offset) = Nearest();
        routine = SwipeFinish(0);
    }

    private IEnumerator SwipeFinish(float speed)
    {
        if (swipesBanners) BannerSource = BannerTarget = Index;
        var (start, power) = (Offset, 1 / (MathF.Abs(speed) + 1));
        for (var t = 0f; t < 1;)
        {
            t = Math.Min(t + FramePart(options.ScrollDuration), 1);
            Offset = Maths.Lerp(start, 0, MathF.Pow(Math.Clamp(options.ScrollCurve.At(t), 0, 1), power));
            Glow = GlowHere;
            yield return null;
        }

        swipesBanners = false;
    }

    private IEnumerator ScrollTo(int index, int direction)
    {
        if (LoadedItemsCount < 2 || Index < 0 || index < 0 || index >= items.Count) yield break;
        var oldIndex = Index;
        Index = index;
        if (!options.UseInfiniteScroll) direction = index - oldIndex;
        if (direction == 0) yield break;
        var start = Offset + items[oldIndex].Center - items[index].Center;
        if (direction < 0 && index > oldIndex) start += TotalSize;
        else if (direction > 0 && index < oldIndex) start -= TotalSize;

        var glow = Glow;
        for (var t = 0f; t < 1;)
        {
            t = Math.Min(t + FramePart(options.ScrollDuration), 1);
            Offset = Maths.Lerp(start, 0, options.ScrollCurve.At(t));
            Glow = GlowAt(t) * Maths.Lerp(glow, 1, t);
            yield return null;
        }
    }

    private static Vector2 Pointer => InputMT.mousePosition.To2D();

    /// <summary>The part of a duration that this frame takes.</summary>
    private static float FramePart(float duration) => duration > 0 ? Clock.Delta / duration : 1;

    private static float ReduceMagnitude(float value, float perSecond) =>
        Math.Sign(value) * Math.Max(MathF.Abs(value) - Clock.Delta * Math.Max(perSecond, 0), 0);

    // The light ----------------------------------------------------------------------------------------------------------

    private float GlowHere
    {
        get
        {
            if (Index < 0 || TotalSize <= 0) return 0;
            var (index, offset) = Nearest();
            return items[index].Scale > 0 ? GlowAt(MathF.Abs(offset) / items[index].Scale) : 0;
        }
    }

    /// <summary>Full at 0 and 1, out half way between.</summary>
    private float GlowAt(float part) =>
        MathF.Pow(Math.Clamp(MathF.Abs(part - 0.5f) * 2, 0, 1), options.BackGlowOpacityPower) * Appearance(1);
}
