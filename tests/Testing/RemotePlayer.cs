namespace Pexil.Testing;

/// <summary>Plays with the six keys of a television's remote control and nothing else.</summary>
public static class RemotePlayer
{
    private static readonly RemoteKey[] Arrows = [RemoteKey.Left, RemoteKey.Right, RemoteKey.Up, RemoteKey.Down];

    public static RemoteControl Remote => Search.First<RemoteControl>() ?? throw new InvalidOperationException("There is no remote control: the device is no television");

    public static void Press(RemoteKey key)
    {
        Keys.Press(key);
        Steps(3);
        Keys.Release(key);
        Steps(3);
    }

    /// <summary>Goes to something by the fewest arrows, and presses it.</summary>
    public static void Choose(SceneObject goal)
    {
        // A way along a row brings more of it into sight: it is sought anew after each step.
        for (var steps = 0; RemoteControl.Selected != goal; steps++)
        {
            if (steps > 60) throw new InvalidOperationException($"The arrows do not come to {goal.Path}");
            Press(WayTo(goal));
            Steps(12);
        }

        Press(RemoteKey.Submit);
    }

    /// <summary>Each thing that can be selected now, with those to which the arrows lead from there. Meanwhile the game stands still.</summary>
    public static Dictionary<SceneObject, SceneObject[]> Map()
    {
        var (selected, scale) = (Remote.Menu.Selected, Clock.Scale);
        Clock.Scale = 0;
        var map = Remote.Reachable.ToArray().ToDictionary(o => o, o => Array.ConvertAll(Arrows, arrow =>
        {
            Remote.Menu.Selected = o;
            Press(arrow);
            return Remote.Menu.Selected ?? o;
        }));
        Remote.Menu.Selected = selected;
        Steps(1);
        Clock.Scale = scale;
        return map;
    }

    /// <summary>What cannot be reached from everywhere, each as "from → to".</summary>
    public static IReadOnlyList<string> Gaps()
    {
        var map = Map();
        return [.. from start in map.Keys let reached = From(start, map) from o in map.Keys where !reached.ContainsKey(o) select $"{start.Path} → {o.Path}"];
    }

    private static RemoteKey WayTo(SceneObject goal)
    {
        if (RemoteControl.Selected is not { } start) return RemoteKey.Right;
        var map = Map();
        var reached = From(start, map);
        // What is still out of sight lies to a side.
        return reached.TryGetValue(goal, out var first) ? first : RemoteKey.Right;
    }

    /// <summary>All that the arrows lead to, each with the first arrow of the way.</summary>
    private static Dictionary<SceneObject, RemoteKey> From(SceneObject start, Dictionary<SceneObject, SceneObject[]> map)
    {
        var reached = new Dictionary<SceneObject, RemoteKey> { [start] = default };
        var next = new Queue<SceneObject>([start]);
        while (next.TryDequeue(out var at))
            for (var i = 0; i < Arrows.Length; i++)
                if (map.TryGetValue(at, out var ways) && reached.TryAdd(ways[i], at == start ? Arrows[i] : reached[at])) next.Enqueue(ways[i]);
        return reached;
    }

    private static void Steps(int frames)
    {
        for (var i = 0; i < frames; i++) Stage.Step(1 / 60.0);
    }
}
