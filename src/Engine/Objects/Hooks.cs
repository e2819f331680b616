namespace Pexil.Engine;

/// <summary>The live components, walked hook by hook in the order in which they woke.</summary>
internal static class Hooks
{
    private static readonly Walk Earlies = new(nameof(Component.Early), static c => c.Early());
    private static readonly Walk EachFrame = new(nameof(Component.Frame), static c => c.Frame());
    private static readonly Walk Lates = new(nameof(Component.Late), static c => c.Late());
    private static readonly Walk Pauses = new(nameof(Component.Paused), static c => c.Paused(Stage.IsPaused));
    private static readonly Walk Quits = new(nameof(Component.Quitting), static c => c.Quitting());
    private static readonly Dictionary<Type, bool> HearsDrawing = [];
    private static readonly List<Component> Newcomers = [];

    static Hooks() => Statics.Begin(() =>
    {
        foreach (var walk in (Walk[])[Earlies, EachFrame, Lates, Pauses, Quits]) walk.Clear();
        Newcomers.Clear();
    });

    internal static void Add(Component c)
    {
        Earlies.Add(c);
        EachFrame.Add(c);
        Lates.Add(c);
        Pauses.Add(c);
        Quits.Add(c);
        if (!HearsDrawing.TryGetValue(c.GetType(), out var hears))
            HearsDrawing[c.GetType()] = hears = Overrides(c.GetType(), nameof(Component.BeforeDraw));
        if (hears) c.Owner.HearsDrawing = true;
    }

    private static bool Overrides(Type type, string hook)
    {
        for (var t = type; t != typeof(Component); t = t.BaseType!)
            if (Array.Exists(t.GetMethods(TypeTable.DeclaredMembers), m => m.IsVirtual && m.Name == hook)) return true;
        return false;
    }

    internal static void AwaitFirstFrame(Component c) => Newcomers.Add(c);

    internal static void FirstFrames()
    {
        // What wakes in such a call still gets its own first frame now.
        for (var i = 0; i < Newcomers.Count; i++)
        {
            var c = Newcomers[i];
            if (!c.IsRunning || c.HasStarted) continue;
            c.HasStarted = true;
            Report.Guard(c, static c => c.FirstFrame());
        }

        Newcomers.Clear();
    }

    internal static void Early() => Earlies.Run(started: true);
    internal static void Frames() => EachFrame.Run(started: true);
    internal static void Late() => Lates.Run(started: true);
    internal static void Paused() => Pauses.Run(started: false);
    internal static void Quitting() => Quits.Run(started: false);

    private sealed class Walk(string hook, Action<Component> call)
    {
        private readonly List<Component> components = [];
        private readonly Dictionary<Type, bool> overrides = [];

        public void Add(Component c)
        {
            var type = c.GetType();
            if (!overrides.TryGetValue(type, out var overridden)) overrides[type] = overridden = Overrides(type, hook);
            if (overridden) components.Add(c);
        }

        public void Run(bool started)
        {
            var count = components.Count;
            var destroyedCount = 0;
            for (var i = 0; i < count && i < components.Count; i++)
            {
                var c = components[i];
                if (c.IsDestroyed) destroyedCount++;
                else if (c.IsRunning && (c.HasStarted || !started)) Report.Guard(c, call);
            }

            if (destroyedCount > 0) components.RemoveAll(static c => c.IsDestroyed);
        }

        public void Clear() => components.Clear();
    }
}
