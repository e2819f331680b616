namespace Pexil.Engine;

/// <summary>Runs a graph on its object, a step each frame.</summary>
public sealed class StateMachine : Component
{
    private const int MostChanges = 100;

    private readonly Queue<string> events = [];
    private readonly List<string> visited = [];
    private Dictionary<MachineGraph.State, MachineAction[]> actions = [];
    private MachineGraph? graph;
    private MachineScope? scope;
    private MachineGraph.State? state;
    private int changesInStep;
    private bool isInCall, hasBegun;

    /// <summary>Values for the graph's variables, from the scene's file.</summary>
    public Dictionary<string, object> Values = [];

    /// <summary>Objects for the graph's variables, from the scene's file.</summary>
    public Dictionary<string, SceneObject> Objects = [];

    /// <summary>A new graph begins in the machine's next step, so that its variables can be written until then.</summary>
    [Stored]
    public MachineGraph? Graph
    {
        get => graph;
        set
        {
            if (hasBegun) Leave();
            (graph, scope, state, hasBegun) = (value, null, null, false);
            events.Clear();
        }
    }

    /// <summary>The present state; "" before the first.</summary>
    public string State => state?.Name ?? "";

    /// <summary>Whether such an event would lead to another state now.</summary>
    public bool Answers(string e) => IsRunning && state is not null && (state.On.ContainsKey(e) || graph!.OnAny.ContainsKey(e));

    public bool Has(string variable) => Scope?.Find(variable) is not null;

    public T? Get<T>(string variable) => Scope is { } s && s.Find(variable) is { } found ? found.Value.To<T>() : default;

    public void Set<T>(string variable, T value) => Scope?.Set(variable, Value.From(value));

    /// <summary>
    /// Handled at once, or after the action call that sends it; in the order sent. An event that the state does not know is dropped,
    /// and a machine that does not run hears nothing.
    /// </summary>
    public void Send(string e)
    {
        if (!hasBegun || !IsRunning) return;
        events.Enqueue(e);
        if (!isInCall) HandleEvents();
    }

    protected internal override void Wake() => Machines.Add(this);

    protected internal override void Frame()
    {
        Step();
        HandleEvents();
    }

    private void Step()
    {
        if (graph is null) return;
        changesInStep = 0;
        visited.Clear();
        if (!hasBegun)
        {
            hasBegun = true;
            actions = graph.States.ToDictionary(s => s, s => s.Actions.Select(a => a.Make(graph, s.Name, Scope!)).ToArray());
            foreach (var action in actions.Values.SelectMany(a => a)) action.Machine = this;
            Enter(graph.States[0]);
            return;
        }

        if (state is null) return;
        var changesBefore = changesInStep;
        foreach (var action in actions[state])
        {
            if (action.HasFinished || !action.IsEntered) continue;
            Call(action, static a => a.OnUpdate());
            if (changesInStep != changesBefore || !hasBegun || IsDestroyed) return;
        }

        GoOnIfDone();
    }

    protected internal override void Destroyed()
    {
        Leave();
        Machines.Remove(this);
    }

    private MachineScope? Scope
    {
        get
        {
            if (scope is not null || graph is null) return scope;
            scope = new(graph, Owner);
            foreach (var (name, value) in Values) scope.Set(name, Value.From(value));
            foreach (var (name, value) in Objects) scope.Set(name, Value.OfObject(value));
            return scope;
        }
    }

    private void Enter(MachineGraph.State next)
    {
        Leave();
        changesInStep++;
        visited.Add(next.Name);
        if (changesInStep > MostChanges)
        {
            Report.Error("{0}: '{1}' goes in circles and stops: {2}", Report.PlaceOf(Owner), graph!.Name, string.Join(" → ", visited.TakeLast(8)));
            state = null;
            IsEnabled = false;
            return;
        }

        state = next;
        var changesBefore = changesInStep;
        foreach (var action in actions[next])
        {
            action.IsEntered = true;
            action.HasFinished = false;
            Call(action, static a => a.OnEnter());
            if (changesInStep != changesBefore || !hasBegun || IsDestroyed) return;
        }

        GoOnIfDone();
    }

    private void Leave()
    {
        if (state is null) return;
        var leftActions = actions[state];
        state = null;
        foreach (var action in leftActions)
        {
            if (!action.IsEntered) continue;
            action.IsEntered = false;
            CallGuarded(action, static a => a.OnExit());
        }
    }

    private void GoOnIfDone()
    {
        if (state is null || !state.On.TryGetValue(MachineGraph.Done, out var next)) return;
        foreach (var action in actions[state])
            if (!action.HasFinished) return;
        Enter(graph!.Find(next)!);
    }

    private void Call(MachineAction action, Action<MachineAction> call)
    {
        CallGuarded(action, call);
        HandleEvents();
    }

    // An action that fails has finished: its state can still go on.
    private void CallGuarded(MachineAction action, Action<MachineAction> call)
    {
        var wasInCall = isInCall;
        isInCall = true;
        try
        {
            call(action);
        }
        catch (Exception e)
        {
            Report.Exception(e, $"{Report.PlaceOf(Owner)}: {graph?.Name}.{State}: {action.GetType().Name}");
            action.Finish();
        }

        isInCall = wasInCall;
    }

    private void HandleEvents()
    {
        while (!isInCall && events.TryDequeue(out var e))
        {
            if (state is null) continue;
            if (state.On.TryGetValue(e, out var next) || graph!.OnAny.TryGetValue(e, out next)) Enter(graph!.Find(next)!);
        }
    }
}
