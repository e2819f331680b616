namespace Pexil.Game;

/// <summary>Where the parts of the belt find each other.</summary>
public sealed class ConveyorScrollerModules : NarvoSceneComponent
{
    public TouchInput TouchInput = null!;
    public LockableScroller Scroller = null!;
    public HorizontalContentFitter Fitter = null!;
    public ContentContainer ContentContainer = null!;
    public LockableRepeatingHorizontalMover Mover = null!;
    public LockableRepeatingTweaker Tweaker = null!;
    public ClosestItemCallback ClosestItemCallback = null!;
    public HorizontalMoverCallback HorizontalMoverCallback = null!;
}
