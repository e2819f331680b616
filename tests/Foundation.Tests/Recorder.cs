namespace Pexil.Foundation.Tests;

/// <summary>Stands where the console does, or where a target does, and keeps what comes.</summary>
internal sealed class Recorder : IReportHandler, ILoggerTarget
{
    public List<(ReportKind Kind, string Text)> Console { get; } = [];
    public List<(LogLevel Level, Type Source, string? Tag, string Text, Exception? Error)> Entries { get; } = [];

    void IReportHandler.Message(ReportKind kind, object? context, string format, object?[] arguments) =>
        Console.Add((kind, arguments.Length == 0 ? format : string.Format(format, arguments)));

    void IReportHandler.Exception(Exception exception, object? context) => Console.Add((ReportKind.Exception, exception.Message));

    void ILoggerTarget.Log(LogLevel logLevel, Type source, string? tag, string message, Exception? exception) =>
        Entries.Add((logLevel, source, tag, message, exception));
}
