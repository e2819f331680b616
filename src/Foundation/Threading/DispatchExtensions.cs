namespace Pexil.Foundation;

internal static class DispatchExtensions
{
    public static void AddPresent(this ActionQueue queue, params Action?[]? actions)
    {
        foreach (var action in actions ?? [])
            if (action is not null) queue.Add(action);
    }
}
