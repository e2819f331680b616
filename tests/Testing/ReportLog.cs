namespace Pexil.Testing;

/// <summary>Keeps what the game reports while it is <see cref="Report.Handler"/>, and what it logs while it is a target of the logging.</summary>
public sealed class ReportLog : IReportHandler, ILoggerTarget
{
    public List<(ReportKind Kind, string Text)> Reports { get; } = [];
    public List<(LogLevel Level, Type Source, string? Tag, string Text, Exception? Error)> Entries { get; } = [];

    public IEnumerable<string> Lines => Reports.Select(r => r.Text);

    /// <summary>From now on it hears the reports, and the console does not.</summary>
    public static ReportLog Begin()
    {
        var log = new ReportLog();
        Report.Handler = log;
        return log;
    }

    void IReportHandler.Message(ReportKind kind, object? context, string format, object?[] arguments) =>
        Reports.Add((kind, arguments.Length == 0 ? format : string.Format(format, arguments)));

    void IReportHandler.Exception(Exception exception, object? context) => Reports.Add((ReportKind.Exception, Report.Describe(exception, context)));

    void ILoggerTarget.Log(LogLevel logLevel, Type source, string? tag, string message, Exception? exception) =>
        Entries.Add((logLevel, source, tag, message, exception));
}
