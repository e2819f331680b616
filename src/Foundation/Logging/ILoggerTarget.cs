namespace Pexil.Foundation;

/// <summary>Where entries end up. Called by one thread at a time.</summary>
public interface ILoggerTarget
{
    void Log(LogLevel logLevel, Type source, string? tag, string message, Exception? exception);
}
