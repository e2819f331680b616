namespace Pexil.Engine;

/// <summary>One key or button. A press and a release between two frames are told in two frames.</summary>
internal sealed class Pressed
{
    private readonly Queue<(bool Down, bool IsMeant)> changes = new();
    private bool last;

    public bool IsHeld { get; private set; }
    public bool WentDown { get; private set; }
    public bool WentUp { get; private set; }

    public void Set(bool down) => Set(down, isMeant: true);

    /// <summary>It is held no more, but nobody has let it go.</summary>
    public void Cancel() => Set(false, isMeant: false);

    public void Fix()
    {
        var (before, isMeant) = (IsHeld, true);
        if (changes.TryDequeue(out var now)) (IsHeld, isMeant) = now;
        WentDown = IsHeld && !before;
        WentUp = before && !IsHeld && isMeant;
    }

    private void Set(bool down, bool isMeant)
    {
        if (down == last) return;
        last = down;
        changes.Enqueue((down, isMeant));
    }
}
