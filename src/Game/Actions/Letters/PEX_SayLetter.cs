namespace Pexil.Game;

/// <summary>Says a letter or a word, and how long it takes.</summary>
public sealed class PEX_SayLetter : MachineAction
{
    public In<string> Path = new("Sounds/Letters/"), Letter = new("");
    public Out<float> StoreLength = new();

    /// <summary>The text is a character's whole name. Otherwise only what follows its last underscore counts.</summary>
    public In<bool> IsCharacter = new();

    public override void OnEnter()
    {
        Finish();
        var key = Letter.Value!;
        if (!IsCharacter.Value) key = key[(key.LastIndexOf('_') + 1)..];
        if (Assets.Find<AudioClip>($"{Path.Value}{Config.AppState.instance!.CurrentLangStr}/{key}") is not { } clip) return;
        RoundVoice.Answer(clip);
        StoreLength.Value = clip.Length;
    }
}
