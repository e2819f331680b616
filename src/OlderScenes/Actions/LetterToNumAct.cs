namespace Pexil.OlderScenes;

/// <summary>A letter's number by its name, or the other way round.</summary>
public sealed class LetterToNumAct : MachineAction
{
    public In<string> Name = new("");
    public In<int> Num = new();
    public In<bool> Reverse = new();

    public override void OnEnter()
    {
        Finish();
        if (Reverse.Value) Name.Value = Alphabets.alphabetsData.LetterDataBy(Num.Value)?.UpperLetter.Template ?? "";
        else Num.Value = Alphabets.alphabetsData.GetIndexBy(Name.Value!);
    }
}
