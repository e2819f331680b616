namespace Pexil.ParentMenus;

// The kinds of states: the container has one of each.
public interface IStateStart : IAttState;
public interface IWelcomeParentsState : IAttState;
public interface IDateOfBirthState : IAttState;
public interface IPrivacyPolicyState : IAttState;
public interface INativeSelectTrueState : IAttState;
public interface INativeSelectFalseState : IAttState;
public interface IEndStage : IAttState;

/// <summary>Is over as soon as it begins.</summary>
public abstract class InstantState : IAttState
{
    public ProcessState State { get; private set; }

    public virtual void Enter() => State = ProcessState.Finish;
}

public sealed class StateStart : InstantState, IStateStart;

public sealed class EndStage : InstantState, IEndStage;

/// <summary>Stores that the parent agrees.</summary>
public sealed class NativeSelectTrueState(AnalyticsDataCollection dataCollection) : InstantState, INativeSelectTrueState
{
    public override void Enter()
    {
        dataCollection.SetAnalyticsCollection(true);
        base.Enter();
    }
}

/// <summary>Stores that the parent refuses.</summary>
public sealed class NativeSelectFalseState(AnalyticsDataCollection dataCollection) : InstantState, INativeSelectFalseState
{
    public override void Enter()
    {
        dataCollection.SetAnalyticsCollection(false);
        base.Enter();
    }
}

/// <summary>Shows a window, and has its answer once it is closed.</summary>
public abstract class BannerState<TArgs>(IStandardMenu<AnalyticsDataCollectionBannerSettings, TArgs> banner, AnalyticsDataCollectionBannerSettings? settings) : IAttState
{
    public ProcessState State { get; private set; }

    public void Enter()
    {
        // Before the window can answer.
        State = ProcessState.Process;
        if (!banner.Show(settings ?? new(null, null, null, force: false, null), args => State = Judge(args))) State = ProcessState.Fail;
    }

    protected abstract ProcessState Judge(TArgs args);
}

public sealed class WelcomeParentsState(IWelcomeParentsBanner banner, AnalyticsDataCollectionBannerSettings? settings = null)
    : BannerState<MenuEventArgs>(banner, settings), IWelcomeParentsState
{
    protected override ProcessState Judge(MenuEventArgs args) => ProcessState.Allow;
}

/// <summary>Asks whether data may be collected.</summary>
public sealed class PrivacyPolicyState(IAnalyticsDataCollectionBanner banner, AnalyticsDataCollectionBannerSettings? settings = null)
    : BannerState<AnalyticsDataCollectionBannerEventArgs>(banner, settings), IPrivacyPolicyState
{
    protected override ProcessState Judge(AnalyticsDataCollectionBannerEventArgs args) => args.Success ? ProcessState.Allow : ProcessState.DoNotAllow;
}

/// <summary>Where the question for the year of birth appears; in front of the main camera, if nothing is said.</summary>
public sealed record DateOfBirthMenuSettings(int? Layer, Camera? Camera);

/// <summary>Asks for the year of birth. Who is too young for his country, or does not answer, cannot agree.</summary>
public sealed class DateOfBirthState(DateOfBirthDialogFactory dialogFactory, IAppBrandConfig brandConfig, IAcceptedAge acceptAge, DateOfBirthMenuSettings? settings = null)
    : IDateOfBirthState
{
    public ProcessState State { get; private set; }

    public void Enter()
    {
        State = ProcessState.Process;
        var layer = settings?.Layer is > 0 and var layerNumber ? layerNumber : (int?)null;
        if (dialogFactory.OpenDialog(brandConfig.PrivacyPolicyUrl, settings?.Camera, layer) is { } dialog)
            dialog.OnClose += () => State = acceptAge.Accept(dialog.ConfirmedAge ?? 0) ? ProcessState.Allow : ProcessState.DoNotAllow;
        else State = ProcessState.Fail;
    }
}
