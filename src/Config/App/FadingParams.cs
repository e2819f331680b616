namespace Pexil.Config;

public enum OrunAppFadingMode { In = 0, InContinued = 1, Out = 2, OutContinued = 3 }

/// <summary>The dimming behind a dialog.</summary>
public sealed class BackScreenParams
{
    public Color color = DefaultColor;

    private static Color DefaultColor => new(0, 0, 0, 0.67f);

    public void SetDefaultValues() => color = DefaultColor;
    public BackScreenParams ShallowCopy() => (BackScreenParams)MemberwiseClone();
}

public sealed class FadingParams
{
    public float duration = 0.5f;
    public OrunAppFadingMode mode = OrunAppFadingMode.OutContinued;
    public Color color = Color.White;

    /// <summary>The fader marks the fading bit of the view mode while it runs.</summary>
    public bool isAutoSetUIViewMode = true;

    /// <summary>The colour stays.</summary>
    public void SetDefaultValues() => (duration, mode, isAutoSetUIViewMode) = (0.5f, OrunAppFadingMode.OutContinued, true);

    public FadingParams ShallowCopy() => (FadingParams)MemberwiseClone();
}
