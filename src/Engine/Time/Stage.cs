namespace Pexil.Engine;

/// <summary>The whole game, one step at a time. The window calls <see cref="Step"/> in its loop, tests call it by hand.</summary>
public static class Stage
{
    private static readonly List<EngineObject> Destroyed = [];

    static Stage() => Statics.Begin(() =>
    {
        Destroyed.Clear();
        IsPaused = IsQuitting = false;
        ServicesFor = null;
        Ticks = null;
        TreeVersion++;
    });

    /// <summary>Fills a component's services before it wakes; set by the composition.</summary>
    public static Action<Component>? ServicesFor { get; set; }

    /// <summary>After the late calls: the container's ticked services.</summary>
    public static Action? Ticks { get; set; }

    public static bool IsPaused { get; private set; }

    /// <summary>The game is ending: nothing new should be created.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Changes whenever an object came, went, moved in the tree or was switched: for lists kept by others.</summary>
    public static int TreeVersion { get; private set; }

    internal static void TreeChanged() => TreeVersion++;

    /// <summary>Advances everything by one frame of so many real seconds.</summary>
    public static void Step(double seconds)
    {
        MainThread.Enter();
        MainThread.BeginFrame();
        Clock.Advance(seconds);
        Input.BeginFrame();

        Hooks.FirstFrames();
        Hooks.Early();
        Hooks.Frames();

        MainThread.RunPosted();
        Wait.ResumeFrame();
        Tween.StepAll();
        Animations.StepAll();

        Hooks.Late();
        Report.Guard(static () => Ticks?.Invoke());
        Animations.PoseNew();

        Report.Guard(Painter.DrawFrame);
        Wait.ResumeEnd();

        RemoveDestroyed();
        Scenes.LoadRequested();
        Saving.Step();
        Mixer.Step(seconds);
    }

    /// <summary>The window went to the background, or came back. Between the two nothing steps.</summary>
    public static void Pause(bool paused)
    {
        if (paused == IsPaused) return;
        IsPaused = paused;
        Hooks.Paused();
        // The system may end a program in the background without warning.
        if (paused) Saving.Step();
    }

    /// <summary>Ends the game in order: scenes, then what survives them.</summary>
    public static void Quit()
    {
        if (IsQuitting) return;
        Pause(true);
        IsQuitting = true;
        Hooks.Quitting();
        // Whatever fails on the way, what the child has reached is saved.
        foreach (var scene in Scenes.All.ToArray()) Report.Guard(() => Scenes.Close(scene));
        RemoveDestroyed();
        foreach (var survivor in Scenes.Survivors.Roots.ToArray()) survivor.Destroy();
        RemoveDestroyed();
        Context.Project?.Dispose();
        Saving.Step();
    }

    internal static void RemoveLater(EngineObject destroyed) => Destroyed.Add(destroyed);

    internal static void RemoveDestroyed()
    {
        for (var i = 0; i < Destroyed.Count; i++)
        {
            switch (Destroyed[i])
            {
                case Component c:
                    c.UpdateRunning();
                    if (c.HasWoken) Report.Guard(c, static c => c.Destroyed());
                    c.Owner.Remove(c);
                    break;
                case SceneObject o:
                    o.EndLatecomers();
                    if (o.Transform.Parent is not { Owner.IsDestroyed: true }) o.Transform.Detach();
                    break;
            }
        }

        Destroyed.Clear();
    }

    internal static void GiveServices(SceneObject tree)
    {
        foreach (var o in tree.Walk())
            foreach (var component in o.Components.ToArray()) GiveServices(component);
    }

    internal static void GiveServices(Component component)
    {
        if (!component.HasServices) ServicesFor?.Invoke(component);
    }
}
