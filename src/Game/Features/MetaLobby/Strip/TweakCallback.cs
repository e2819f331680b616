namespace Pexil.Game;

/// <summary>Tells which card has come to rest in the middle.</summary>
public sealed class TweakCallback : RestCallback
{
    public HorizontalMover HorizontalMover = null!;
    protected override ItemMover Moves => HorizontalMover;
}
