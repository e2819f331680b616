namespace Pexil.Presentation;

/// <summary>A text that can be typed into after a touch, until Enter, Escape or a touch elsewhere.</summary>
public sealed class TextField : Component
{
    private const string Caret = "|";

    private static TextField? current;

    private string text = "";
    private TextRenderer? label;

    static TextField() => Statics.Begin(() => current = null);

    /// <summary>Wired in the scene: called with the whole text after each change by the keyboard.</summary>
    [Stored] private List<WiredCall> onEdited = [];

    [Stored]
    public string Text
    {
        get => text;
        set
        {
            text = value ?? "";
            Show();
        }
    }

    [Stored] public int MaxLength { get; set; } = 100;

    public bool IsTyping => current == this;

    protected override void Wake()
    {
        label = Owner.Need<TextRenderer>();
        label.IsRich = false;
        Show();
    }

    protected override void Disabled() => End();

    protected override void Frame()
    {
        if (!IsTyping) return;
        if (Typing.Text.Length > 0) Edit(Typing.Text);
        if (Keys.WentDown(RemoteKey.Submit) || Keys.WentDown(RemoteKey.Back) || InputMT.GetMouseButtonDown(0)) End();
    }

    /// <summary>Sent when a press that began on this object ends on it.</summary>
    public void OnMouseUpAsButtonMT()
    {
        current?.End();
        current = this;
        Typing.IsWanted = true;
        Show();
    }

    private void Edit(string typed)
    {
        var newText = Typing.Write(text, typed);
        if (newText.Length > MaxLength || newText == text) return;
        Text = newText;
        foreach (var call in onEdited) call.Run(text);
    }

    private void End()
    {
        if (!IsTyping) return;
        current = null;
        Typing.IsWanted = false;
        Show();
    }

    private void Show()
    {
        if (label is not null) label.Text = IsTyping ? text + Caret : text;
    }
}
