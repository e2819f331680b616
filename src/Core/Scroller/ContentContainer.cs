namespace Pexil.Core;

public sealed class ContentSettings
{
    /// <summary>Where the current item rests.</summary>
    public Transform Anchor = null!;

    public Transform ItemParent = null!;

    /// <summary>From one item to the next, in the items' own space.</summary>
    public Vector3 GapSize;

    public List<Transform> Items = [];
}

/// <summary>Knows the items. Every answer comes from where they stand now.</summary>
public class ContentContainer : ScrollerModule
{
    public ContentSettings Settings = new();

    /// <summary>Of equals the first listed; depth does not count.</summary>
    public Transform? ClosestToAnchorItem => FindBest(static (item, anchor) => -Vector2.DistanceSquared(item.To2D(), anchor.To2D()), Settings.Anchor.Position, first: true);

    public int CurrentItemIndex => ClosestToAnchorItem is { } item ? Settings.Items.IndexOf(item) : -1;

    // Of equals the last listed.
    public Transform? LeftmostItem => FindBest(static (item, _) => -item.X);
    public Transform? RightmostItem => FindBest(static (item, _) => item.X);
    public Transform? TopmostItem => FindBest(static (item, _) => item.Y);
    public Transform? BottommostItem => FindBest(static (item, _) => -item.Y);

    // Asked several times a frame: it leaves no garbage.
    private Transform? FindBest(Func<Vector3, Vector3, float> value, Vector3 anchor = default, bool first = false)
    {
        Transform? best = null;
        var highest = float.NegativeInfinity;
        foreach (var item in Settings.Items)
        {
            var score = value(item.Position, anchor);
            if (score < highest || score == highest && first) continue;
            (best, highest) = (item, score);
        }

        return best;
    }
}

/// <summary>Drops items that the game has destroyed; stands before what reads their places.</summary>
public sealed class RemoveDestroyedItemsFromContainer : ScrollerModule
{
    public ContentContainer Container = null!;

    public override void Execute()
    {
        if (Container.Settings.Items.Exists(static i => !i.IsLive()))
            Container.Settings.Items = Container.Settings.Items.FindAll(static i => i.IsLive());
    }
}
