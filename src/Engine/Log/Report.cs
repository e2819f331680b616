using System.Globalization;
using System.Text.RegularExpressions;

namespace Pexil.Engine;

public enum ReportKind { Error, Assert, Warning, Plain, Exception }

/// <summary>Takes the engine's reports; the game's logging puts its own in place.</summary>
public interface IReportHandler
{
    void Message(ReportKind kind, object? context, string format, object?[] arguments);
    void Exception(Exception exception, object? context);
}

/// <summary>The engine's own console.</summary>
public static partial class Report
{
    public static readonly IReportHandler Console = new ConsoleHandler();

    private const int MostLetters = 100;

    static Report() => Statics.Begin(() => Handler = Console);

    public static IReportHandler Handler { get; set; } = null!;

    public static void Plain(string format, params object?[] arguments) => Handler.Message(ReportKind.Plain, null, format, arguments);
    public static void Warning(string format, params object?[] arguments) => Handler.Message(ReportKind.Warning, null, format, arguments);
    public static void Error(string format, params object?[] arguments) => Handler.Message(ReportKind.Error, null, format, arguments);
    public static void Exception(Exception exception, object? context = null) => Handler.Exception(exception, context);

    /// <summary>For whoever started the program: straight to the console, past the filters of the game's log.</summary>
    public static void Tell(string text, ReportKind kind = ReportKind.Plain) => Console.Message(kind, null, text, []);

    /// <summary>Does work whose failure is reported, and keeps nothing else from its turn.</summary>
    public static void Guard(Action work, object? context = null)
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            Exception(e, context);
        }
    }

    /// <summary>The same for what is done in every frame: a static lambda allocates nothing.</summary>
    public static void Guard<T>(T context, Action<T> work) where T : class
    {
        try
        {
            work(context);
        }
        catch (Exception e)
        {
            Exception(e, context);
        }
    }

    /// <summary>Where a scene's author finds what a message is about: "Birthday: Box/Lid", followed by the component in brackets.</summary>
    public static string PlaceOf(object? context) => context switch
    {
        Component { Owner: { } owner } => $"{owner.Scene.Name}: {context}",
        SceneObject o => $"{o.Scene.Name}: {o.Path}",
        _ => $"{context}",
    };

    /// <summary>An exception after the place that it came from, if that is known.</summary>
    public static string Describe(Exception exception, object? context) => context is null ? $"{exception}" : $"{PlaceOf(context)}: {exception}";

    /// <summary>Enough to recognise a text from outside, which may be of any length.</summary>
    public static string Beginning(string text) => text.Length <= MostLetters ? text : text[..MostLetters] + "…";

    private sealed partial class ConsoleHandler : IReportHandler
    {
        // Some texts carry tags for size, colour and weight, which a plain console would show as they are.
        [GeneratedRegex(@"</?(size|color)(=[#\w]+)?>|</?b>")]
        private static partial Regex Tags { get; }

        public void Message(ReportKind kind, object? context, string format, object?[] arguments)
        {
            var text = Compose(format, arguments);
            Write(kind == ReportKind.Plain ? System.Console.Out : System.Console.Error, text.Contains('<') ? Tags.Replace(text, "") : text);
        }

        public void Exception(Exception exception, object? context) =>
            Write(System.Console.Error, Describe(exception, context));

        // Writing fails if the terminal was closed, or if the output goes to a file and the disk is full. The game goes on without it.
        private static void Write(TextWriter console, string text)
        {
            try
            {
                console.WriteLine(text);
            }
            catch (IOException)
            {
            }
        }

        // A format that does not fit its arguments must not stop the caller.
        private static string Compose(string format, object?[] arguments)
        {
            if (arguments.Length == 0) return format;
            try
            {
                return string.Format(CultureInfo.InvariantCulture, format, arguments);
            }
            catch (FormatException)
            {
                return $"{format} [{string.Join(", ", arguments)}]";
            }
        }
    }
}
