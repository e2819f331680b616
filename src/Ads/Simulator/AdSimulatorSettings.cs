namespace Pexil.Ads;

/// <summary>How the simulated network behaves. All times are real seconds.</summary>
public sealed class AdSimulatorSettings : DataAsset
{
    public float StartSeconds = 0.5f, LoadSeconds = 1;

    /// <summary>After so long a banner brings another one; 0 is never.</summary>
    public float RefreshSeconds = 60;

    /// <summary>The network starts, but has no ads.</summary>
    public bool IsBroken;

    /// <summary>Units that take longer, or less long, than the others.</summary>
    public Dictionary<string, float> LoadSecondsOf = [];

    public List<string> FailingUnits = [];
}
