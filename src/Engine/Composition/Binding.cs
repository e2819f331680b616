namespace Pexil.Engine;

/// <summary>One line of an installer: the class or object that is given to those who ask for a certain type, its contract.</summary>
public sealed class Binding
{
    private readonly Func<Context, Type, object> make;
    private readonly bool isSingle;
    private object? instance;
    private bool isMaking;

    internal Binding(Type type, bool isSingle, Func<Context, Type, object> make)
    {
        (Type, this.isSingle, this.make) = (type, isSingle, make);
        Contracts = [type];
    }

    internal Binding(Type type, object instance) : this(type, true, (_, _) => instance) => GivenInstance = instance;

    internal Type Type { get; }
    internal object? GivenInstance { get; }
    internal Type[] Contracts { get; private set; }
    internal object? Identifier { get; private set; }
    internal Type? Consumer { get; private set; }
    internal bool IsAtOnce { get; private set; }
    internal int Order { get; private set; }

    /// <summary>The one object, once somebody has needed it.</summary>
    internal object? Instance => GivenInstance ?? instance;

    /// <summary>Answers for this contract instead of its own type.</summary>
    public Binding As<T>() => As(typeof(T));

    public Binding As<T1, T2>() => As(typeof(T1), typeof(T2));

    public Binding As(params Type[] contracts)
    {
        foreach (var contract in contracts)
            if (!contract.IsAssignableFrom(Type) && !Type.IsAbstract) throw new CompositionException($"{Type.Name} is no {contract.Name}");
        Contracts = contracts;
        return this;
    }

    public Binding AndSelf()
    {
        if (!Contracts.Contains(Type)) Contracts = [.. Contracts, Type];
        return this;
    }

    /// <summary>Under its own type and every interface that it has, and so also as initialisable, ticked and disposable.</summary>
    public Binding WithInterfaces() => OnlyInterfaces().AndSelf();

    public Binding OnlyInterfaces()
    {
        Contracts = Type.GetInterfaces();
        return this;
    }

    /// <summary>Made when the context starts.</summary>
    public Binding AtOnce()
    {
        IsAtOnce = true;
        return this;
    }

    /// <summary>Initialised and ticked before higher numbers, disposed after them; 0 otherwise.</summary>
    public Binding InOrder(int order)
    {
        Order = order;
        return this;
    }

    /// <summary>Answers only those who ask with this identifier.</summary>
    public Binding Under(object identifier)
    {
        Identifier = identifier;
        return this;
    }

    public Binding OnlyFor<TConsumer>()
    {
        Consumer = typeof(TConsumer);
        return this;
    }

    internal bool AnswersFor(object? id, Type consumer) => Equals(Identifier, id) && (Consumer is null || Consumer.IsAssignableFrom(consumer));

    internal object Get(Context context, Type consumer)
    {
        if (GivenInstance is not null) context.FillOnce(GivenInstance);
        if (Instance is { } existing) return existing;
        if (isMaking) throw new CompositionException($"{Type.Name} needs itself");
        isMaking = true;
        try
        {
            var service = make(context, consumer);
            if (isSingle) instance = service;
            return service;
        }
        catch (CompositionException e) when (e.AddToChain(Type))
        {
            throw;
        }
        finally
        {
            isMaking = false;
        }
    }
}
