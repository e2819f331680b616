namespace Pexil.Engine;

/// <summary>What gives an object something to do. The hooks stand in the order in which they are called.</summary>
public abstract class Component : EngineObject
{
    private bool isEnabled = true, runs;
    private CancellationTokenSource? whileActive, whileAlive;

    /// <summary>Once, at the first activation, inside the call that causes it.</summary>
    protected internal virtual void Wake() { }

    /// <summary>At each activation.</summary>
    protected internal virtual void Enabled() { }

    /// <summary>Once, before the first step in which it takes part.</summary>
    protected internal virtual void FirstFrame() { }

    /// <summary>Once a frame, before all <see cref="Frame"/> calls.</summary>
    protected internal virtual void Early() { }

    protected internal virtual void Frame() { }

    /// <summary>After routines, tweens and animation have moved things.</summary>
    protected internal virtual void Late() { }

    /// <summary>Before a camera draws a renderer that stands beside this component.</summary>
    protected internal virtual void BeforeDraw(Camera camera) { }

    /// <summary>A child of the owner came or went; <see cref="Transform.ChildCount"/> is already right.</summary>
    protected internal virtual void ChildrenChanged() { }

    /// <summary>The game went to the background, or came back.</summary>
    protected internal virtual void Paused(bool paused) { }

    protected internal virtual void Quitting() { }

    protected internal virtual void Disabled() { }

    /// <summary>At the end of the frame, only for what has woken.</summary>
    protected internal virtual void Destroyed() { }

    /// <summary>The object that carries this component.</summary>
    public SceneObject Owner { get; internal set; } = null!;

    public Transform Transform => Owner.Transform;

    /// <summary>The object's name.</summary>
    public override string Name
    {
        get => Owner?.Name ?? "";
        set => Owner.Name = value;
    }

    internal bool HasServices { get; set; }
    internal bool HasWoken { get; set; }
    internal bool HasStarted { get; set; }

    /// <summary>Awake, switched on, on an active object: it takes part in the frame.</summary>
    public bool IsRunning => runs && !IsDestroyed;

    [Stored]
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            if (isEnabled == value) return;
            isEnabled = value;
            if (HasWoken) UpdateRunning();
        }
    }

    public bool IsActiveAndEnabled => isEnabled && Owner.IsActive && !IsDestroyed;

    /// <summary>Ends when the object is switched off or destroyed; routines live under it.</summary>
    public CancellationToken WhileActive
    {
        get
        {
            if (!Owner.IsActive || IsDestroyed) return new(true);
            return (whileActive ??= new()).Token;
        }
    }

    /// <summary>Ends when the component is destroyed, from that call on.</summary>
    public CancellationToken WhileAlive => IsDestroyed ? new(true) : (whileAlive ??= new()).Token;

    /// <summary>Runs the steps up to the first wait at once. Nothing is returned when that was all.</summary>
    public Routine? StartRoutine(System.Collections.IEnumerator steps) => Routine.Start(steps, this);

    protected internal override void MarkDestroyed()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        EndActive();
        whileAlive?.Cancel();
        OnMarkedDestroyed();
        Stage.RemoveLater(this);
    }

    /// <summary>For what must end in the very call that destroys, such as a sound.</summary>
    protected internal virtual void OnMarkedDestroyed() { }

    internal void Activate()
    {
        if (!HasWoken)
        {
            HasWoken = true;
            Hooks.Add(this);
            Report.Guard(this, static c => c.Wake());
        }

        UpdateRunning();
    }

    internal void Deactivate()
    {
        EndActive();
        UpdateRunning();
    }

    internal void UpdateRunning()
    {
        var running = IsActiveAndEnabled;
        if (running == runs) return;
        runs = running;
        if (running)
        {
            if (!HasStarted) Hooks.AwaitFirstFrame(this);
            Report.Guard(this, static c => c.Enabled());
        }
        else Report.Guard(this, static c => c.Disabled());
    }

    private void EndActive()
    {
        whileActive?.Cancel();
        whileActive = null;
    }

    public override string ToString() => Owner is null ? GetType().Name : $"{Owner.Path} ({GetType().Name})";
}
