namespace Pexil.Foundation;

/// <summary>Takes the engine's reports into the logging.</summary>
public sealed class EngineLogForwarding : IReportHandler
{
    private static readonly ILog LogInstance = LogFactory.CreateFor<EngineLogForwarding>();

    public void LogFormat(ReportKind kind, object? context, string format, params object?[] arguments) =>
        LogInstance.LogFormat(kind.ToLogger(), format, null, arguments);

    public void LogException(Exception exception, object? context) => LogInstance.Error<Exception>(exception);

    void IReportHandler.Message(ReportKind kind, object? context, string format, object?[] arguments) => LogFormat(kind, context, format, arguments);

    // An exception that the engine reports is logged with the object that it came from.
    void IReportHandler.Exception(Exception exception, object? context) => LogInstance.Error<string>(Report.Describe(exception, context));
}
