namespace Pexil.Game;

/// <summary>Plays a sound by its name below "Sounds/" and tells of its start and end.</summary>
public sealed class PlayAudioClip : MachineAction
{
    private float elapsed, length;

    public In<string> ClipName = new("");
    public MachineEvent StartEvent, FinishEvent;

    /// <summary>Not read: the sound is played as it is.</summary>
    public In<float> Volume = new(1), Speed = new(1);

    public override void OnEnter()
    {
        elapsed = 0;
        if (Assets.Find<AudioClip>("Sounds/" + ClipName.Value) is not { } clip)
        {
            Report.Warning("There is no sound '{0}'", ClipName.Value);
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
