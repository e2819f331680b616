namespace Pexil.Foundation;

/// <summary>Sets the logging up where there is no container.</summary>
public static class LoggingTargetsBootstrap
{
    static LoggingTargetsBootstrap() => Statics.Begin(() => Initialized = false);

    public static bool Initialized { get; set; }

    /// <summary>Once, and only with targets; without a filter, what only developers want to see is dropped.</summary>
    public static void Configure(ILoggerTarget?[]? targets, ILoggerFilter? filter = null)
    {
        if (Initialized || targets is null or []) return;
        LoggerKernel.RegisterTargets(targets.OfType<ILoggerTarget>());
        LoggerKernel.RegisterFilter(filter ?? new ReleaseFilter());
        Initialized = true;
    }
}
