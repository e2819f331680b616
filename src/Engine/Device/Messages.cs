namespace Pexil.Engine;

/// <summary>Sends messages by name between parts of the game that do not know each other. A listener must take the message's arguments.</summary>
public static class Messages
{
    private static readonly Dictionary<string, Delegate[]> Listeners = [];

    static Messages() => Statics.Begin(Listeners.Clear);

    public static bool HasListener(string name) => ListenersOf(name).Length > 0;

    // The arrays are never changed: who comes or goes while a message is sent does not disturb it.
    public static void Subscribe(string name, Delegate listener) => Listeners[name] = [.. ListenersOf(name), listener];

    public static void Unsubscribe(string name, Delegate listener)
    {
        var listeners = ListenersOf(name);
        var index = Array.LastIndexOf(listeners, listener);
        if (index >= 0) Listeners[name] = [.. listeners[..index], .. listeners[(index + 1)..]];
    }

    public static void Send(string name) => ForEach<Action>(name, a => a());
    public static void Send<T>(string name, T a) => ForEach<Action<T>>(name, l => l(a));
    public static void Send<T1, T2>(string name, T1 a, T2 b) => ForEach<Action<T1, T2>>(name, l => l(a, b));
    public static void Send<T1, T2, T3>(string name, T1 a, T2 b, T3 c) => ForEach<Action<T1, T2, T3>>(name, l => l(a, b, c));
    public static void Send<T1, T2, T3, T4>(string name, T1 a, T2 b, T3 c, T4 d) => ForEach<Action<T1, T2, T3, T4>>(name, l => l(a, b, c, d));
    public static void Send<T1, T2, T3, T4, T5>(string name, T1 a, T2 b, T3 c, T4 d, T5 e) => ForEach<Action<T1, T2, T3, T4, T5>>(name, l => l(a, b, c, d, e));

    private static void ForEach<T>(string name, Action<T> call) where T : Delegate
    {
        foreach (var listener in ListenersOf(name))
        {
            if (listener is not T typedListener)
            {
                Report.Error("A listener of '{0}' takes {1}, not {2}", name, listener.GetType(), typeof(T));
                continue;
            }

            Report.Guard(() => call(typedListener), name);
        }
    }

    private static Delegate[] ListenersOf(string name) => Listeners.GetValueOrDefault(name) ?? [];
}
