namespace Pexil.CrossPromo;

/// <summary>What an icon or a banner plays, and how long it rests; in seconds.</summary>
public sealed class PromoAnimationSettings
{
    public bool useIntro;

    /// <summary>Between the intro and the first run of the background.</summary>
    public FloatInterval switchDelay;

    public bool useBckg;

    /// <summary>After each run of the background.</summary>
    public FloatInterval bckgDelay;

    public bool disabled => !useIntro && !useBckg;
    public bool useSwitchDelay => useIntro && useBckg && switchDelay.max > 0;
    public bool useBckgDelay => bckgDelay.max > 0;
}
