namespace Pexil.OlderScenes;

/// <summary>Makes the rectangle beside it as high as a text.</summary>
public sealed class SetPreferedSizeForText : Component
{
    private UIRect? rect;

    public TextRenderer? Text;
    public float Offset;

    protected override void Frame()
    {
        if (Text.IsLive()) (rect ??= Owner.Need<UIRect>()).SizeDelta = new(0, Text.PreferredSize.Y + Offset);
    }
}
