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

/// <summary>Keeps a box where every graph can find it.</summary>
public sealed class SaveBoxObject : MachineAction
{
    static SaveBoxObject() => Statics.OnReset(() => CurrentBox = null);

    public In<SceneObject> Box = new();

    public static SceneObject? CurrentBox { get; private set; }

    public override void OnEnter()
    {
        CurrentBox = Box.Value;
        Finish();
    }
}

public sealed class SetBoxVariable : MachineAction
{
    public Out<SceneObject> Box = new();

    public override void OnEnter()
    {
        Box.Value = SaveBoxObject.CurrentBox;
        Finish();
    }
}
