namespace Pexil.Engine;

internal interface IAnimated
{
    void Advance(float seconds);
}

/// <summary>All that animates, in the order in which it woke.</summary>
internal static class Animations
{
    private static readonly List<Component> All = [];
    private static int steppedCount;

    static Animations() => Statics.Begin(All.Clear);

    public static void Add(Component animated) => All.Add(animated);

    public static void StepAll()
    {
        All.RemoveAll(static c => c.IsDestroyed);
        steppedCount = All.Count;
        Step(0, static c => ((IAnimated)c).Advance(Clock.Delta));
    }

    /// <summary>What has woken since the step takes its first pose, before it is drawn.</summary>
    public static void PoseNew() => Step(steppedCount, static c => ((IAnimated)c).Advance(0));

    private static void Step(int from, Action<Component> step)
    {
        var count = All.Count;
        for (var i = from; i < count && i < All.Count; i++)
            if (All[i].IsRunning) Report.Guard(All[i], step);
    }

    /// <summary>Makes the calls that a clip holds between two running times.</summary>
    public static void Call(SceneObject o, AnimationClip clip, float from, float to, WrapMode wrap)
    {
        if (clip.Events.Count == 0 || from == to || clip.Length <= 0) return;
        for (var i = 0; i < clip.Events.Count; i++)
        {
            var e = clip.Events[i];
            if (wrap == WrapMode.Loop)
            {
                var rounds = MathF.Floor((to - e.Time) / clip.Length) - MathF.Floor((from - e.Time) / clip.Length);
                if (rounds == 0 && !(from == 0 && e.Time == 0)) continue;
            }
            else if (from < to ? !(e.Time > from || e.Time == 0 && from == 0) || e.Time > to : !(e.Time < from) || e.Time < to) continue;

            o.Send(e.Call, e);
        }
    }
}
