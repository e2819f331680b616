namespace Pexil.Foundation;

public static class ExceptionExtension
{
    /// <summary>The exception with all that lies within it, each as its message and its stack trace.</summary>
    public static string ToFormattedString(this Exception exception) => string.Join(Environment.NewLine, exception.GetAllExceptions()
        .Where(e => !string.IsNullOrWhiteSpace(e.Message))
        .Select(e => $"{e.Message.Trim()}\r\n\t{e.StackTrace}"));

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
