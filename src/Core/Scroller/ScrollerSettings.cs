namespace Pexil.Core;

// World units and seconds. The records are shared: a change takes effect at the next use.

/// <summary>How fast a mover goes.</summary>
public abstract class MoverSpeeds
{
    /// <summary>
    /// How closely the items follow a finger: in each frame they make this part of its way, times the frame's seconds. From 60 on, at 60 frames a
    /// second, they make all of it.
    /// </summary>
    public float SwipeScrollSpeed;

    /// <summary>The shift of a move by code in each frame, before <see cref="SwipeScrollSpeed"/> reduces it.</summary>
    public float ClickScrollSpeed;

    /// <summary>The shortest drag that can be a fling.</summary>
    public float MinFastScrollDistance;
}

public sealed class MoverSettings : MoverSpeeds
{
    /// <summary>The row's bounds; the top and the bottom one for a column.</summary>
    public Transform LeftmostItemsAnchor = null!, RightmostItemsAnchor = null!;
}

public sealed class RepeatingMoverSettings : MoverSpeeds;

public sealed class FastScrollSettings
{
    /// <summary>The longest drag, in seconds, that can be a fling.</summary>
    public float MaxTiming;

    /// <summary>Drag length for each item skipped.</summary>
    public float ItemSkipDistance;

    public int MinSkippedItemsCount, MaxSkippedItemsCount;
}

public sealed class TweakerSettings
{
    /// <summary>How fast the items come to rest: in each frame they make this part of the remaining way, times the frame's seconds.</summary>
    public float ScrollSpeed;

    /// <summary>How many items stay in sight at the row's end, from the one on the anchor on; 0 or 1 lets every item rest there.</summary>
    public int MaxItemsRightToAnchor;
}

public sealed class RepeatingItemsTweakerSettings
{
    public float ScrollSpeed;
}

public sealed class AutoScrollSettings
{
    public bool Enabled;

    /// <summary>Idle seconds before a step.</summary>
    public float Timeout;

    public ScrollDirection Direction;
}
