namespace Pexil.Engine;

internal interface IAnimated
{
    void Advance(float seconds);
}

/// <summary>All that animates, in the order in which it woke.</summary>
internal static class Animations
{
    private static readonly List<Component> All = [];

    static Animations() => Statics.OnReset(All.Clear);

    public static void Add(Component animated) => All.Add(animated);

    public static void StepAll()
    {
        var count = All.Count;
        var gone = 0;
        for (var i = 0; i < count && i < All.Count; i++)
        {
            var c = All[i];
            if (c.IsDestroyed) gone++;
            else if (c.IsRunning) Hooks.Guard(c, static c => ((IAnimated)c).Advance(Clock.Delta));
        }

        if (gone > 0) All.RemoveAll(static c => c.IsDestroyed);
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
