namespace Pexil.Engine;

/// <summary>
/// What an installer fills: <c>bind.Single&lt;AudioService&gt;()</c>, <c>bind.Single&lt;PrefsStore&gt;().As&lt;IStore&gt;()</c>,
/// <c>bind.New&lt;TimerService&gt;().As&lt;ITimer&gt;()</c>, <c>bind.Instance(settings)</c>.
/// </summary>
public sealed class Bindings
{
    internal List<Binding> All { get; } = [];

    /// <summary>One object for the context, made when it is first needed.</summary>
    public Binding Single<T>() where T : class => AddType(typeof(T), isSingle: true);

    public Binding Single<T>(Func<Context, T> make) where T : class => Add(new(typeof(T), true, (context, _) => make(context)));

    /// <summary>One object, made by a factory that is itself given its services.</summary>
    public Binding SingleFrom<T, TFactory>() where T : class where TFactory : IFactory<T> => Single(context => context.Make<TFactory>().Create());

    /// <summary>A new object for every consumer.</summary>
    public Binding New<T>() where T : class => AddType(typeof(T), isSingle: false);

    public Binding New<T>(Func<Context, T> make) where T : class => Add(new(typeof(T), false, (context, _) => make(context)));

    public Binding NewFrom<T, TFactory>() where T : class where TFactory : IFactory<T> => New(context => context.Make<TFactory>().Create());

    /// <summary>An object for every consumer, made for the type that receives it.</summary>
    public Binding For<T>(Func<Type, T> make) where T : class => Add(new(typeof(T), false, (_, consumer) => make(consumer)));

    /// <summary>An object that exists. It gets its services when the context starts, or before the first who asks for it.</summary>
    public Binding Instance<T>(T instance) where T : class => Add(new(typeof(T), instance));

    /// <summary>The settings file named after the type, read when first needed; without a file, the type's own defaults.</summary>
    public Binding Settings<T>() where T : DataAsset, new() => Single(context =>
    {
        var settings = Assets.Find<T>(typeof(T).Name) ?? new T();
        context.Fill(settings);
        return settings;
    });

    /// <summary>A new component on a new object of that name, which lives as long as the run.</summary>
    public Binding Component<T>(string objectName) where T : Component, new() => Single(_ =>
    {
        var o = new SceneObject(objectName);
        o.SurviveScenes();
        return o.Add<T>();
    });

    private Binding AddType(Type type, bool isSingle) => Add(new(type, isSingle, (context, _) => context.Make(type)));

    private Binding Add(Binding binding)
    {
        All.Add(binding);
        return binding;
    }
}
