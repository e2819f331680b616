namespace Pexil.Core;

/// <summary>Takes a piece out of the text beside it, once, when it starts.</summary>
public sealed class RemoveTextFromLabel : Component
{
    public string TextForReplace = "";

    protected override void FirstFrame() => ReplaceText();

    public void ReplaceText()
    {
        var label = Owner.Need<TextRenderer>();
        if (TextForReplace.Length > 0) label.Text = label.Text.Replace(TextForReplace, "", StringComparison.Ordinal);
    }
}
