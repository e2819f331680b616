namespace Pexil.Foundation;

/// <summary>The levels of the logging beside the kinds of the engine's console.</summary>
public static class LogLevelExtensions
{
    public readonly record struct Match(ReportKind EngineLogType, string Shortening);

    private static readonly Dictionary<LogLevel, Match> LogLevelMatches = new()
    {
        [LogLevel.Debug] = new(ReportKind.Plain, "DBG"),
        [LogLevel.Info] = new(ReportKind.Plain, "INF"),
        [LogLevel.Warning] = new(ReportKind.Warning, "WRN"),
        [LogLevel.Error] = new(ReportKind.Error, "ERR"),
    };

    public static bool TryMatch(this LogLevel level, out Match match) => LogLevelMatches.TryGetValue(level, out match);

    public static ReportKind ToEngineLogType(this LogLevel level) => level.TryMatch(out var match) ? match.EngineLogType : ReportKind.Plain;

    public static string AsShortening(this LogLevel level) => level.TryMatch(out var match) ? match.Shortening : "???";

    public static LogLevel ToLogger(this ReportKind kind) => kind switch
    {
        ReportKind.Plain => LogLevel.Debug,
        ReportKind.Warning => LogLevel.Warning,
        _ => LogLevel.Error,
    };
}
