namespace Pexil.Game;

/// <summary>Tells the round's lifecycle how far the child has come. It never finishes: another action's event leads out of the state.</summary>
public abstract class LifecycleAction : MachineAction
{
    public sealed override void OnEnter()
    {
        if (GameplayServiceLocator.ServiceFor<MiniGameLifecycle>() is { } lifecycle) Call(lifecycle);
    }

    protected abstract void Call(MiniGameLifecycle lifecycle);
}

public sealed class CallCharacterAssembledFSM : LifecycleAction
{
    protected override void Call(MiniGameLifecycle lifecycle) => lifecycle.CallCharacterAssembled();
}

public sealed class CallWordReadFSM : LifecycleAction
{
    protected override void Call(MiniGameLifecycle lifecycle) => lifecycle.CallWordRead();
}

public sealed class CallEndGameFSM : LifecycleAction
{
    protected override void Call(MiniGameLifecycle lifecycle) => lifecycle.FinishGame();
}
