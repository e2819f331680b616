namespace Pexil.Foundation;

/// <summary>Calls listeners one by one: one that fails is logged, and the others still hear.</summary>
public static class EventTools
{
    public static void Raise(this Action? listeners, ILog log)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners)) Guard(listener, log);
    }

    public static void Raise<T>(this Action<T>? listeners, T argument, ILog log)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners)) Guard(() => listener(argument), log);
    }

    public static void Guard(Action action, ILog log)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            log.Error<Exception>(e);
        }
    }
}
