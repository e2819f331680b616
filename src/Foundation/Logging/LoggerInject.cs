namespace Pexil.Foundation;

public static class LoggingInjectExtension
{
    /// <summary>Binds loggers, filters and targets one after another.</summary>
    public static LoggerInject DiLogger(this Bindings container) => new(container);
}

/// <summary>Binds what the logging takes from the container.</summary>
public sealed class LoggerInject(Bindings container)
{
    /// <summary>Before all others, so that filters and targets are in force when the services start.</summary>
    private const int First = -20;

    public Bindings Container => container;

    /// <summary>Every class gets a log of its own.</summary>
    public LoggerInject BindLoggerFactory() => With(container.For<ILog>(consumer => new LogSystem(consumer, null)));

    public LoggerInject BindFilter(ILoggerFilter filter) => With(container.Instance(filter));

    public LoggerInject BindFilter<T>() where T : class, ILoggerFilter => With(container.Single<T>().As<ILoggerFilter>());

    /// <summary>Drops what is below a level.</summary>
    public LoggerInject BindReleaseFilter(LogLevel level) => BindFilter(new FuncFilter((logLevel, _, _, _) => logLevel >= level));

    public LoggerInject BindReleaseFilter(ILoggerFilter filter) => BindFilter(filter);

    public LoggerInject BindReleaseFilter<T>() where T : class, ILoggerFilter => BindFilter<T>();

    public LoggerInject BindConsoleLogTarget() => With(container.Single<ConsoleLogTarget>().As<ILoggerTarget>());

    /// <summary>Without this no bound filter or target is ever asked.</summary>
    public LoggerInject InitLogger()
    {
        BindLoggerFactory();
        return With(container.Single<StaticSystemInstaller>().WithInterfaces().InOrder(First));
    }

    private LoggerInject With(Binding _) => this;
}
