using System.Reflection;

namespace Pexil.Engine;

/// <summary>
/// The dependency-injection container: knows which class answers for which contract, makes it with all that it needs, and disposes of it in the end.
/// One context lives for the run, and each scene has one of its own below it.
/// </summary>
public sealed class Context : ISceneContext
{
    private readonly Context? parent;
    private readonly List<Binding> bindings;
    private readonly Dictionary<Type, List<Binding>> byContract = [];
    private readonly HashSet<object> filled = new(ReferenceEqualityComparer.Instance);
    private readonly ServiceLife life;

    static Context() => Statics.Begin(() => Project = null);

    public Context(Context? parent, params IEnumerable<IInstaller> installers)
    {
        this.parent = parent;
        var bind = new Bindings();
        foreach (var installer in installers) installer.Install(bind);
        bindings = bind.All;
        life = new(bindings);
        foreach (var binding in bindings)
        {
            foreach (var contract in binding.Contracts)
            {
                if (!byContract.TryGetValue(contract, out var list)) byContract[contract] = list = [];
                list.Add(binding);
            }
        }
    }

    /// <summary>The context of the run.</summary>
    public static Context? Project { get; private set; }

    /// <summary>The run or the scene for which the context was made has ended.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Starts the run's context, and from now on gives every component its services and every scene a context.</summary>
    public static Context StartProject(params IEnumerable<IInstaller> installers)
    {
        var project = Project = new(null, installers);
        Stage.ServicesFor = component => (component.Owner.Scene.Context as Context ?? project).Fill(component);
        Stage.Ticks = () =>
        {
            project.life.Tick();
            for (var i = 0; i < Scenes.All.Count; i++) (Scenes.All[i].Context as Context)?.life.Tick();
        };
        Scenes.MakeContext = scene =>
        {
            // An installer may need services of the run before it binds those of the scene.
            var sceneInstallers = scene.Roots.SelectMany(r => r.GetAllBelow<IInstaller>()).ToList();
            foreach (var installer in sceneInstallers) project.Fill(installer);
            return new Context(project, sceneInstallers);
        };
        project.Begin();
        project.Initialize();
        return project;
    }

    // Asking --------------------------------------------------------------------------------------------------------

    public T Get<T>(object? id = null) where T : class => Find<T>(id) ?? throw new CompositionException($"Nothing answers for {typeof(T).Name}");

    public T? Find<T>(object? id = null) where T : class => (T?)FindService(typeof(T), id, typeof(Context));

    /// <summary>All that answer for a contract, in binding order, those of the run first.</summary>
    public IReadOnlyList<T> All<T>() where T : class => (T[])AllOf(typeof(T), null, typeof(Context));

    /// <summary>Makes all that is bound here, as if it were needed. For tests: what cannot be made fails with its name.</summary>
    public void MakeAll()
    {
        foreach (var binding in bindings) binding.Get(this, binding.Consumer ?? binding.Type);
    }

    /// <summary>Makes an object on the spot. Each argument goes to the first parameter that takes it; services fill the rest.</summary>
    public T Make<T>(params object[] arguments) => (T)Make(typeof(T), arguments);

    public object Make(Type type, params object[] arguments)
    {
        var constructor = TypePlan.Of(type).Constructor ?? throw new CompositionException($"{type.Name} cannot be made: it has no constructor");
        try
        {
            var instance = ((ConstructorInfo)constructor.Method).Invoke(BindingFlags.DoNotWrapExceptions, null, Resolve(constructor.Dependencies, type, [.. arguments]), null);
            Fill(instance);
            return instance;
        }
        catch (CompositionException e) when (e.AddToChain(type))
        {
            throw;
        }
    }

    /// <summary>Gives an existing object the services that its marked fields and methods ask for; a component gets them only once.</summary>
    public void Fill(object o)
    {
        if (o is Component component)
        {
            if (component.HasServices) return;
            component.HasServices = true;
        }

        var type = o.GetType();
        var plan = TypePlan.Of(type);
        try
        {
            foreach (var (field, dependency) in plan.Fields)
                if (Resolve(dependency, type, null) is { } service) field.SetValue(o, service);
            foreach (var (method, dependencies) in plan.Methods)
                method.Invoke(o, BindingFlags.DoNotWrapExceptions, null, Resolve(dependencies, type, null), null);
        }
        catch (CompositionException e) when (e.AddToChain(type))
        {
            throw;
        }
    }

    /// <summary>Fills an object that an installer handed in: it may be bound more than once, and two may refer to each other.</summary>
    internal void FillOnce(object instance)
    {
        if (filled.Add(instance)) Fill(instance);
    }

    // Answering -----------------------------------------------------------------------------------------------------

    private object?[] Resolve(Dependency[] dependencies, Type consumer, List<object>? arguments)
    {
        var services = new object?[dependencies.Length];
        for (var i = 0; i < dependencies.Length; i++) services[i] = Resolve(dependencies[i], consumer, arguments);
        return services;
    }

    private object? Resolve(Dependency dependency, Type consumer, List<object>? arguments)
    {
        if (arguments?.FindIndex(dependency.Type.IsInstanceOfType) is >= 0 and var index)
        {
            var argument = arguments[index];
            arguments.RemoveAt(index);
            return argument;
        }

        var service = FindService(dependency.Type, dependency.Id, consumer);
        if (dependency.IsOptional) return service is null or Array { Length: 0 } ? dependency.Default : service;
        return service ?? throw new CompositionException($"Nothing answers for {dependency.Type.Name}, the '{dependency.Name}' of {consumer.Name}");
    }

    private object? FindService(Type contract, object? id, Type consumer)
    {
        for (var context = this; context is not null; context = context.parent)
            if (context.FindBinding(contract, id, consumer) is { } binding) return binding.Get(context, consumer);
        if (contract == typeof(Context)) return this;
        return ItemOf(contract) is { } item ? AllOf(item, id, consumer) : null;
    }

    // Of several bindings the last one answers; one for this consumer alone comes before the others.
    private Binding? FindBinding(Type contract, object? id, Type consumer)
    {
        if (!byContract.TryGetValue(contract, out var list)) return null;
        return list.FindLast(b => b.Consumer is not null && b.AnswersFor(id, consumer)) ?? list.FindLast(b => b.AnswersFor(id, consumer));
    }

    /// <summary>The type of a list's items, if an array can stand for that list; null for any other type.</summary>
    private static Type? ItemOf(Type list)
    {
        var item = list.IsArray ? list.GetElementType() : list is { IsInterface: true, IsGenericType: true, GenericTypeArguments: [var only] } ? only : null;
        return item is { IsValueType: false } && list.IsAssignableFrom(item.MakeArrayType()) ? item : null;
    }

    private Array AllOf(Type contract, object? id, Type consumer)
    {
        var services = new List<object>();
        AddAll(services, contract, id, consumer);
        var array = Array.CreateInstance(contract, services.Count);
        for (var i = 0; i < services.Count; i++) array.SetValue(services[i], i);
        return array;
    }

    private void AddAll(List<object> services, Type contract, object? id, Type consumer)
    {
        parent?.AddAll(services, contract, id, consumer);
        if (!byContract.TryGetValue(contract, out var ownBindings)) return;
        foreach (var binding in ownBindings)
            if (binding.AnswersFor(id, consumer)) services.Add(binding.Get(this, consumer));
    }

    // Life ----------------------------------------------------------------------------------------------------------

    /// <summary>Fills the objects that installers handed in, and makes what is bound with <see cref="Binding.AtOnce"/>.</summary>
    public void Begin()
    {
        foreach (var binding in bindings)
            if (binding.GivenInstance is { } instance) FillOnce(instance);
        foreach (var binding in bindings)
            if (binding.IsAtOnce) binding.Get(this, binding.Type);
    }

    /// <summary>Makes all initialisables, then runs them by order number and binding order.</summary>
    public void Initialize() => life.Initialize(this);

    public void Dispose()
    {
        life.Dispose();
        IsOver = true;
    }
}
