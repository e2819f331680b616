namespace Pexil.Testing;

/// <summary>Hears every exception that the game reports during a test, by whichever way, and hands it on to the console.</summary>
internal sealed class ReportedExceptions : IReportHandler
{
    // The logging writes an exception as its message, and its stack trace on an indented line.
    private const string StackTrace = "\r\n\t   at ";

    private static readonly List<string> Heard = [];

    static ReportedExceptions()
    {
        // Report puts the plain console in place at each reset: it has to be asked first.
        _ = Report.Handler;
        Statics.OnReset(() => Report.Handler = new ReportedExceptions());
    }

    /// <summary>What was heard since the last call.</summary>
    public static string[] Take()
    {
        lock (Heard)
        {
            string[] taken = [.. Heard];
            Heard.Clear();
            return taken;
        }
    }

    void IReportHandler.Message(ReportKind kind, object? context, string format, object?[] arguments)
    {
        if (format.Contains(StackTrace)) Hear(format);
        Report.Console.Message(kind, context, format, arguments);
    }

    void IReportHandler.Exception(Exception exception, object? context)
    {
        Hear($"{context}: {exception}");
        Report.Console.Exception(exception, context);
    }

    private static void Hear(string what)
    {
        lock (Heard) Heard.Add(what);
    }
}
