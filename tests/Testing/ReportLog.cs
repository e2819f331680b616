namespace Pexil.Testing;

public readonly record struct LogEntry(LogLevel Level, Type Source, string? Tag, string Text, Exception? Error);

/// <summary>Keeps what the game reports while it is <see cref="Report.Handler"/>, and what it logs while it is a target of the logging.</summary>
/// <param name="next">Who hears the reports after it.</param>
public sealed class ReportLog(IReportHandler? next = null) : IReportHandler, ILoggerTarget
{
    private readonly List<(ReportKind Kind, string Text)> reports = [];
    private readonly List<LogEntry> entries = [];

    // Copies, since some come from other threads.
    public IReadOnlyList<(ReportKind Kind, string Text)> Reports => CopyOf(reports);
    public IReadOnlyList<LogEntry> Entries => CopyOf(entries);

    public IEnumerable<string> Lines => Reports.Select(r => r.Text);

    /// <summary>From now on it hears the reports. An exception that the test has not announced fails it all the same.</summary>
    public static ReportLog Begin()
    {
        var log = new ReportLog(Report.Handler);
        Report.Handler = log;
        return log;
    }

    public void Clear()
    {
        lock (reports) reports.Clear();
        lock (entries) entries.Clear();
    }

    void IReportHandler.Message(ReportKind kind, object? context, string format, object?[] arguments)
    {
        Keep(reports, (kind, arguments.Length == 0 ? format : string.Format(format, arguments)));
        next?.Message(kind, context, format, arguments);
    }

    void IReportHandler.Exception(Exception exception, object? context)
    {
        Keep(reports, (ReportKind.Exception, Report.Describe(exception, context)));
        next?.Exception(exception, context);
    }

    void ILoggerTarget.Log(LogLevel logLevel, Type source, string? tag, string message, Exception? exception) =>
        Keep(entries, new(logLevel, source, tag, message, exception));

    private static void Keep<T>(List<T> list, T what)
    {
        lock (list) list.Add(what);
    }

    private static T[] CopyOf<T>(List<T> list)
    {
        lock (list) return [.. list];
    }
}
