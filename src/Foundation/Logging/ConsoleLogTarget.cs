using System.Text;

namespace Pexil.Foundation;

/// <summary>Writes entries to the engine's console; those of other threads show where they came from.</summary>
public sealed class ConsoleLogTarget : ILoggerTarget
{
    public void Log(LogLevel logLevel, Type source, string? tag, string message, Exception? exception) =>
        LogMessage(logLevel, tag, message, exception, appendStackTrace: !MainThread.IsCurrent);

    public void LogMessage(LogLevel logLevel, string? tag, string message, Exception? exception, bool appendStackTrace)
    {
        var text = new StringBuilder();
        if (!string.IsNullOrEmpty(tag)) text.Append(tag).Append(": ");
        text.Append(message);
        if (exception is not null) text.AppendLine(exception.ToFormattedString());
        if (appendStackTrace) text.AppendLine(Environment.StackTrace);
        EngineConsoleLogger.Logger.Message(logLevel.ToEngineLogType(), null, text.ToString(), []);
    }
}
