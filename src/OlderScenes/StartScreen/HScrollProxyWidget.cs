using System.Collections;

namespace Pexil.OlderScenes;

/// <summary>
/// Scrolls the pages of the older start screen: it moves its own object, which stands at one item's step times the
/// page's number. What happened it tells to all state machines and to whoever listens for its messages.
/// </summary>
public sealed class HScrollProxyWidget : Component
{
    public const string TapMessage = "ov_uiSPTapActiveItem";
    private const string StepMessage = "ov_uiSPTapNavItem";
    private const string LongTapMessage = "ov_uiSPLongTapNavItem";
    private const string FinishedMessage = "ov_uiSPMoveFinished";

    public Camera? workCamera;
    public HScrollSettings settings = new();

    private Config.AppState _appState = null!;
    private EasingFunction _Fmoving = Easing.linear;
    private GestureRecognizer[] recognizers = [];
    private Collider[] _gestureIgnoreBoundsColliders = [], _tapLeftCollider = [], _tapRightCollider = [];
    private Collider[]? _tapCenterCollider;

    /// <summary>One item with the room beside it.</summary>
    private float _itemWFull;

    /// <summary>How far touches reach into the scene.</summary>
    private float _colliderDistance = 1000;

    // A step is under way; a step or the end of a drag is; the finger of a long press is down.
    private bool _itemMoving, _smoothMoving, _longTapMoving;

    /// <summary>The finger has taken the row along. One that only touched what must not scroll has not.</summary>
    private bool hasDragged;

    private Routine? move;

    // The last swipe's speed in units a second, below 0 to the left, and when it was.
    private float swipeSpeed;
    private double swipeTime;

    public bool lockScroll => _itemMoving || _appState.IsShowUIView || _appState.IsShowDummyView || _appState.breakScroll
        || ButtonWidget.countTouchInProcess > 0 || ButtonWidgetStd.countTouchInProcess > 0 || !Owner.IsActive;

    private bool IsBusy => _itemMoving || _smoothMoving || lockScroll;

    private float Place => Transform.LocalPosition.X;

    protected override void FirstFrame()
    {
        _appState = Config.AppState.instance!;
        workCamera ??= Camera.Main!;
        _colliderDistance += workCamera.Far;
        if (settings.gestureIgnoreBounds is null or [] or [null])
            settings.gestureIgnoreBounds = [.. Search.Objects().Where(o => o.Tag == "GestureIgnoreBound")];
        _gestureIgnoreBoundsColliders = Colliders(settings.gestureIgnoreBounds);
        _tapLeftCollider = Colliders(settings.tapObjects.tapLeft);
        _tapRightCollider = Colliders(settings.tapObjects.tapRight);
        _tapCenterCollider = settings.tapObjects.tapCenter is { } center ? Colliders(center) : null;
        var distances = settings.ItemDistanceByAspect;
        _itemWFull = settings.itemWidth + distances.GetValueOrDefault(_appState.Aspect, distances[OrunAppAspectRatio.AspectOthers]);
        UpdateScrollBox(Vector3.Zero);
        _Fmoving = settings.moving.Function;
        recognizers = [.. MakeRecognizers()];
    }

    protected override void Frame() => Gestures.Watch(recognizers);

    /// <summary>Ends all moves when the start screen is switched off: one that was left half done would block it afterwards.</summary>
    protected override void Disabled()
    {
        foreach (var recognizer in recognizers) recognizer.Stop();
        move?.Stop();
        _itemMoving = _smoothMoving = _longTapMoving = false;
    }

    // What is touched --------------------------------------------------------------------------------------------------

    public bool TouchInLockArea(float x, float y) => HitBy(new(x, y), _gestureIgnoreBoundsColliders) >= 0;

    /// <summary>−1 for the left, 1 for the right, 0 for neither.</summary>
    public int DetectDirMove(Vector2 point) => HitBy(point, _tapLeftCollider) >= 0 ? -1 : HitBy(point, _tapRightCollider) >= 0 ? 1 : 0;

    /// <summary>The part of the screen, in pixels, that the bounds give for its shape; the whole screen if they give none.</summary>
    public Rect GetBoundaryFrame(OrunAppAspectRatioAndBoundsDictionary bounds, float pixelsPerUnitX, float pixelsPerUnitY)
    {
        var area = bounds.GetValueOrDefault(_appState.Aspect, bounds.GetValueOrDefault(OrunAppAspectRatio.AspectOthers));
        return area.Size == Vector3.Zero
            ? new(0, 0, Screen.Width, Screen.Height)
            : Rect.Around(workCamera!.ToScreen(area.Center).To2D(), area.Size.To2D() * new Vector2(pixelsPerUnitX, pixelsPerUnitY));
    }

    /// <summary>The item that stands in the middle at a place; on the way between two the nearer, halfway the even one.</summary>
    public int CurrentItemByPos(float x) => (int)MathF.Round(x / _itemWFull);

    private static Collider[] Colliders(SceneObject[]? objects) => [.. (objects ?? []).Select(o => o.Live()?.Get<Collider>()).OfType<Collider>()];

    private int HitBy(Vector2 point, Collider[] colliders)
    {
        var ray = workCamera!.RayAt(point);
        return Array.FindIndex(colliders, c => c.IsActiveAndEnabled && c.Meet(ray, _colliderDistance) is not null);
    }

    // Gestures ---------------------------------------------------------------------------------------------------------

    private IEnumerable<GestureRecognizer> MakeRecognizers()
    {
        var pan = new PanRecognizer { Frame = PanFrame };
        pan.Moved += () => OnPan(pan);
        pan.Completed += () => OnPanEnd(pan);
        yield return pan;

        var swipe = new SwipeRecognizer { Frame = PanFrame };
        swipe.Recognized += _ => OnSwipe(swipe.Speed.X);
        yield return swipe;

        var tap = new TapRecognizer { Frame = TapFrame };
        tap.Recognized += OnTap;
        yield return tap;

        if (settings.durationLongTap <= 0.35f) yield break;
        var longPress = new LongPressRecognizer(settings.durationLongTap) { Frame = TapFrame };
        longPress.Recognized += OnLongTap;
        longPress.Completed += () => _longTapMoving = false;
        yield return longPress;

        Rect PanFrame() => FrameOf(settings.boundFrameData.toPanFrame);
        Rect TapFrame() => FrameOf(settings.boundFrameData.toTapFrame);
        Rect FrameOf(OrunAppAspectRatioAndBoundsDictionary bounds) => GetBoundaryFrame(bounds, workCamera!.PixelsPerUnit, workCamera.PixelsPerUnit);
    }

    private void OnSwipe(float centimetres)
    {
        swipeSpeed = lockScroll ? 0 : centimetres * PlatformUtils.PixelsPerCm / workCamera!.PixelsPerUnit;
        swipeTime = Clock.RealTime;
    }

    private void OnPan(PanRecognizer pan)
    {
        if (lockScroll || TouchInLockArea(pan.Place.X, pan.Place.Y)) return;
        _smoothMoving = false;
        hasDragged = true;
        UpdateScrollBox(Transform.LocalPosition + new Vector3(pan.Translation.X / workCamera!.PixelsPerUnit, 0, 0));
    }

    private void OnPanEnd(PanRecognizer pan)
    {
        var isDrag = hasDragged;
        var speed = Clock.RealTime - swipeTime <= settings.timeSwipeReaction ? swipeSpeed : 0;
        (hasDragged, swipeSpeed) = (false, 0);
        if (IsBusy || !isDrag) return;
        var items = (int)MathF.Round(settings.scaleSwipeVelocity * speed / _itemWFull);
        if (items == 0 && MathF.Abs(pan.Translation.X) > settings.thresholdShortPush) items = MathF.Sign(pan.Translation.X);
        var moving = settings.moving;
        _smoothMoving = true;
        StartMove(CurrentItemByPos(Place) + items, Math.Clamp(moving.minTime + moving.stepTime * items, moving.minTime, moving.maxTime), _Fmoving);
    }

    public void OnTap(Vector2 point)
    {
        swipeSpeed = 0;
        if (IsBusy || _tapCenterCollider is null) return;
        var item = HitBy(point, _tapCenterCollider);
        if (item < 0)
        {
            MoveItems(DetectDirMove(point), settings.moving.minTime);
            return;
        }

        SendToMachines(settings.fsmTapEventPattern, item);
        Messages.Send(TapMessage, CurrentItemByPos(Place), item);
    }

    public void OnLongTap(Vector2 point)
    {
        if (_longTapMoving) return;
        _longTapMoving = true;
        if (!IsBusy && DetectDirMove(point) is var direction and not 0) StartRoutine(ScrollWhilePressed(direction));
    }

    // Moves ------------------------------------------------------------------------------------------------------------

    /// <summary>Goes so many items to the right, or to the left below 0: from the item in the middle, or from this very place.</summary>
    public void MoveItems(int countItem, float timeInSecond, int moveType = 0)
    {
        if (_smoothMoving || countItem == 0 || !Owner.IsActive) return;
        var from = moveType != 0 ? Place / _itemWFull : CurrentItemByPos(Place);
        StartStep(StepMessage, countItem, from + countItem, timeInSecond, _Fmoving);
    }

    public void UpdateScrollBox(Vector3 position) => Transform.LocalPosition = position;

    private IEnumerator ScrollWhilePressed(int direction)
    {
        var step = settings.moving.minTime;
        // Like a finger's, in pixels of the screen.
        var speed = settings.scaleLongTapVelocity * _itemWFull * direction / step / workCamera!.PixelsPerUnit;
        SendMove(LongTapMessage, direction);
        for (var part = 0f; _longTapMoving;)
        {
            part += Clock.SmoothDelta / step;
            UpdateScrollBox(Transform.LocalPosition + new Vector3(speed * Clock.SmoothDelta, 0, 0));
            if (part >= 1)
            {
                part = 0;
                SendMove(LongTapMessage, direction);
            }

            yield return null;
        }

        StartStep(LongTapMessage, direction, CurrentItemByPos(Place) + direction, step + settings.moving.stepTime, Easing.easeOutQuad);
    }

    private void StartStep(string message, int count, float toItem, float time, EasingFunction ease)
    {
        _itemMoving = _smoothMoving = true;
        Messages.Send(message, CurrentItemByPos(Place), count);
        StartMove(toItem, time, ease);
        SendToMachines(settings.fsmMoveItemsEventPattern, count);
    }

    private void StartMove(float toItem, float time, EasingFunction ease)
    {
        move?.Stop();
        move = StartRoutine(_AsyncMove(Transform.LocalPosition with { X = _itemWFull * toItem }, time, ease));
    }

    /// <summary>A finger that drags ends the move where it is.</summary>
    private IEnumerator _AsyncMove(Vector3 end, float time, EasingFunction ease)
    {
        var start = Transform.LocalPosition;
        for (var t = 0f; t < 1;)
        {
            if (!_smoothMoving) yield break;
            t += Clock.SmoothDelta / time;
            var x = ease(start.X, end.X, t);
            if (end.X < start.X ? x < end.X : x > end.X)
            {
                // Past the end: what is left is gone in two halves.
                var half = (end - Transform.LocalPosition) / 2;
                UpdateScrollBox(Transform.LocalPosition + half);
                yield return null;
                if (!_smoothMoving) yield break;
                UpdateScrollBox(Transform.LocalPosition + half);
                yield return null;
                break;
            }

            // Some curves have no value beyond their end.
            if (!float.IsNaN(x)) UpdateScrollBox(end with { X = x });
            yield return null;
        }

        UpdateScrollBox(end);
        _itemMoving = _smoothMoving = false;
        if (!settings.sendMoveFinishedEvent) yield break;
        Machines.SendAll(settings.fsmMoveFinishedEvent);
        Messages.Send(FinishedMessage);
    }

    private void SendMove(string message, int count)
    {
        Messages.Send(message, CurrentItemByPos(Place), count);
        SendToMachines(settings.fsmMoveItemsEventPattern, count);
    }

    private void SendToMachines(string pattern, int number) =>
        Machines.SendAll(settings.fsmMultipleItemsInEventPatterns ? FormattableString.Invariant($"{pattern}{number}") : pattern);
}
