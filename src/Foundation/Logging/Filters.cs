namespace Pexil.Foundation;

/// <summary>Decides whether an entry is written, before its text is made.</summary>
public interface ILoggerFilter
{
    bool Accepts(LogLevel logLevel, Type source, string? tag, Exception? exception);
}

public sealed class AllowAllFilter : ILoggerFilter
{
    public bool Accepts(LogLevel logLevel, Type source, string? tag, Exception? exception) => true;
}

/// <summary>Drops what only developers want to see.</summary>
public sealed class ReleaseFilter : ILoggerFilter
{
    public bool Accepts(LogLevel logLevel, Type source, string? tag, Exception? exception) => logLevel > LogLevel.Debug;
}

public sealed class FuncFilter(Func<LogLevel, Type, string?, Exception?, bool> filter) : ILoggerFilter
{
    private readonly Func<LogLevel, Type, string?, Exception?, bool> filter = filter ?? throw new ArgumentNullException(nameof(filter));

    public bool Accepts(LogLevel logLevel, Type source, string? tag, Exception? exception) => filter(logLevel, source, tag, exception);
}
