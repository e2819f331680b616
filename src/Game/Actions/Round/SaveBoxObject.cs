namespace Pexil.Game;

/// <summary>Keeps a box where every graph can find it.</summary>
public sealed class SaveBoxObject : MachineAction
{
    static SaveBoxObject() => Statics.Begin(() => CurrentBox = null);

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
