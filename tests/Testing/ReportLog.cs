namespace Pexil.Testing;

/// <summary>Keeps what the game reports, line by line, while it is <see cref="Report.Handler"/>.</summary>
public sealed class ReportLog : IReportHandler
{
    public List<string> Lines { get; } = [];

    public void Message(ReportKind kind, object? context, string format, object?[] arguments) => Lines.Add(string.Format(format, arguments));

    public void Exception(Exception exception, object? context) => Lines.Add($"{context}: {exception}");
}
