namespace Pexil.Engine;

/// <summary>One key or button. A press and a release between two frames are told in two frames.</summary>
internal sealed class Pressed
{
    private readonly Queue<bool> changes = new();
    private bool last;

    public bool IsHeld { get; private set; }
    public bool WentDown { get; private set; }
    public bool WentUp { get; private set; }

    public void Set(bool down)
    {
        if (down == last) return;
        last = down;
        changes.Enqueue(down);
    }

    public void Fix()
    {
        var before = IsHeld;
        if (changes.TryDequeue(out var now)) IsHeld = now;
        WentDown = IsHeld && !before;
        WentUp = before && !IsHeld;
    }
}
