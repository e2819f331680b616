namespace Pexil.Game;

/// <summary>Writes a text of the interface in its language.</summary>
public sealed class Caption : Component
{
    private TextRenderer? text;

    /// <summary>A key of assets/texts/ui.</summary>
    public string Key = "";

    /// <summary>Wired in files: what is to be done whenever the text has come.</summary>
    [Stored] private List<WiredCall> onWritten = [];

    protected override void Wake()
    {
        text = Owner.Need<TextRenderer>();
        Texts.LanguageChanged += Write;
        Write();
    }

    protected override void Destroyed() => Texts.LanguageChanged -= Write;

    private void Write()
    {
        text!.Text = Texts.Get(Key);
        foreach (var call in onWritten) call.Run();
    }
}
