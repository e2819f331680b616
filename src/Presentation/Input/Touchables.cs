namespace Pexil.Presentation;

/// <summary>Everything that a finger could touch now, and that would answer.</summary>
internal sealed class Touchables
{
    // A part of the picture's width and height. What is so large is no button, but the ground on which buttons stand.
    private const float WholePicture = 0.95f;

    // The part of an object's width and height that must be within the picture: what has nearly left it does not count.
    private const float LeastVisible = 0.35f;

    // Where an object is tested, as parts of its area: a button at several points, since something small may pass before one of them,
    // and a ground near its corners, since a panel stands before its middle.
    private static readonly Vector2[] Probes = [new(0.5f), new(0.25f), new(0.75f, 0.25f), new(0.25f, 0.75f), new(0.75f)], Corners = [new(0.02f), new(0.98f)];

    private readonly List<SceneObject> objects = [];

    public IReadOnlyList<SceneObject> All => objects;

    /// <summary>What lies behind a dialog and closes it. It counts among the others only where there are none.</summary>
    public SceneObject? Ground { get; private set; }

    /// <summary>What Back presses. Arrows need not come to it.</summary>
    public SceneObject? WayBack { get; private set; }

    public bool Contains(SceneObject? o) => o.IsLive() && objects.Contains(o);

    public void Find()
    {
        objects.Clear();
        Ground = WayBack = null;
        var colliders = Hits.All;
        for (var i = 0; i < colliders.Count; i++)
        {
            var o = colliders[i].Owner;
            if (objects.Contains(o) || !IsTouchable(colliders[i], out var isGround)) continue;
            if (isGround)
            {
                Ground = o;
                continue;
            }

            if (o.Get<IWayBack>() is not null) WayBack ??= o;
            if (o.Get<IHasOwnKey>() is null) objects.Add(o);
        }

        // If the way back has a key of its own, a child is at play: only that key leads out, and the parents' menu waits on the map.
        if (WayBack?.Get<IHasOwnKey>() is not null) objects.RemoveAll(static o => o.Get<ILeadsAway>() is not null);
        if (objects.Count == 0 && Ground is not null) objects.Add(Ground);
    }

    public static bool IsTouchable(SceneObject? o) => o.Live()?.Get<Collider>() is { IsRunning: true } collider && IsTouchable(collider, out _);

    private static bool IsTouchable(Collider collider, out bool isGround)
    {
        var area = SelectionFrame.AreaOf(collider);
        var corner = Vector2.Max(area.Min(), Vector2.Zero);
        var visible = Vector2.Min(area.Max(), Screen.Size) - corner;
        var isWide = visible.X >= WholePicture * Screen.Width;
        isGround = isWide && visible.Y >= WholePicture * Screen.Height;
        // A strip across the picture only catches drags.
        if (visible.X <= 0 || visible.Y <= 0 || isWide != isGround) return false;
        if (!isGround && (visible.X < LeastVisible * area.Width || visible.Y < LeastVisible * area.Height)) return false;
        return AnswersTouch(collider.Owner) && IsHit(collider.Owner, corner, visible, isGround ? Corners : Probes);
    }

    private static bool AnswersTouch(SceneObject o) =>
        MessageUtility.Answers(o, InputMT.MouseUpAsButtonName) || MessageUtility.Answers(o, InputMT.MouseDownName);

    private static bool IsHit(SceneObject o, Vector2 corner, Vector2 size, Vector2[] probes)
    {
        foreach (var probe in probes)
            if (InputMT.ObjectAt(corner + probe * size) == o) return true;
        return false;
    }
}
