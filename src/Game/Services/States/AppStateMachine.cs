namespace Pexil.Game;

/// <summary>
/// Moves the game between its states. Any state may be asked for from any other, also the present one, which begins anew.
/// A change may be asked for within another: listeners take the states from what they are told, not from <see cref="CurrentState"/>.
/// </summary>
public sealed class AppStateMachine(IReadOnlyDictionary<AppState, AppStateObject> stateObjects, ITimerService timerService) : IInitializable, IDisposable
{
    /// <summary>Raised before the old state is left.</summary>
    public event EventHandler<AppStateArgs>? OnStateChanging;

    public event EventHandler<AppStateArgs>? OnStateChanged;

    public AppState CurrentState { get; private set; }

    public void Initialize() => timerService.Start();

    public void Dispose() => timerService.Stop();

    public void ChangeState(AppState state)
    {
        var (from, to) = (stateObjects[CurrentState], stateObjects[state]);
        CurrentState = state;
        Raise(OnStateChanging, from, to);
        from.Exit();
        to.Enter();
        Raise(OnStateChanged, from, to);
        timerService.Reset();
    }

    private void Raise(EventHandler<AppStateArgs>? listeners, AppStateObject from, AppStateObject to) =>
        listeners?.Invoke(this, new(to.ToState(stateObjects), from.ToState(stateObjects), timerService.CurrentSeconds));
}
