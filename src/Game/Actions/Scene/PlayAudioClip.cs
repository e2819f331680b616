using Pexil.Core;

namespace Pexil.Game;

/// <summary>Plays a sound by its name below "Sounds/" and tells of its start and end.</summary>
public sealed class PlayAudioClip : MachineAction
{
    private float elapsed, length;

    public In<string> ClipName = new("");
    public MachineEvent StartEvent, FinishEvent;

    public override void OnEnter()
    {
        elapsed = 0;
        if (Assets.Find<AudioClip>("Sounds/" + ClipName.Value) is not { } clip)
        {
            Finish();
            return;
        }

        length = clip.Length;
        GameplayServiceLocator.ServiceFor<AudioService>()?.PlaySound(clip);
        if (!FinishEvent.IsSet) Finish();
        Raise(StartEvent);
    }

    public override void OnUpdate()
    {
        elapsed += Clock.Delta;
        if (elapsed <= length) return;
        Finish();
        Raise(FinishEvent);
    }
}

/// <summary>Tells all machines that its object has gone.</summary>
public sealed class Broadcast_StateMachine_Event_WhenDestroyed : Component
{
    public string eventName = "";

    protected override void Destroyed() => Machines.SendAll(eventName);
}
