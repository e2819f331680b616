using static Pexil.Testing.GameTest;

namespace Pexil.Testing;

/// <summary>Plays with the six keys of a television's remote control and nothing else.</summary>
public static class RemotePlayer
{
    /// <summary>In the order of the ways on the <see cref="Map"/>.</summary>
    public static readonly RemoteKey[] Arrows = [RemoteKey.Left, RemoteKey.Right, RemoteKey.Up, RemoteKey.Down];

    public static RemoteControl Remote => Search.First<RemoteControl>() ?? throw new InvalidOperationException("There is no remote control: the device is no television");

    public static void Press(RemoteKey key)
    {
        Keys.Press(key);
        Frames(2);
        Keys.Release(key);
        Frames(2);
    }

    /// <summary>Goes to something by the fewest arrows, and presses it.</summary>
    public static void Choose(SceneObject goal)
    {
        for (var (steps, pressed) = (0, ""); RemoteControl.Selected != goal; steps++)
        {
            if (steps > 40) throw new InvalidOperationException($"The arrows do not come to {goal.Path}:{pressed}");
            foreach (var (arrow, next) in RouteTo(goal))
            {
                Press(arrow);
                Frames(10);
                pressed += $" {arrow} {RemoteControl.Selected?.Name}";
                // A row that has moved has brought others into sight.
                if (RemoteControl.Selected != next) break;
            }
        }

        Press(RemoteKey.Submit);
    }

    /// <summary>Each thing that can be selected now, with those to which the arrows lead from there. Meanwhile the game stands still.</summary>
    public static Dictionary<SceneObject, SceneObject[]> Map()
    {
        var (selected, scale) = (Remote.Menu.Selected, Clock.Scale);
        Clock.Scale = 0;
        var rows = Search.All<Core.Scroller>().ToArray();
        foreach (var row in rows) row.IsEnabled = false;
        var map = RemoteControl.Reachable.ToArray().ToDictionary(o => o, o => Array.ConvertAll(Arrows, arrow =>
        {
            Remote.Menu.Selected = o;
            Press(arrow);
            return Remote.Menu.Selected ?? o;
        }));
        Remote.Menu.Selected = selected;
        Frames();
        Clock.Scale = scale;
        foreach (var row in rows) row.IsEnabled = true;

        // A row's last items in sight come to the middle: from there the ways up and down are those of the one that is there now.
        foreach (var row in Search.All<Core.ContentContainer>())
        {
            var rowItems = row.Settings.Items.Select(i => i.Owner).Where(map.ContainsKey).OrderBy(o => o.Transform.Position.X).ToArray();
            if (row.ClosestToAnchorItem?.Owner is { } middle && map.TryGetValue(middle, out var neighbours))
                foreach (var last in (SceneObject[])[rowItems[0], rowItems[^1]]) neighbours.AsSpan(2).CopyTo(map[last].AsSpan(2));
        }

        return map;
    }

    /// <summary>What cannot be reached from everywhere, each as "from → to".</summary>
    public static IReadOnlyList<string> Gaps()
    {
        var map = Map();
        return [.. from start in map.Keys let reached = From(start, map) from o in map.Keys where !reached.ContainsKey(o) select $"{start.Path} → {o.Path}"];
    }

    private static List<(RemoteKey Arrow, SceneObject? Next)> RouteTo(SceneObject goal)
    {
        var route = new List<(RemoteKey, SceneObject?)>();
        // What is still out of sight lies to a side.
        if (RemoteControl.Selected is not { } start || From(start, Map()) is var reached && !reached.ContainsKey(goal)) return [(RemoteKey.Right, null)];
        for (var current = goal; current != start; current = reached[current].Before) route.Insert(0, (reached[current].Arrow, current));
        return route;
    }

    /// <summary>All that the arrows lead to, each with the last step of the way.</summary>
    private static Dictionary<SceneObject, (SceneObject Before, RemoteKey Arrow)> From(SceneObject start, Dictionary<SceneObject, SceneObject[]> map)
    {
        var reached = new Dictionary<SceneObject, (SceneObject, RemoteKey)> { [start] = default };
        var next = new Queue<SceneObject>([start]);
        while (next.TryDequeue(out var current))
            for (var i = 0; i < Arrows.Length; i++)
                if (map.TryGetValue(current, out var neighbours) && reached.TryAdd(neighbours[i], (current, Arrows[i]))) next.Enqueue(neighbours[i]);
        return reached;
    }
}
