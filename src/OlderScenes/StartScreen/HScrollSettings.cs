namespace Pexil.OlderScenes;

public enum TypeMoving
{
    Power = 0, PowerInOut = 1, Sin = 2,
    CircIn = 7, CircOut = 8, CircInOut = 9,
    SineIn = 10, SineOut = 11, SineInOut = 12,
    BackIn = 13, BackOut = 14, BackInOut = 15,
}

/// <summary>What <see cref="HScrollProxyWidget"/> needs to know. Lengths are units of the world, times seconds.</summary>
public sealed class HScrollSettings
{
    /// <summary>Whether a number follows the names of events.</summary>
    public bool fsmMultipleItemsInEventPatterns = true;

    public string fsmTapEventPattern = "UI_SP_TAP_ACTIVE_OBJECT_";
    public string fsmMoveItemsEventPattern = "UI_SP_MoveItems_";
    public string fsmMoveFinishedEvent = "UI_SP_MoveFinished";
    public bool sendMoveFinishedEvent;

    public MovingData moving = new();
    public TapData tapObjects = new();
    public BoundFrameData boundFrameData = new();

    /// <summary>A touch on one of these scrolls nothing. Without any, what is tagged "GestureIgnoreBound" takes their place.</summary>
    public SceneObject[]? gestureIgnoreBounds;

    /// <summary>Pixels of the last movement from which a drag goes on to the next item.</summary>
    public float thresholdShortPush = 12;

    public float scaleSwipeVelocity = 0.5f;

    /// <summary>How long before its end a drag may have been a swipe.</summary>
    public float timeSwipeReaction = 0.25f;

    public float durationLongTap = 0.5f;
    public float scaleLongTapVelocity = 2;
    public float itemWidth = 600;

    // The room between items: by the screen's shape, and for all other shapes.
    public Dictionary<OrunAppAspectRatio, float> _itemDistanceByAspect = [];
    public float _itemDistance;

    public Dictionary<OrunAppAspectRatio, float> ItemDistanceByAspect
    {
        get
        {
            _itemDistanceByAspect.TryAdd(OrunAppAspectRatio.AspectOthers, _itemDistance);
            return _itemDistanceByAspect;
        }
    }
}

public sealed class MovingData
{
    public TypeMoving type = TypeMoving.CircOut;

    /// <summary>A move of several items takes so much longer for each.</summary>
    public float minTime = 0.4f, maxTime = 0.8f, stepTime = 0.1f;

    // Each shapes its own kind of movement.
    public float power = 0.5f, amplitude = 1, backCoef = 1.5f;

    public EasingFunction Function => type switch
    {
        TypeMoving.Power => Easing.In(Pow),
        TypeMoving.Sin => Easing.In(t => amplitude * MathF.Sin(MathF.PI * t)),
        TypeMoving.CircIn => Easing.easeInCirc,
        TypeMoving.CircOut => Easing.easeOutCirc,
        TypeMoving.CircInOut => Easing.easeInOutCirc,
        TypeMoving.SineIn => Easing.easeInSine,
        TypeMoving.SineOut => Easing.easeOutSine,
        TypeMoving.SineInOut => Easing.easeInOutSine,
        TypeMoving.BackIn => Easing.In(Easing.Back(backCoef)),
        TypeMoving.BackOut => Easing.Out(Easing.Back(backCoef)),
        TypeMoving.BackInOut => Easing.InOut(Easing.Back(backCoef)),
        _ => Easing.InOut(Pow),
    };

    private float Pow(float t) => MathF.Pow(t, power);
}

/// <summary>Things whose touch means a step to the left, a tap on an item, or a step to the right.</summary>
public sealed class TapData
{
    public SceneObject[]? tapLeft, tapCenter, tapRight;
}

/// <summary>Where fingers may drag and where they may tap, by the screen's shape; everywhere, if nothing is said.</summary>
public sealed class BoundFrameData
{
    public OrunAppAspectRatioAndBoundsDictionary toPanFrame = [], toTapFrame = [];
}

public sealed class OrunAppAspectRatioAndBoundsDictionary : SerializableDictionaryBase<OrunAppAspectRatio, Bounds>;
