namespace Pexil.CrossPromo;

/// <summary>Holds the lists in use. They are read when first asked for, so that the start of the game doesn't pay for them.</summary>
public static class StateProvider
{
    private static readonly ILog Log = LogFactory.Create(typeof(StateProvider), LogConstants.CrossPromoBundlesLog);

    private static State? state;
    private static Bundles? bundles;

    static StateProvider() => Statics.Begin(() => (state, bundles) = (null, null));

    // Both hold for the run.
    public static SwitchingListAlgorithm SwitchingListAlgorithm { get; private set; }
    public static bool ShouldUsePayingUserList { get; private set; }

    public static UserType UserType => ShouldUsePayingUserList ? UserType.PayingInOtherApps : UserType.NotPaying;

    public static State CurrentState
    {
        get
        {
            Start();
            return state!;
        }
        set
        {
            Start();
            SetState(value);
        }
    }

    /// <summary>A new catalogue counts from the next state on.</summary>
    public static Bundles Bundles
    {
        get
        {
            Start();
            return bundles!;
        }
        set
        {
            Start();
            bundles = value;
        }
    }

    private static void Start()
    {
        if (bundles is not null) return;
        CrossPromoStateController.CrossPromoStateUpdated += static newState => CurrentState = newState;
        CrossPromoStateController.CrossPromoBundlesUpdated += static newState => Bundles = newState;
        bundles = Bundles.CreateFromSavedData(Bundles.Address.LocalUri, Bundles.Address.ResourceName, Log);
        SwitchingListAlgorithm = (SwitchingListAlgorithm)CPRemoteSettings.GetChangeListAlgorithmValue();
        ShouldUsePayingUserList = CPRemoteSettings.GetIsPayingUserValue();
        SetState(State.CreateInstanceFromSavedData());
    }

    private static void SetState(State newState)
    {
        if (state is not null) AppStoreProxy.StoreOpened -= state.ChangeCrossPromos;
        state = newState;
        (newState.UserType, newState.CrossManager, newState.Bundles) = (UserType, IPromoFront.Current!, bundles!);
        newState.CrossPromoStorage = CreateStorage(newState);
        AppStoreProxy.StoreOpened += newState.ChangeCrossPromos;
    }

    /// <summary>A number that this game doesn't know must not cost it all lists.</summary>
    private static IPriorityListStorage CreateStorage(State newState)
    {
        try
        {
            return PriorityListStorages.Create(SwitchingListAlgorithm, newState);
        }
        catch (ArgumentOutOfRangeException e)
        {
            Log.Error<Exception>(e);
            SwitchingListAlgorithm = SwitchingListAlgorithm.Shifting;
            return PriorityListStorages.Create(SwitchingListAlgorithm, newState);
        }
    }
}
