using System.Runtime.CompilerServices;

namespace Pexil.Engine;

/// <summary>
/// A value on its way. Tweens move after the frame's routines, oldest first, so that of two on one value the later wins.
/// One whose target is destroyed ends quietly.
/// </summary>
public sealed class Tween
{
    private static readonly List<Tween> All = [];

    private readonly EngineObject? target;
    private readonly Func<Action<float>> begin;
    private Action<float>? move;
    private Action? whenDone;
    private Func<bool>? keepGoing;
    private Ease ease = Engine.Ease.OutQuad;
    private float time, delay;
    private int rounds = 1;
    private bool returns;
    private readonly int startFrame = Clock.FrameNumber;

    static Tween() => Statics.Begin(All.Clear);

    private Tween(EngineObject? target, float seconds, Func<Action<float>> begin, [CallerMemberName] string what = "")
    {
        (this.target, this.begin, Duration, What) = (target, begin, seconds, what);
        All.Add(this);
    }

    /// <summary>The tweens under way on an object or one of its components.</summary>
    public static IEnumerable<Tween> Of(SceneObject o) => All.Where(t => t.IsActive && (t.target == o || t.target is Component c && c.Owner == o));

    /// <summary>The name of the method that made it, such as "MoveLocal", for the developers' panel.</summary>
    public string What { get; }

    public float Duration { get; private set; }

    /// <summary>Under way: neither ended nor stopped.</summary>
    public bool IsActive { get; private set; } = true;

    /// <summary>Arrived; not so if it was stopped.</summary>
    public bool IsComplete { get; private set; }

    // What can be tweened ------------------------------------------------------------------------------------------

    /// <summary>Any value: <paramref name="begin"/> reads the start at the first step and gives what sets the value at a part of the way.</summary>
    public static Tween Value(EngineObject? target, float seconds, Func<Action<float>> begin) => new(target, seconds, begin);

    public static Tween Number(EngineObject target, Func<float> get, Action<float> set, float to, float seconds) => new(target, seconds, () =>
    {
        var from = get();
        return t => set(from + (to - from) * t);
    });

    public static Tween Move(Transform t, Vector3 to, float seconds) => Vector(t, () => t.Position, v => t.Position = v, to, seconds);
    public static Tween MoveLocal(Transform t, Vector3 to, float seconds) => Vector(t, () => t.LocalPosition, v => t.LocalPosition = v, to, seconds);
    public static Tween Scale(Transform t, Vector3 to, float seconds) => Vector(t, () => t.LocalScale, v => t.LocalScale = v, to, seconds);

    /// <summary>Turns to these local degrees the short way.</summary>
    public static Tween Turn(Transform t, Vector3 degrees, float seconds) => new(t.Owner, seconds, () =>
    {
        var from = t.LocalRotation;
        var to = Maths.Turn(degrees);
        return part => t.LocalRotation = Quaternion.Slerp(from, to, part);
    });

    /// <summary>Turns by so many degrees about z, full rounds included.</summary>
    public static Tween Spin(Transform t, float degrees, float seconds) => new(t.Owner, seconds, () =>
    {
        var from = t.LocalRotation;
        return part => t.LocalRotation = from * Maths.Turn(new(0, 0, degrees * part));
    });

    /// <summary>Nothing but time; for callbacks and pauses in a row.</summary>
    public static Tween Pause(EngineObject? target, float seconds) => new(target, seconds, static () => static _ => { });

    private static Tween Vector(Transform t, Func<Vector3> get, Action<Vector3> set, Vector3 to, float seconds, [CallerMemberName] string what = "") => new(t.Owner, seconds, () =>
    {
        var from = get();
        return part => set(from + (to - from) * part);
    }, what);

    // How -----------------------------------------------------------------------------------------------------------

    public Tween With(Ease value)
    {
        ease = value;
        return this;
    }

    public Tween After(float seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>Repeats so many times, −1 without end; with a return every second round runs backwards.</summary>
    public Tween Repeat(int times = -1, bool andReturn = false)
    {
        (rounds, returns) = (times, andReturn);
        return this;
    }

    public Tween Then(Action action)
    {
        whenDone += action;
        return this;
    }

    /// <summary>Starts the next one when this one arrives.</summary>
    public Tween Then(Func<Tween> next) => Then(() => { next(); });

    /// <summary>Ends quietly as soon as this no longer holds.</summary>
    public Tween While(Func<bool> condition)
    {
        keepGoing = condition;
        return this;
    }

    /// <summary>Ends the tween. The value stays where it is.</summary>
    public void Stop() => IsActive = false;

    /// <summary>Jumps to its end.</summary>
    public void Finish()
    {
        if (!IsActive) return;
        (move ??= begin())(End);
        Arrive();
    }

    /// <summary>Ends when the tween arrives or is stopped.</summary>
    public Task WhenOver(CancellationToken token = default) => Wait.Until(() => !IsActive, token);

    private float End => returns && rounds % 2 == 0 ? 0 : 1;

    internal static void StepAll()
    {
        var count = All.Count;
        var endedCount = 0;
        for (var i = 0; i < count && i < All.Count; i++)
        {
            var tween = All[i];
            if (tween.IsActive && tween.startFrame < Clock.FrameNumber) tween.Step();
            if (!tween.IsActive) endedCount++;
        }

        if (endedCount > 0) All.RemoveAll(static t => !t.IsActive);
    }

    private void Step()
    {
        try
        {
            if (target is { IsDestroyed: true } || keepGoing is not null && !keepGoing())
            {
                IsActive = false;
                return;
            }

            time += Clock.Delta;
            if (time < delay) return;
            move ??= begin();
            var part = Duration <= 0 ? 1 : (time - delay) / Duration;
            if (rounds >= 0 && part >= rounds - 1e-5f)
            {
                move(End);
                Arrive();
                return;
            }

            var round = (int)part;
            part -= round;
            move(ease.At(returns && round % 2 == 1 ? 1 - part : part));
        }
        catch (Exception e)
        {
            IsActive = false;
            Report.Exception(e, target);
        }
    }

    private void Arrive()
    {
        IsActive = false;
        IsComplete = true;
        whenDone?.Invoke();
    }
}
