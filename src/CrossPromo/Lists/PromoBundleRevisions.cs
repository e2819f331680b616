namespace Pexil.CrossPromo;

/// <summary>The revisions of packs that this app understands, and the versions of scenarios that each may bring.</summary>
public static class PromoBundleRevisions
{
    private const int CurrentScenarioVersion = 1;

    // Null stands for a revision that knows no scenarios.
    private static readonly Dictionary<int, int[]?> SupportedScenarioVersions = new() { [1] = null, [2] = [1] };

    public static bool IsRevisionSupported(int bundleRevision) =>
        SupportedScenarioVersions.TryGetValue(bundleRevision, out var scenarios) && scenarios?.Contains(CurrentScenarioVersion) != false;

    public static bool DoesRevisionSupportScenario(int bundleRevision) =>
        SupportedScenarioVersions.GetValueOrDefault(bundleRevision)?.Contains(CurrentScenarioVersion) == true;
}
