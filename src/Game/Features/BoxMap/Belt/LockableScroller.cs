namespace Pexil.Game;

/// <summary>The belt's scroller: it can be set up again for new items, and stands still while locked. A move by code goes on.</summary>
public sealed class LockableScroller : Scroller
{
    private bool isLock;

    public void Lock() => isLock = true;
    public void Unlock() => isLock = false;

    public override void Setup()
    {
        Forget();
        base.Setup();
    }

    protected override void Frame()
    {
        if (!isLock) ExecuteModules();
    }
}

/// <summary>Moves the endless row, and tells when a move by code begins and ends.</summary>
public sealed class LockableRepeatingHorizontalMover : RepeatingHorizontalMover
{
    private bool isLock;

    public event EventHandler? OnStartScrolling;
    public event EventHandler? OnStopScrolling;

    /// <summary>The finger moves nothing; moves by code still run.</summary>
    public void Lock() => isLock = true;

    public void Unlock() => isLock = false;

    public override void Execute()
    {
        if (!isLock) base.Execute();
    }

    /// <summary>Ends a move whose items are about to go.</summary>
    public void StopScrolling()
    {
        if (!IsScrolling) return;
        Cancel();
        OnStopScrolling?.Invoke(this, EventArgs.Empty);
    }

    protected override void Start(int itemIndex, ScrollDirection direction, bool ignoreBounds, Action? callback)
    {
        if (IsScrolling) return;
        base.Start(itemIndex, direction, ignoreBounds, () => OnStopScrolling?.Invoke(this, EventArgs.Empty));
        OnStartScrolling?.Invoke(this, EventArgs.Empty);
    }
}

public sealed class LockableRepeatingTweaker : RepeatingItemsTweaker
{
    public bool IsLock { get; private set; }

    public void Lock() => IsLock = true;
    public void Unlock() => IsLock = false;

    public override void Execute()
    {
        // The base class waits for a move by code only while the pointer is over the belt. Elsewhere it would pull the belt back in each frame,
        // and where frames are long the move would never end.
        if (!IsLock && !Mover.IsScrolling) base.Execute();
    }
}
