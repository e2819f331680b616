namespace Pexil.Game;

/// <summary>Ends when it is the object's turn to speak, which lasts until it leaves the voice to the next.</summary>
public sealed class TakeVoice : GameAction
{
    public override void OnEnter() => OnUpdate();

    public override void OnUpdate()
    {
        if (Object is not { } o || RoundVoice.TryTake(o)) Finish();
    }
}

public sealed class LeaveVoice : GameAction
{
    public override void OnEnter()
    {
        Finish();
        if (Object is { } o) RoundVoice.Leave(o);
    }
}
