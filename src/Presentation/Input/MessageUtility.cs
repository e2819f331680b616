namespace Pexil.Presentation;

/// <summary>Tells an object's components and its state machines what the pointer does.</summary>
public static class MessageUtility
{
    public const string StateMachineEventPrefix = "MouseMT/";

    // Some messages go out every frame: their names are put together once.
    private static readonly Dictionary<string, string> Events = [];

    /// <summary>"OnMouseEnterMT" reaches the machines as "MouseMT/Enter".</summary>
    public static void Send(SceneObject? target, string message)
    {
        if (!target.IsLive()) return;
        target.Send(message);
        if (!Events.TryGetValue(message, out var e)) Events[message] = e = StateMachineEventPrefix + message["OnMouse".Length..^"MT".Length];
        Machines.Send(target, e);
    }

    public static void Broadcast<T1, T2>(string eventType, T1 a, T2 b) => Messages.Send(eventType, a, b);
}
