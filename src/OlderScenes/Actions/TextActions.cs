namespace Pexil.OlderScenes;

/// <summary>The text, or else the object's name, up to its last "_" or "(".</summary>
public sealed class GetNameStart : MachineAction
{
    public In<SceneObject> SourceObject = new();
    public In<string> Name = new("");
    public Out<string> StoreValue = new();

    public override void OnEnter()
    {
        Finish();
        var name = Name.Value.Or(SourceObject.Value?.Name ?? "")!;
        StoreValue.Value = name[..Math.Max(0, name.LastIndexOfAny(['_', '(']))];
    }
}

public sealed class PickRandomString : MachineAction
{
    public In<IReadOnlyList<string>> Strings = new([]);
    public Out<string> StoreString = new();

    public override void OnEnter()
    {
        Finish();
        if (Strings.Value is { Count: > 0 } strings) StoreString.Value = Chance.OneOf(strings);
    }
}

/// <summary>Sets nothing, and has never done: graphs that name it go on working.</summary>
public sealed class Quobar_SetScenarVar : MachineAction
{
    public In<string> VarName = new(""), VarValue = new("");
    public In<bool> EveryFrame = new();

    public override void OnEnter()
    {
        if (!EveryFrame.Value) Finish();
    }
}
