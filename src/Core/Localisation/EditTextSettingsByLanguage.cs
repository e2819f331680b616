namespace Pexil.Core;

/// <summary>How a text is set.</summary>
public sealed class TextSettings
{
    public float FontSize;
    public bool AutoSize;
    public float MinSize, MaxSize;
    public bool Wrapping;

    /// <summary>Whether these sides count; otherwise those of the default settings do.</summary>
    public bool ChangeSize;
    public float Width, Height;

    /// <summary>Whether this place counts; otherwise that of the default settings does.</summary>
    public bool ChangePosition;
    public float XPosition, YPosition;

    public TextSettings() { }

    public TextSettings(float fontSize, bool autoSize, float minSize, float maxSize, float width, float height, bool wrapping, float xPosition, float yPosition)
    {
        (FontSize, AutoSize, MinSize, MaxSize, Wrapping) = (fontSize, autoSize, minSize, maxSize, wrapping);
        (Width, Height, XPosition, YPosition) = (width, height, xPosition, yPosition);
    }

    public bool IsEmpty =>
        !AutoSize && !ChangeSize && !ChangePosition
        && Array.TrueForAll([FontSize, MinSize, MaxSize, Width, Height, XPosition, YPosition], static v => MathF.Abs(v) < 0.1f);

    /// <summary>Without the two switches.</summary>
    public TextSettings Copy() => new(FontSize, AutoSize, MinSize, MaxSize, Width, Height, Wrapping, XPosition, YPosition);
}

public sealed class TextSettingsMap : SerializableDictionaryBase<OrunAppUILang, TextSettings>;

/// <summary>Sets the text beside it once, when it starts. The settings under "none" are the default ones, and those that count.</summary>
public sealed class EditTextSettingsByLanguage : Component
{
    public TextSettingsMap Settings = [];

    private TextRenderer textLabel = null!;
    private UIRect rectTransform = null!;

    public OrunAppUILang CurrentLanguage => OrunAppUILang.none;
    public OrunAppUILang DefaultLanguage => OrunAppUILang.none;

    public TextSettings CurrentTextSettings => new(
        textLabel.FontSize, textLabel.Fits, textLabel.MinSize, textLabel.MaxSize,
        rectTransform.SizeDelta.X, rectTransform.SizeDelta.Y, textLabel.Wraps, rectTransform.AnchoredPosition.X, rectTransform.AnchoredPosition.Y);

    public void SaveDefaultSettings() => Settings[DefaultLanguage] = CurrentTextSettings;

    protected override void Wake()
    {
        textLabel = Owner.Need<TextRenderer>();
        rectTransform = Owner.Get<UIRect>() ?? Around(textLabel);
    }

    protected override void FirstFrame()
    {
        if (!Settings.TryGetValue(DefaultLanguage, out var defaults)) return;
        var settings = Settings.GetValueOrDefault(CurrentLanguage, defaults);
        (textLabel.FontSize, textLabel.Fits, textLabel.MinSize, textLabel.MaxSize) = (settings.FontSize, settings.AutoSize, settings.MinSize, settings.MaxSize);
        var (place, size) = (settings.ChangePosition ? settings : defaults, settings.ChangeSize ? settings : defaults);
        rectTransform.AnchoredPosition = new(place.XPosition, place.YPosition);
        rectTransform.SizeDelta = new(size.Width, size.Height);
        textLabel.Wraps = settings.Wrapping;
    }

    private static UIRect Around(TextRenderer label)
    {
        var rect = label.Owner.Add<UIRect>();
        (rect.SizeDelta, rect.Pivot) = (label.Size, label.Pivot);
        return rect;
    }
}
