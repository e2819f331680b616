namespace Pexil.CrossPromo;

/// <summary>Knows whether an app is offered in a country.</summary>
public sealed class AppsCountriesController : GlobalSingletonBehaviour<AppsCountriesController>
{
    private static readonly ILog Log = LogFactory.CreateFor<AppsCountriesController>();

    private RemoteDocument<AppsCountriesState> document = null!;

    /// <summary>One of the calls at the start of the game.</summary>
    public static void AddToInitialization() => AppState.AppsCountriesControllerInitialization += static () => Run();

    protected override void DoAwake()
    {
        document = new(AppsCountriesState.DocumentName, new ZkvAnalyticsKey("ac", "configVersion"), Log);
        document.Follow();
    }

    protected override void DoDestroy() => document.Dispose();

    /// <summary>An app that is not listed is offered everywhere.</summary>
    public bool IsAvailableInCountry(string appTag, OrunAppCountryCode countryCode) =>
        appTag != "" && document.State.apps.GetValueOrDefault(appTag)?.IsAvailableInCountry(countryCode) != false;
}
