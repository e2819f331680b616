namespace Pexil.Foundation;

/// <summary>
/// The way to the engine's console that the logging keeps for itself. From its first use on, all other
/// reports of the engine become entries of the logging and pass its filters.
/// </summary>
public static class EngineConsoleLogger
{
    private static IReportHandler? loggerInstance;

    static EngineConsoleLogger() => Statics.Begin(() => loggerInstance = null);

    public static IReportHandler Logger => loggerInstance ?? CreateLogger();

    public static IReportHandler CreateLogger()
    {
        lock (LoggerKernel.LoggingLock)
        {
            if (loggerInstance is not null) return loggerInstance;
            if (Report.Handler is EngineLogForwarding)
                throw new LoggerInitializeException("Failed initialize logHandler cause it already EngineLogForwarding");
            loggerInstance = Report.Handler;
            Report.Handler = new EngineLogForwarding();
            return loggerInstance;
        }
    }
}
