namespace Pexil.Game;

/// <summary>Tells when another item has become the nearest to the anchor.</summary>
public sealed class ClosestItemCallback : ScrollerModule
{
    private Transform? lastClosestToAnchorItem;

    public ContentContainer ContentContainer = null!;

    public event EventHandler<Transform>? OnChangeClosestItem;

    public override void Execute()
    {
        if (ContentContainer.ClosestToAnchorItem is not { } item || item == lastClosestToAnchorItem) return;
        lastClosestToAnchorItem = item;
        OnChangeClosestItem?.Invoke(this, item);
    }
}

/// <summary>Tells when the row begins to move, moves, and stands again.</summary>
public sealed class HorizontalMoverCallback : ScrollerModule
{
    private const float SamePlace = 1e-10f, Rest = 0.0001f;

    private Transform? firstItem;
    private Vector3 lastPosition;
    private bool isMoving;

    public ContentContainer ContentContainer = null!;

    public event EventHandler? OnStartMove;
    public event EventHandler? OnStopMove;
    public event EventHandler? OnMove;

    public override void Execute()
    {
        var position = firstItem!.Position;
        if (Vector3.DistanceSquared(lastPosition, position) >= SamePlace)
        {
            if (!isMoving) OnStartMove?.Invoke(this, EventArgs.Empty);
            isMoving = true;
            OnMove?.Invoke(this, EventArgs.Empty);
        }

        if (isMoving && MathF.Abs(lastPosition.X - position.X) < Rest)
        {
            isMoving = false;
            OnStopMove?.Invoke(this, EventArgs.Empty);
        }

        lastPosition = position;
    }

    protected override void Prepare()
    {
        firstItem = ContentContainer.Settings.Items[0];
        lastPosition = firstItem.Position;
    }
}
