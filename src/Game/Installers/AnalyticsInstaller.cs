namespace Pexil.Game;

/// <summary>The services that send the game's analytics events.</summary>
public sealed class AnalyticsInstaller : IInstaller
{
    public void Install(Bindings bind)
    {
        bind.Settings<AppStateMachineSegment>();
        bind.Single<AppStateMachineSubscriber>().As<IInitializable>();
        bind.Settings<LogoSegment>();
        bind.Settings<ReadingModeSegment>();
        bind.Settings<PrivacyPolicyViewSegment>();
        bind.Settings<WelcomeParentViewSegment>();
    }
}
