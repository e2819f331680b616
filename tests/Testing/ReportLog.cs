namespace Pexil.Testing;

public readonly record struct LogEntry(LogLevel Level, Type Source, string? Tag, string Text, Exception? Error);

/// <summary>Keeps what the game reports while it is <see cref="Report.Handler"/>, and what it logs while it is a target of the logging.</summary>
/// <param name="next">Who hears the reports after it.</param>
public sealed class ReportLog(IReportHandler? next = null) : IReportHandler, ILoggerTarget
{
    public List<(ReportKind Kind, string Text)> Reports { get; } = [];
    public List<LogEntry> Entries { get; } = [];

    public IEnumerable<string> Lines => Reports.Select(r => r.Text);

    /// <summary>From now on it hears the reports. An exception that the test has not announced fails it all the same.</summary>
    public static ReportLog Begin()
    {
        var log = new ReportLog(Report.Handler);
        Report.Handler = log;
        return log;
    }

    void IReportHandler.Message(ReportKind kind, object? context, string format, object?[] arguments)
    {
        Reports.Add((kind, arguments.Length == 0 ? format : string.Format(format, arguments)));
        next?.Message(kind, context, format, arguments);
    }

    void IReportHandler.Exception(Exception exception, object? context)
    {
        Reports.Add((ReportKind.Exception, Report.Describe(exception, context)));
        next?.Exception(exception, context);
    }

    void ILoggerTarget.Log(LogLevel logLevel, Type source, string? tag, string message, Exception? exception) =>
        Entries.Add(new(logLevel, source, tag, message, exception));
}
