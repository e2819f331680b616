namespace Pexil.OlderScenes;

/// <summary>A letter's number by its name, or the other way round.</summary>
public sealed class LetterToNumAct : MachineAction
{
    public Out<string> Name = new();
    public Out<int> Num = new();
    public In<bool> Reverse = new();

    public override void OnEnter()
    {
        Finish();
        if (Reverse.Value) Name.Value = Alphabets.alphabetsData.LetterDataBy(Num.Value)?.UpperLetter.Template ?? "";
        else Num.Value = Alphabets.alphabetsData.GetIndexBy(Name.Value!);
    }
}

/// <summary>Changes a parent's scale without moving its children.</summary>
public sealed class PEX_MarkaParentResize : GameAction
{
    public In<bool> ToOne = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } parent) return;
        var children = parent.Transform.Children.Where(c => !c.IsDestroyed).ToArray();
        if (children.Length == 0) return;
        var scale = ToOne.Value ? Vector3.One : children[0].Transform.LocalScale;
        foreach (var child in children) child.Transform.SetParent(null);
        parent.Transform.LocalScale = scale;
        foreach (var child in children) child.Transform.SetParent(parent.Transform);
    }
}
