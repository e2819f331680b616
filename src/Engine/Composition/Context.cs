using System.Reflection;
using System.Runtime.ExceptionServices;

namespace Pexil.Engine;

/// <summary>
/// Puts the game together: knows who answers for which contract, makes it with all that it needs, and lets it go in the end.
/// One context lives for the run, and each scene has one of its own below it.
/// </summary>
public sealed class Context : ISceneContext
{
    private readonly Context? parent;
    private readonly Dictionary<Type, List<Binding>> byContract = [];
    private readonly List<Binding> bindings;
    private readonly List<ITickable> ticked = [];
    private readonly List<Type> chain;
    private bool hasInitialized;

    static Context() => Statics.OnReset(() => Project = null);

    public Context(Context? parent, params IEnumerable<IInstaller> installers)
    {
        this.parent = parent;
        chain = parent?.chain ?? [];
        var bind = new Bindings();
        foreach (var installer in installers) installer.Install(bind);
        bindings = bind.All;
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

    /// <summary>Starts the run's context, and from now on gives every component its services and every scene a context.</summary>
    public static Context StartProject(params IEnumerable<IInstaller> installers)
    {
        var project = Project = new(null, installers);
        Stage.ServicesFor = component => (component.Owner.Scene.Context as Context ?? project).Fill(component);
        Stage.Ticks = () =>
        {
            project.Tick();
            foreach (var scene in Scenes.All) (scene.Context as Context)?.Tick();
        };
        Scenes.MakeContext = scene =>
        {
            var own = scene.Roots.SelectMany(r => r.GetAllBelow<IInstaller>()).ToList();
            foreach (var installer in own) project.Fill(installer);
            return new Context(project, own);
        };
        project.Begin();
        project.Initialize();
        return project;
    }

    // Asking --------------------------------------------------------------------------------------------------------

    public T Get<T>(object? id = null) where T : class => (T)Get(typeof(T), id, typeof(Context))!;

    public T? Find<T>(object? id = null) where T : class => (T?)Look(typeof(T), id, typeof(Context));

    /// <summary>All that answer for a contract, in binding order, those of the run first.</summary>
    public IReadOnlyList<T> All<T>() where T : class => [.. AllOf(typeof(T), typeof(Context)).Cast<T>()];

    /// <summary>Makes an object on the spot. Each argument goes to the first parameter that takes it; services fill the rest.</summary>
    public T Make<T>(params object[] arguments) => (T)Make(typeof(T), arguments);

    public object Make(Type type, params object[] arguments)
    {
        var plan = TypePlan.Of(type);
        if (plan.Constructor is null) throw new InvalidOperationException($"{type.Name} cannot be made: it has no constructor");
        chain.Add(type);
        var made = Call(() => plan.Constructor.Invoke(Answer(plan.Parameters, type, [.. arguments])));
        Fill(made);
        chain.RemoveAt(chain.Count - 1);
        return made;
    }

    /// <summary>Gives an existing object the services that its marked fields and methods ask for.</summary>
    public void Fill(object o)
    {
        var type = o.GetType();
        var plan = TypePlan.Of(type);
        if (plan.WantsNothing) return;
        foreach (var (field, wish) in plan.Fields) field.SetValue(o, Answer(wish, type, null));
        foreach (var (method, wishes) in plan.Methods) Call(() => method.Invoke(o, Answer(wishes, type, null)));
    }

    private object?[] Answer(TypePlan.Wish[] wishes, Type consumer, List<object>? arguments)
    {
        var answers = new object?[wishes.Length];
        for (var i = 0; i < wishes.Length; i++) answers[i] = Answer(wishes[i], consumer, arguments);
        return answers;
    }

    private object? Answer(in TypePlan.Wish wish, Type consumer, List<object>? arguments)
    {
        var type = wish.Type;
        if (arguments is { Count: > 0 } && arguments.FindIndex(type.IsInstanceOfType) is >= 0 and var given)
        {
            var argument = arguments[given];
            arguments.RemoveAt(given);
            return argument;
        }

        return Look(type, wish.Id, consumer) ?? (wish.IsOptional ? wish.Default : throw Missing(type, consumer, wish.Name));
    }

    private object? Get(Type contract, object? id, Type consumer) => Look(contract, id, consumer) ?? throw Missing(contract, consumer, "");

    private object? Look(Type contract, object? id, Type consumer)
    {
        for (var context = this; context is not null; context = context.parent)
            if (context.FindBinding(contract, id, consumer) is { } binding) return binding.Get(context, consumer);
        if (contract == typeof(Context)) return this;

        // A list of everything that answers for a contract.
        var item = contract.IsArray ? contract.GetElementType()
            : contract.IsGenericType && contract.GetGenericTypeDefinition() is var g
                && (g == typeof(IReadOnlyList<>) || g == typeof(IEnumerable<>) || g == typeof(IReadOnlyCollection<>) || g == typeof(List<>) || g == typeof(IList<>))
                ? contract.GenericTypeArguments[0] : null;
        if (item is null || item.IsValueType || item == typeof(string)) return null;
        var all = AllOf(item, consumer).ToArray();
        var array = Array.CreateInstance(item, all.Length);
        all.CopyTo(array, 0);
        return contract.IsInstanceOfType(array) ? array : Activator.CreateInstance(typeof(List<>).MakeGenericType(item), array);
    }

    private IEnumerable<object> AllOf(Type contract, Type consumer)
    {
        var own = byContract.GetValueOrDefault(contract) ?? [];
        return (parent?.AllOf(contract, consumer) ?? []).Concat(own.Select(b => b.Get(this, consumer)));
    }

    // Of several bindings the last one answers; one for this consumer alone comes before the others.
    private Binding? FindBinding(Type contract, object? id, Type consumer)
    {
        if (!byContract.TryGetValue(contract, out var list)) return null;
        Binding? found = null;
        foreach (var binding in list)
        {
            if (!Equals(binding.Identifier, id) || binding.Consumer is not null && binding.Consumer != consumer) continue;
            if (found?.Consumer is null || binding.Consumer is not null) found = binding;
        }

        return found;
    }

    private InvalidOperationException Missing(Type contract, Type consumer, string name) =>
        new($"Nothing answers for {contract.Name}{(name == "" ? "" : $" ('{name}')")}, which {string.Join(" → ", chain.Append(consumer).Distinct().Select(t => t.Name))} needs");

    // Life ----------------------------------------------------------------------------------------------------------

    /// <summary>Fills what was given, and makes what is due at once.</summary>
    public void Begin()
    {
        foreach (var binding in bindings)
            if (binding.Given is { } given) Fill(given);
        foreach (var binding in bindings)
            if (binding.IsAtOnce) binding.Get(this, binding.Type);
    }

    /// <summary>Makes all initialisables, then runs them by order number and binding order.</summary>
    public void Initialize()
    {
        if (hasInitialized) return;
        hasInitialized = true;
        var due = Own<IInitializable>();
        ticked.AddRange(Own<ITickable>().Select(t => t.Service));
        foreach (var (_, service) in due.OrderBy(b => b.Binding.Order)) Guard(service.Initialize, service);
    }

    public void Dispose()
    {
        ticked.Clear();
        for (var i = bindings.Count - 1; i >= 0; i--)
            if (bindings[i].Made is IDisposable made && bindings[i].Contracts.Contains(typeof(IDisposable))) Guard(made.Dispose, made);
    }

    private void Tick()
    {
        foreach (var service in ticked) Guard(service.Tick, service);
    }

    private List<(Binding Binding, T Service)> Own<T>() where T : class =>
        [.. bindings.Where(b => b.Contracts.Contains(typeof(T))).Select(b => (b, (T)b.Get(this, b.Type)))];

    private static void Guard(Action action, object service)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Report.Exception(e, service);
        }
    }

    private static T Call<T>(Func<T> call)
    {
        try
        {
            return call();
        }
        catch (TargetInvocationException e) when (e.InnerException is { } inner)
        {
            ExceptionDispatchInfo.Throw(inner);
            throw;
        }
    }
}
