namespace Pexil.Core;

/// <summary>Moves on by an item when nobody has touched for a while.</summary>
public sealed class AutoScroll : ScrollerModule
{
    private float idle;

    public TouchInput Input = null!;
    public HorizontalMover Mover = null!;
    public AutoScrollSettings Settings = new();

    public override void Execute()
    {
        if (!Settings.Enabled) return;
        idle = Mover.IsScrolling || Input.IsTouched || Input.IsSwiping ? 0 : idle + Clock.Delta;
        if (idle < Settings.Timeout) return;
        Mover.ScrollOneItem(Settings.Direction);
        idle = 0;
    }
}
