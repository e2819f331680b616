using System.Runtime.InteropServices;

namespace Pexil.Engine;

/// <summary>
/// The fingers on the picture, read once a frame. What happened between two frames is told in order, one
/// beginning or end of a finger a frame, so that a quick tap is not lost and every finger ends.
/// </summary>
public static class Touches
{
    private static readonly List<Finger> Fingers = [];
    private static readonly List<Touch> Current = [];

    static Touches() => Statics.Begin(() =>
    {
        Fingers.Clear();
        Current.Clear();
        AllowsMany = true;
    });

    /// <summary>The fingers of this frame, oldest first; those that ended in it are still there.</summary>
    public static ReadOnlySpan<Touch> All => CollectionsMarshal.AsSpan(Current);

    public static int Count => Current.Count;

    /// <summary>A finger has come down in this frame.</summary>
    public static bool HasBegun => Current.Exists(static t => t.Phase == TouchPhase.Began);

    /// <summary>When off, only the first finger counts until it lifts.</summary>
    public static bool AllowsMany { get; set; }

    // What the window reports, and what tests do instead. Positions are in the picture's pixels, origin lower left.

    public static void Press(long id, Vector2 position, TouchKind kind = TouchKind.Finger, TouchForce? force = null)
    {
        var finger = Find(id);
        if (finger is { IsDown: true }) return;
        if (!AllowsMany && Fingers.Exists(static f => f.IsDown)) return;
        if (finger is null) Fingers.Add(finger = new Finger(id));
        finger.IsDown = true;
        finger.Events.Enqueue(new(Change.Press, position, kind, force ?? TouchForce.Finger));
    }

    public static void Move(long id, Vector2 position, TouchForce? force = null)
    {
        if (Find(id) is { IsDown: true } finger) finger.Events.Enqueue(new(Change.Move, position, default, force));
    }

    public static void Release(long id, Vector2? position = null) => End(id, Change.Release, position);

    public static void Cancel(long id) => End(id, Change.Cancel, null);

    /// <summary>The window lost the focus: no finger stays held.</summary>
    public static void CancelAll()
    {
        foreach (var finger in Fingers) Cancel(finger.Id);
    }

    internal static void BeginFrame()
    {
        Current.Clear();
        for (var i = 0; i < Fingers.Count; i++)
        {
            var finger = Fingers[i];
            if (finger.Number < 0 && !AllowsMany && Current.Count > 0) continue;
            if (finger.Number < 0) finger.Number = FreeNumber();
            finger.Step();
            Current.Add(finger.Touch);
        }

        // A finger that touched again at once waits for its next turn behind the others.
        for (var i = Fingers.Count - 1; i >= 0; i--)
        {
            var finger = Fingers[i];
            if (finger.Number < 0 || finger.Touch.IsDown) continue;
            Fingers.RemoveAt(i);
            finger.Number = -1;
            if (finger.Events.Count > 0) Fingers.Add(finger);
        }
    }

    private static Finger? Find(long id)
    {
        foreach (var finger in Fingers)
            if (finger.Id == id) return finger;
        return null;
    }

    private static void End(long id, Change change, Vector2? position)
    {
        if (Find(id) is not { IsDown: true } finger) return;
        if (position is { } last) Move(id, last);
        finger.IsDown = false;
        finger.Events.Enqueue(new(change, default, default, null));
    }

    private static int FreeNumber()
    {
        for (var number = 0; ; number++)
            if (!Fingers.Exists(f => f.Number == number)) return number;
    }

    private enum Change { Press, Move, Release, Cancel }

    private readonly record struct Event(Change Change, Vector2 Position, TouchKind Kind, TouchForce? Force);

    private sealed class Finger(long id)
    {
        public long Id => id;

        /// <summary>Below 0 until its beginning has been told.</summary>
        public int Number { get; set; } = -1;

        /// <summary>After all events that have come in, told or not.</summary>
        public bool IsDown { get; set; }

        public Queue<Event> Events { get; } = new();
        public Touch Touch { get; private set; }

        public void Step()
        {
            if (Events.TryPeek(out var first) && first.Change == Change.Press)
            {
                Events.Dequeue();
                Touch = new(Number, id, TouchPhase.Began, first.Position, first.Kind, first.Force ?? TouchForce.Finger);
                return;
            }

            var touch = Touch with { Phase = TouchPhase.Stationary };
            while (touch.IsDown && Events.TryDequeue(out var next))
            {
                if (next.Change == Change.Move)
                {
                    var phase = next.Position == Touch.Position ? TouchPhase.Stationary : TouchPhase.Moved;
                    touch = touch with { Phase = phase, Position = next.Position, Force = next.Force ?? touch.Force };
                }
                else touch = touch with { Phase = next.Change == Change.Release ? TouchPhase.Ended : TouchPhase.Cancelled };
            }

            Touch = touch;
        }
    }
}
