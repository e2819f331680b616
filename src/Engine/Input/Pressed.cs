namespace Pexil.Engine;

/// <summary>One key or button. A press and a release between two frames are told in two frames.</summary>
internal sealed class Pressed
{
    private readonly Queue<(bool Down, bool ByHand)> changes = new();
    private bool lastReported;

    public bool IsHeld { get; private set; }
    public bool WentDown { get; private set; }
    public bool WentUp { get; private set; }

    public void Set(bool down) => Set(down, byHand: true);

    /// <summary>It is held no more, but nobody has let it go.</summary>
    public void Cancel() => Set(false, byHand: false);

    public void BeginFrame()
    {
        var (wasHeld, byHand) = (IsHeld, true);
        if (changes.TryDequeue(out var change)) (IsHeld, byHand) = change;
        WentDown = IsHeld && !wasHeld;
        WentUp = wasHeld && !IsHeld && byHand;
    }

    private void Set(bool down, bool byHand)
    {
        if (down == lastReported) return;
        lastReported = down;
        changes.Enqueue((down, byHand));
    }
}
