namespace Pexil.Foundation;

public static class ExceptionExtension
{
    /// <summary>The exception with all that lies within it, each as its message and its stack trace.</summary>
    public static string ToFormattedString(this Exception exception) => string.Join(Environment.NewLine, exception.GetAllExceptions()
        .Where(e => !string.IsNullOrWhiteSpace(e.Message))
        .Select(e => $"{e.Message.Trim()}\r\n\t{e.StackTrace}"));

    /// <summary>Reports what was wrong with a document, as a block of lines that begins and ends with the time.</summary>
    public static void ReportAsBlock(this Exception exception, string time)
    {
        Report.Error(time + "<size=12><color=red><b> === ZKV EXCEPTION: ===</b></color></size>");
        Report.Error("<size=12><color=yellow><b>message: </b></color></size>" + exception.Message);
        Report.Error("<size=12><color=teal><b>source: </b></color></size>" + exception.Source);
        Report.Error(time + "<size=12><color=red><b>===================</b></color></size>");
    }

    public static string ToLogString(this Exception exception) => exception.ToFormattedString();

    public static IEnumerable<Exception> GetAllExceptions(this Exception exception)
    {
        yield return exception;
        IEnumerable<Exception> inner = exception switch
        {
            AggregateException several => several.InnerExceptions,
            { InnerException: { } one } => [one],
            _ => [],
        };
        foreach (var e in inner.SelectMany(GetAllExceptions)) yield return e;
    }
}
