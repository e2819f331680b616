namespace Pexil.ParentMenus;

public static class AnalyticsDataCollectionInject
{
    /// <summary>The parent's choice is applied before the services begin that send events.</summary>
    private const int BeforeServices = -10;

    /// <summary>The parent's stored choice, which holds from the start, and the windows that parents may see.</summary>
    public static Bindings BindATT(this Bindings container)
    {
        container.Single<AnalyticsDataCollection>().WithInterfaces().AtOnce().InOrder(BeforeServices);
        container.BindCollectionMenu().BindWelcomeParentsMenu();
        container.Single<MeshContainer>().As<IUIContainer>();
        container.Single<DefaultAnalyticsBannerEnabled>().As<IAnalyticsBannerEnabled>();
        container.Single<CloudAnalyticsCollection>().As<IAnalyticsDataCollection>();
        container.Single<CountryAcceptAge>().As<IAcceptedAge>();
        container.Single<AdidAnalyticsId>().As<IAnalyticsId, AnalyticsIdWithRequest>().Under(AdidAnalyticsId.BindingId);
        return container;
    }

    public static Bindings BindCollectionMenu(this Bindings container)
    {
        container.Single<AnalyticsDataCollectionUIMesh>().As<IAnalyticsDataCollectionUI>();
        container.Single<AnalyticsDataCollectionBanner>().As<IAnalyticsDataCollectionBanner>().AndSelf();
        return container;
    }

    public static Bindings BindWelcomeParentsMenu(this Bindings container)
    {
        container.Single<WelcomeParentsUIMesh>().As<IWelcomeParentsUI>();
        container.Single<WelcomeParentsBanner>().As<IWelcomeParentsBanner>().AndSelf();
        return container;
    }

    // The consent flow, in one of three orders. Each also needs BindMenuStates, and BindDateOfBirth, which makes the question for the year of birth.

    public static Bindings BindMVP1(this Bindings container) => container.BindFlow<MVP1Factory>();
    public static Bindings BindMVP2(this Bindings container) => container.BindFlow<MVP2Factory>();
    public static Bindings BindMVP3(this Bindings container) => container.BindFlow<MVP3Factory>();

    public static Bindings BindMenuStates(this Bindings container) => container.BindMenuStates<PrivacyPolicyState, WelcomeParentsState, DateOfBirthState>();

    /// <summary>Binds the states of the consent flow with windows of your own.</summary>
    public static Bindings BindMenuStates<TPrivacyPolicy, TWelcomeParents, TDateOfBirth>(this Bindings container)
        where TPrivacyPolicy : class, IPrivacyPolicyState where TWelcomeParents : class, IWelcomeParentsState where TDateOfBirth : class, IDateOfBirthState =>
        container.BindMenuStates<StateStart, TPrivacyPolicy, NativeSelectFalseState, NativeSelectTrueState, TWelcomeParents, TDateOfBirth, EndStage>();

    public static Bindings BindMenuStates<TStart, TPrivacyPolicy, TSelectFalse, TSelectTrue, TWelcomeParents, TDateOfBirth, TEnd>(this Bindings container)
        where TStart : class, IStateStart where TPrivacyPolicy : class, IPrivacyPolicyState
        where TSelectFalse : class, INativeSelectFalseState where TSelectTrue : class, INativeSelectTrueState
        where TWelcomeParents : class, IWelcomeParentsState where TDateOfBirth : class, IDateOfBirthState where TEnd : class, IEndStage
    {
        container.Single<TStart>().WithInterfaces();
        container.Single<TPrivacyPolicy>().WithInterfaces();
        container.Single<TSelectFalse>().WithInterfaces();
        container.Single<TSelectTrue>().WithInterfaces();
        container.Single<TWelcomeParents>().WithInterfaces();
        container.Single<TDateOfBirth>().WithInterfaces();
        container.Single<TEnd>().WithInterfaces();
        return container;
    }

    public static Bindings BindPrivacyPolicyStateMachineMenuSettings(this Bindings container, AnalyticsDataCollectionBannerSettings settings)
    {
        container.Instance(settings).OnlyFor<IPrivacyPolicyState>();
        return container;
    }

    public static Bindings BindWelcomeParentsStateMachineMenuSettings(this Bindings container, AnalyticsDataCollectionBannerSettings settings)
    {
        container.Instance(settings).OnlyFor<IWelcomeParentsState>();
        return container;
    }

    public static Bindings BindDateOfBirthStateMachineMenuSettings(this Bindings container, int? layer, Camera? camera)
    {
        container.Instance(new DateOfBirthMenuSettings(layer, camera)).OnlyFor<IDateOfBirthState>();
        return container;
    }

    private static Bindings BindFlow<TFactory>(this Bindings container) where TFactory : IFactory<AttStateMachine>
    {
        container.SingleFrom<AttStateMachine, TFactory>().AtOnce();
        return container;
    }
}
