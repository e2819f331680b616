namespace Pexil.Engine;

/// <summary>
/// One thing that a state does. Public fields are its parameters: <see cref="In{T}"/> takes a value or a formula,
/// <see cref="Out{T}"/> names a variable, <see cref="MachineEvent"/> an event that the state answers; anything else is written as it is.
/// </summary>
public abstract class MachineAction
{
    /// <summary>The machine that this action belongs to, for as long as both live.</summary>
    public StateMachine Machine { get; internal set; } = null!;

    public SceneObject Owner => Machine.Owner;

    internal bool IsEntered { get; set; }
    internal bool HasFinished { get; set; }

    /// <summary>The state is entered.</summary>
    public virtual void OnEnter() { }

    /// <summary>Each step from the next one on, until the action has finished.</summary>
    public virtual void OnUpdate() { }

    /// <summary>The state is left, whether the action had finished or not.</summary>
    public virtual void OnExit() { }

    protected internal void Finish() => HasFinished = true;

    protected void Raise(MachineEvent e)
    {
        if (e.Name is not null) Machine.Send(e.Name);
    }
}

/// <summary>Another name of an action's parameter, which older graphs use.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OtherNameAttribute(string name, string parameter) : Attribute
{
    /// <summary>The parameter, if the key is its other name.</summary>
    public string? ParameterOf(string key) => name.Equals(key, StringComparison.OrdinalIgnoreCase) ? parameter : null;
}

/// <summary>An event that an action sends to its own machine; its state must have an answer to it.</summary>
public readonly record struct MachineEvent(string? Name)
{
    public bool IsSet => Name is not null;
}

public interface IParameter
{
    bool IsSet { get; }
    internal void Bind(Expression expression);
}

/// <summary>What an action is given: a value, a variable or a formula.</summary>
public sealed class In<T> : IParameter
{
    private Expression? source;

    public In() { }

    /// <summary>With a value for a file that gives none.</summary>
    public In(T otherwise) => Otherwise = otherwise;

    private T? Otherwise { get; }

    public bool IsSet => source is not null;

    /// <summary>For an action that also writes it: this goes into the variable, if the graph names one.</summary>
    public T? Value
    {
        get => source is null ? Otherwise : source.Get().To<T>();
        set
        {
            if (source?.Variable is { } variable) variable.Value = Engine.Value.From(value);
        }
    }

    void IParameter.Bind(Expression expression) => source = expression;
}

/// <summary>The variable that an action writes. It can be read too.</summary>
public sealed class Out<T> : IParameter
{
    private Variable? variable;

    public bool IsSet => variable is not null;

    public T? Value
    {
        get => variable is null ? default : variable.Value.To<T>();
        set
        {
            if (variable is not null) variable.Value = Engine.Value.From(value);
        }
    }

    void IParameter.Bind(Expression expression) =>
        variable = expression.Variable ?? throw new FormatException("a result goes into a variable");
}
