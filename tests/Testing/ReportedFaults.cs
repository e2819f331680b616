namespace Pexil.Testing;

/// <summary>Hears every exception that the game reports during a test, by whichever way, and every voice that it misses. All goes on to the console.</summary>
internal sealed class ReportedFaults : IReportHandler
{
    // An entry from another thread ends with where it was written, which is no exception's stack trace.
    private const string WrittenAt = "   at System.Environment.get_StackTrace";

    private static readonly List<string> Heard = [];

    static ReportedFaults() => Statics.Begin(() => Report.Handler = new ReportedFaults());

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
        // From the logging, and from tasks that nobody waits for, an exception comes as text.
        var text = string.Join(' ', [format, .. arguments]).Split(WrittenAt)[0];
        if (text.Contains("\n   at ") || text.Contains("\n\t   at ")) Hear(text);
        else if (format.StartsWith("There is no voice", StringComparison.Ordinal)) Hear(string.Format(format, arguments));
        Report.Console.Message(kind, context, format, arguments);
    }

    void IReportHandler.Exception(Exception exception, object? context)
    {
        Hear(Report.Describe(exception, context));
        Report.Console.Exception(exception, context);
    }

    private static void Hear(string what)
    {
        lock (Heard) Heard.Add(what);
    }
}
