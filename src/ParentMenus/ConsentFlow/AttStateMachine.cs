namespace Pexil.ParentMenus;

/// <summary>How far a state of the consent flow has come, and with which answer.</summary>
public enum ProcessState { Begin = 0, Process = 1, Allow = 2, DoNotAllow = 3, Fail = 4, Finish = 5 }

/// <summary>One step of the consent flow: a window, or something that is decided.</summary>
public interface IAttState
{
    ProcessState State { get; }
    void Enter();
}

/// <summary>What has come out of a state.</summary>
public readonly record struct AttStateTransition(IAttState CurrentState, ProcessState Command);

/// <param name="State">Where the flow stands now.</param>
public readonly record struct AttTransitionResult(IAttState State, bool Changed);

/// <summary>Leads parents from the greeting to their choice on data collection. It moves on only when <see cref="TryMoveNext"/> is called.</summary>
public sealed class AttStateMachine(IReadOnlyDictionary<AttStateTransition, IAttState> transitions)
{
    private static readonly ILog Log = LogFactory.CreateFor<AttStateMachine>();

    public event Action<IAttState>? StateChanged;

    public IAttState CurrentState { get; private set; } = null!;

    public static AttStateMachine Begin(IAttState start, Dictionary<AttStateTransition, IAttState> transitions)
    {
        var machine = new AttStateMachine(transitions);
        machine.SetState(start);
        return machine;
    }

    public AttTransitionResult SetState(IAttState state)
    {
        CurrentState = state;
        state.Enter();
        return new(state, true);
    }

    /// <summary>False while a window is open, and once all is over.</summary>
    public bool CanMoveNext() => FindNext() is not null;

    public AttTransitionResult TryMoveNext()
    {
        if (FindNext() is not { } next) return new(CurrentState, false);
        var result = SetState(next);
        StateChanged.Raise(next, Log);
        return result;
    }

    private IAttState? FindNext() => transitions.GetValueOrDefault(new(CurrentState, CurrentState.State));
}
