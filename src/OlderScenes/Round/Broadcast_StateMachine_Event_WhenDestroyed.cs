namespace Pexil.OlderScenes;

/// <summary>Tells all machines that its object has gone.</summary>
public sealed class Broadcast_StateMachine_Event_WhenDestroyed : Component
{
    public string eventName = "";

    protected override void Destroyed() => Machines.SendAll(eventName);
}
