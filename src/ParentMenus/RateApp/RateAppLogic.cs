namespace Pexil.ParentMenus;

/// <summary>The parents' answer: exactly one of the three.</summary>
public sealed class RateButtonEventArgs : EventArgs
{
    public int? Stars { get; init; }
    public bool? Rated { get; init; }
    public bool? Closed { get; init; }
    public string MenuType { get; init; } = "";
}

public sealed class PauseStateEventArgs : EventArgs
{
    public bool Paused { get; init; }
}

/// <summary>How a step of the asking ended: one of these is true.</summary>
public sealed class RateAppFinishEventArgs : EventArgs
{
    public bool StoreOpened { get; init; }
    public bool RateAppMenuClosed { get; init; }
    public bool RateAppMenuSuccess { get; init; }
    public bool RateAppMenuFailure { get; init; }
    public bool ParentalSuccess { get; init; }

    public string? Action => StoreOpened ? "openStore" : RateAppMenuClosed ? "close" : RateAppMenuSuccess ? "well" : RateAppMenuFailure ? "badly" : ParentalSuccess ? "request" : null;
}

/// <summary>What follows the answer.</summary>
public interface IRateAppLogic
{
    void ApplicationPaused(bool state);
    void Rated(RateButtonEventArgs args, RateAppPreferences preferences);
    void Closed(Action<RateAppFinishEventArgs>? sendAnalytics);
    IRateAppState? State { get; set; }
}

public interface IRateAppState
{
    /// <summary>Begins its work, as the present state.</summary>
    void Enter() { }

    /// <summary>Another state takes its place.</summary>
    void Leave() { }

    /// <summary>An answer, or the game went to the background or came back.</summary>
    void Execute(EventArgs args) { }
}

public sealed class StandardRateAppLogic : IRateAppLogic
{
    private IRateAppState? state;

    /// <summary>A state is stored before it is entered, since entering it may already set the next one.</summary>
    public IRateAppState? State
    {
        get => state;
        set
        {
            state?.Leave();
            state = value;
            value?.Enter();
        }
    }

    public void Rated(RateButtonEventArgs args, RateAppPreferences preferences)
    {
        if (State is null) State = new EvaluationState(RateAppEngine.Settings, preferences);
        State!.Execute(args);
    }

    public void Closed(Action<RateAppFinishEventArgs>? sendAnalytics) => sendAnalytics?.Invoke(new() { RateAppMenuClosed = true });

    public void ApplicationPaused(bool isPaused) => State?.Execute(new PauseStateEventArgs { Paused = isPaused });
}

/// <summary>Tells when the game goes to the background and comes back.</summary>
public sealed class RateMenuPauseListener : Component
{
    public event Action<bool>? OnPaused;

    protected override void Paused(bool paused) => OnPaused?.Invoke(paused);
}
