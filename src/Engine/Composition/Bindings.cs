namespace Pexil.Engine;

/// <summary>
/// What an installer fills: <c>bind.Single&lt;AudioService&gt;()</c>, <c>bind.Single&lt;PrefsStore&gt;().As&lt;IStore&gt;()</c>,
/// <c>bind.New&lt;TimerService&gt;().As&lt;ITimer&gt;()</c>, <c>bind.Instance(settings)</c>.
/// </summary>
public sealed class Bindings
{
    internal List<Binding> All { get; } = [];

    /// <summary>One object for the context, made when it is first needed.</summary>
    public Binding Single<T>() where T : class => Add(new(typeof(T), true, (context, _) => context.Make(typeof(T))));

    public Binding Single<T>(Func<Context, T> make) where T : class => Add(new(typeof(T), true, (context, _) => make(context)));

    /// <summary>One object, made by a factory that is itself given its services.</summary>
    public Binding SingleFrom<T, TFactory>() where T : class where TFactory : IFactory<T> => Single(context => context.Make<TFactory>().Create());

    /// <summary>A new object for every consumer.</summary>
    public Binding New<T>() where T : class => Add(new(typeof(T), false, (context, _) => context.Make(typeof(T))));

    public Binding New<T>(Func<Context, T> make) where T : class => Add(new(typeof(T), false, (context, _) => make(context)));

    public Binding NewFrom<T, TFactory>() where T : class where TFactory : IFactory<T> => New(context => context.Make<TFactory>().Create());

    /// <summary>An object for every consumer, made for the type that receives it.</summary>
    public Binding For<T>(Func<Type, T> make) where T : class => Add(new(typeof(T), false, (_, consumer) => make(consumer)));

    /// <summary>An object that exists; it is given its services when the context starts.</summary>
    public Binding Instance<T>(T instance) where T : class
    {
        var binding = Add(new(typeof(T), true, (_, _) => instance));
        binding.Given = instance;
        return binding;
    }

    /// <summary>A new component on a new object of that name, which lives as long as the run.</summary>
    public Binding Component<T>(string objectName) where T : Component, new() => Single(_ =>
    {
        var o = new SceneObject(objectName);
        o.SurviveScenes();
        return o.Add<T>();
    });

    private Binding Add(Binding binding)
    {
        All.Add(binding);
        return binding;
    }
}

/// <summary>One line of an installer.</summary>
public sealed class Binding
{
    private readonly Func<Context, Type, object> make;
    private object? made;
    private bool isMaking;

    internal Binding(Type type, bool isSingle, Func<Context, Type, object> make)
    {
        (Type, IsSingle, this.make) = (type, isSingle, make);
        Contracts = [type];
    }

    internal Type Type { get; }
    internal bool IsSingle { get; }
    internal List<Type> Contracts { get; private set; }
    internal object? Identifier { get; private set; }
    internal Type? Consumer { get; private set; }
    internal bool IsAtOnce { get; private set; }
    internal int Order { get; private set; }
    internal object? Given { get; set; }
    internal object? Made => made;

    /// <summary>Answers for this contract instead of its own type.</summary>
    public Binding As<T>() => As(typeof(T));

    public Binding As<T1, T2>() => As(typeof(T1), typeof(T2));

    public Binding As(params Type[] contracts)
    {
        Contracts = [.. contracts];
        return this;
    }

    public Binding AndSelf()
    {
        if (!Contracts.Contains(Type)) Contracts.Add(Type);
        return this;
    }

    /// <summary>Under its own type and every interface that it has, and so also as initialisable, ticked and disposable.</summary>
    public Binding WithInterfaces()
    {
        Contracts = [Type, .. Type.GetInterfaces()];
        return this;
    }

    public Binding OnlyInterfaces()
    {
        Contracts = [.. Type.GetInterfaces()];
        return this;
    }

    /// <summary>Made when the context starts.</summary>
    public Binding AtOnce()
    {
        IsAtOnce = true;
        return this;
    }

    /// <summary>Initialised before higher numbers; 0 otherwise.</summary>
    public Binding InOrder(int order)
    {
        Order = order;
        return this;
    }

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

    internal object Get(Context context, Type consumer)
    {
        if (!IsSingle) return make(context, consumer);
        if (made is not null) return made;
        if (isMaking) throw new InvalidOperationException($"{Type.Name} needs itself");
        isMaking = true;
        try
        {
            return made = make(context, consumer);
        }
        finally
        {
            isMaking = false;
        }
    }
}
