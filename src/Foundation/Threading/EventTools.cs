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

    /// <summary>Calls the present listeners in the main thread's next frame. Those that are added until then are not called.</summary>
    public static void SafeInvokeOnMainThread<T>(this EventHandler<T>? listeners, object? sender, T arguments, ILog log)
    {
        if (listeners is not null) MainThread.Post(() => listeners.Invoke(sender, arguments, log));
    }

    public static void Invoke<T>(this EventHandler<T>? listeners, object? sender, T arguments, ILog log)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners)) Guard(() => listener(sender, arguments), log);
    }

    /// <summary><see cref="Report.Guard(Action, object?)"/> for a class with a log of its own: the failure stands there under its name.</summary>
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
