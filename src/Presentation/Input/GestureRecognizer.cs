namespace Pexil.Presentation;

public enum GestureState { Possible, Recognized, Failed }

/// <summary>Follows one finger, from where it comes down within a part of the picture, and tells when it makes one kind of gesture.</summary>
public abstract class GestureRecognizer
{
    private int? finger;
    private Vector2 start;
    private double began;

    /// <summary>Where fingers are watched, in pixels, as the picture is when one comes down. Nothing means all of it.</summary>
    public Func<Rect>? Frame { get; init; }

    public GestureState State { get; private set; } = GestureState.Failed;

    /// <summary>Where the finger is, or was last, in pixels.</summary>
    public Vector2 Place { get; private set; }

    /// <summary>In pixels, from one report to the next.</summary>
    public Vector2 Translation { get; private set; }

    /// <summary>Centimetres a second since the finger came down.</summary>
    public Vector2 Speed => Seconds > 0 ? Offset / Seconds : default;

    /// <summary>With the finger's place.</summary>
    public event Action<Vector2>? Recognized;

    /// <summary>The finger has moved on, once the gesture was recognised.</summary>
    public event Action? Moved;

    /// <summary>The finger of a recognised gesture has left.</summary>
    public event Action? Completed;

    /// <summary>A part of another gesture rather than one by itself.</summary>
    protected internal virtual bool IsPart => false;

    /// <summary>Centimetres since the finger came down: how far it is now, and how far it has been at most.</summary>
    protected Vector2 Offset { get; private set; }
    protected float Farthest { get; private set; }
    protected float Seconds { get; private set; }

    protected abstract bool Fits(bool hasLifted);

    /// <summary>Stops following the finger. The next one that comes down is followed again.</summary>
    public void Stop()
    {
        finger = null;
        Fail();
    }

    internal void Fail()
    {
        var wasRecognized = State == GestureState.Recognized;
        State = GestureState.Failed;
        if (wasRecognized) Completed?.Invoke();
    }

    /// <summary>Takes in what a touch did in this frame. True if the gesture was recognised by that.</summary>
    internal bool Follow(in Touch touch)
    {
        if (touch.Phase == TouchPhase.Began && finger is null && Frame?.Invoke().Contains(touch.Position) != false)
        {
            (finger, start, Place, began) = (touch.Finger, touch.Position, touch.Position, Clock.RealTime);
            (State, Farthest) = (GestureState.Possible, 0);
        }

        if (touch.Finger != finger) return false;
        Offset = (touch.Position - start) / PlatformUtils.PixelsPerCm;
        Farthest = Math.Max(Farthest, Offset.Length());
        Seconds = (float)(Clock.RealTime - began);
        var isNew = State == GestureState.Possible && touch.Phase != TouchPhase.Cancelled && Fits(!touch.IsDown);
        if (isNew)
        {
            State = GestureState.Recognized;
            Recognized?.Invoke(touch.Position);
        }

        if (touch.Position != Place)
        {
            Translation = touch.Position - Place;
            Place = touch.Position;
            if (State == GestureState.Recognized) Moved?.Invoke();
        }

        if (!touch.IsDown) Stop();
        return isNew;
    }
}

public sealed class TapRecognizer : GestureRecognizer
{
    protected override bool Fits(bool hasLifted) => hasLifted && Seconds <= 1 && Farthest <= 1.1f;
}

/// <summary>A quick way to the left or to the right, which may be the beginning of a pan.</summary>
public sealed class SwipeRecognizer : GestureRecognizer
{
    protected internal override bool IsPart => true;

    protected override bool Fits(bool hasLifted) => MathF.Abs(Offset.X) >= 1 && MathF.Abs(Offset.Y) <= 1.5f;
}

/// <summary>A finger that takes something along.</summary>
public sealed class PanRecognizer : GestureRecognizer
{
    protected override bool Fits(bool hasLifted) => Farthest >= 0.5f;
}

public sealed class LongPressRecognizer(float seconds) : GestureRecognizer
{
    protected override bool Fits(bool hasLifted) => !hasLifted && Seconds >= seconds && Farthest <= 1.1f;
}
