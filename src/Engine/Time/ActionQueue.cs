using System.Collections.Concurrent;

namespace Pexil.Engine;

/// <summary>Work that any thread hands over and one thread runs, in order and once.</summary>
internal sealed class ActionQueue
{
    private readonly ConcurrentQueue<Action> actions = new();

    public void Add(Action action) => actions.Enqueue(action);

    public void Clear() => actions.Clear();

    public int Count => actions.Count;

    /// <summary>Runs the oldest actions. A failure ends only its own.</summary>
    public void Run(int count)
    {
        for (; count > 0 && actions.TryDequeue(out var action); count--) Report.Guard(action);
    }
}
