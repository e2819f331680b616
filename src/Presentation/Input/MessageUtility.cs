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
        Machines.Send(target, EventOf(message));
    }

    /// <summary>Whether anything on the object would do something about it now.</summary>
    public static bool Answers(SceneObject target, string message)
    {
        var components = target.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (!components[i].IsRunning) continue;
            if (components[i] is StateMachine machine ? machine.Answers(EventOf(message)) : TypeTable.Of(components[i].GetType()).Answers(message)) return true;
        }

        return false;
    }

    /// <summary>Whether a component can be touched at all.</summary>
    public static bool AnswersTouches(Component component)
    {
        var type = TypeTable.Of(component.GetType());
        // Asked in each frame, for which a lambda would be made anew.
        foreach (var press in InputMT.Presses)
            if (type.Answers(press)) return true;
        return false;
    }

    public static void Broadcast<T1, T2>(string eventType, T1 a, T2 b) => Messages.Send(eventType, a, b);

    internal static string EventOf(string message)
    {
        if (!Events.TryGetValue(message, out var e)) Events[message] = e = StateMachineEventPrefix + message["OnMouse".Length..^"MT".Length];
        return e;
    }
}
