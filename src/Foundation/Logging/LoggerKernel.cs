using System.Globalization;

namespace Pexil.Foundation;

/// <summary>The heart of the logging: who logs, what is let through, and where it goes.</summary>
public static class LoggerKernel
{
    // One lock for filters, targets and loggers. A filter or a target that logs enters it again and is not blocked.
    internal static readonly Lock LoggingLock = new();

    private static readonly Dictionary<Type, List<LogSystem>> RegisteredLoggers = [];
    private static readonly ConsoleLogTarget DefaultLogTarget = new();

    // Replaced as a whole, never changed: a filter or a target may register another while it is called.
    private static ILoggerFilter[] loggerFilters = null!;
    private static ILoggerTarget[] targets = null!;

    static LoggerKernel() => Statics.Begin(() =>
    {
        lock (LoggingLock)
        {
            loggerFilters = [];
            targets = [];
        }
    });

    /// <summary>The log of a class and a tag, made when first asked for. No tag and an empty one are two.</summary>
    public static LogSystem For(Type type, string? tag = null)
    {
        if (type is null) throw new ArgumentNullException(nameof(type), "Logger source type cannot be null");
        lock (LoggingLock)
        {
            if (!RegisteredLoggers.TryGetValue(type, out var loggers)) RegisteredLoggers[type] = loggers = [];
            if (loggers.Find(l => l.Tag == tag) is { } known) return known;
            var logger = new LogSystem(type, tag);
            loggers.Add(logger);
            return logger;
        }
    }

    public static void RegisterTarget(ILoggerTarget target) => RegisterTargets([target]);

    /// <summary>New targets come last.</summary>
    public static void RegisterTargets(IEnumerable<ILoggerTarget> added)
    {
        lock (LoggingLock) targets = [.. targets.Concat(added).Distinct<ILoggerTarget>(ReferenceEqualityComparer.Instance)];
    }

    public static void RegisterFilter(ILoggerFilter filter)
    {
        lock (LoggingLock)
            if (!loggerFilters.Contains(filter, ReferenceEqualityComparer.Instance)) loggerFilters = [.. loggerFilters, filter];
    }

    public static void RegisterFilter(Func<LogLevel, Type, string?, Exception?, bool> filter) => RegisterFilter(new FuncFilter(filter));

    /// <summary>New filters come first.</summary>
    public static void RegisterFilters(IEnumerable<ILoggerFilter> added)
    {
        lock (LoggingLock) loggerFilters = [.. added.Concat(loggerFilters).Distinct<ILoggerFilter>(ReferenceEqualityComparer.Instance)];
    }

    public static void Log<T>(LogLevel level, Type source, string? tag, T value)
    {
        if (Accepts(level, source, tag, null)) Deliver(level, source, tag, Text(value), null);
    }

    public static void Log<T>(LogLevel level, Type source, string? tag, string format, T value)
    {
        if (Accepts(level, source, tag, null)) Deliver(level, source, tag, Text(format, value), null);
    }

    public static void Log<T1, T2>(LogLevel level, Type source, string? tag, string format, T1 first, T2 second)
    {
        if (Accepts(level, source, tag, null)) Deliver(level, source, tag, Text(format, first, second), null);
    }

    public static void Log<T1, T2, T3>(LogLevel level, Type source, string? tag, string format, T1 first, T2 second, T3 third)
    {
        if (Accepts(level, source, tag, null)) Deliver(level, source, tag, Text(format, first, second, third), null);
    }

    public static void Log(LogLevel level, Type source, string? tag, string format, object?[]? arguments) =>
        Log(level, source, tag, format, null, arguments);

    public static void Log(LogLevel level, Type source, string? tag, Func<string?> method)
    {
        if (Accepts(level, source, tag, null)) Deliver(level, source, tag, method() ?? "", null);
    }

    public static void Log<T>(LogLevel level, Type source, string? tag, Exception exception, T message)
    {
        if (Accepts(level, source, tag, exception)) Deliver(level, source, tag, Text(message), exception);
    }

    public static void Log(LogLevel level, Type source, string? tag, string format, Exception? exception, object?[]? arguments)
    {
        // Filters see only the exception of an error that was logged as such.
        if (!Accepts(level, source, tag, null)) return;
        // Without values the text stands as it is, braces included.
        var text = arguments is [] ? format ?? "" : Text(format, arguments ?? [null]);
        Deliver(level, source, tag, text, exception);
    }

    private static string Text<T>(T value) => string.Format(CultureInfo.InvariantCulture, "{0}", value);

    private static string Text(string format, params object?[] values) => string.Format(CultureInfo.InvariantCulture, format, values);

    private static bool Accepts(LogLevel level, Type source, string? tag, Exception? exception)
    {
        try
        {
            lock (LoggingLock)
                foreach (var filter in loggerFilters)
                    if (!filter.Accepts(level, source, tag, exception)) return false;
        }
        catch (Exception e)
        {
            // A broken filter never swallows an entry.
            ReportFailure(tag, e);
        }

        return true;
    }

    private static void Deliver(LogLevel level, Type source, string? tag, string message, Exception? exception)
    {
        lock (LoggingLock)
        {
            if (targets.Length == 0) DefaultLogTarget.Log(level, source, tag, message, exception);
            foreach (var target in targets)
            {
                try
                {
                    target.Log(level, source, tag, message, exception);
                }
                catch (Exception e)
                {
                    ReportFailure(tag, e);
                }
            }
        }
    }

    private static void ReportFailure(string? tag, Exception e) => DefaultLogTarget.Log(LogLevel.Error, typeof(LoggerKernel), tag, "", e);
}
