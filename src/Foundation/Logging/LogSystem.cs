namespace Pexil.Foundation;

/// <summary>Passes every entry on to the kernel, with the class that logs and its tag.</summary>
public sealed class LogSystem(Type source, string? tag) : ILog
{
    public string? Tag { get; } = tag;
    internal Type Source => source;

    public void Debug<T>(T message) => LoggerKernel.Log(LogLevel.Debug, source, Tag, message);
    public void Debug<T>(string format, T value) => LoggerKernel.Log(LogLevel.Debug, source, Tag, format, value);
    public void Debug<T1, T2>(string format, T1 first, T2 second) => LoggerKernel.Log(LogLevel.Debug, source, Tag, format, first, second);
    public void Debug<T1, T2, T3>(string format, T1 first, T2 second, T3 third) => LoggerKernel.Log(LogLevel.Debug, source, Tag, format, first, second, third);
    public void Debug(string format, params object?[]? arguments) => LoggerKernel.Log(LogLevel.Debug, source, Tag, format, arguments);
    public void Debug(Func<string?> method) => LoggerKernel.Log(LogLevel.Debug, source, Tag, method);

    public void Info<T>(T message) => LoggerKernel.Log(LogLevel.Info, source, Tag, message);
    public void Info<T>(string format, T value) => LoggerKernel.Log(LogLevel.Info, source, Tag, format, value);
    public void Info<T1, T2>(string format, T1 first, T2 second) => LoggerKernel.Log(LogLevel.Info, source, Tag, format, first, second);
    public void Info<T1, T2, T3>(string format, T1 first, T2 second, T3 third) => LoggerKernel.Log(LogLevel.Info, source, Tag, format, first, second, third);
    public void Info(string format, params object?[]? arguments) => LoggerKernel.Log(LogLevel.Info, source, Tag, format, arguments);
    public void Info(Func<string?> method) => LoggerKernel.Log(LogLevel.Info, source, Tag, method);

    public void Warning<T>(T message) => LoggerKernel.Log(LogLevel.Warning, source, Tag, message);
    public void Warning<T>(string format, T value) => LoggerKernel.Log(LogLevel.Warning, source, Tag, format, value);
    public void Warning<T1, T2>(string format, T1 first, T2 second) => LoggerKernel.Log(LogLevel.Warning, source, Tag, format, first, second);
    public void Warning<T1, T2, T3>(string format, T1 first, T2 second, T3 third) => LoggerKernel.Log(LogLevel.Warning, source, Tag, format, first, second, third);
    public void Warning(string format, params object?[]? arguments) => LoggerKernel.Log(LogLevel.Warning, source, Tag, format, arguments);
    public void Warning(Func<string?> method) => LoggerKernel.Log(LogLevel.Warning, source, Tag, method);

    public void Error<T>(T message) => LoggerKernel.Log(LogLevel.Error, source, Tag, message);
    public void Error<T>(string format, T value) => LoggerKernel.Log(LogLevel.Error, source, Tag, format, value);
    public void Error<T1, T2>(string format, T1 first, T2 second) => LoggerKernel.Log(LogLevel.Error, source, Tag, format, first, second);
    public void Error<T1, T2, T3>(string format, T1 first, T2 second, T3 third) => LoggerKernel.Log(LogLevel.Error, source, Tag, format, first, second, third);
    public void Error(string format, params object?[]? arguments) => LoggerKernel.Log(LogLevel.Error, source, Tag, format, arguments);
    public void Error<T>(Exception exception, T message) => LoggerKernel.Log(LogLevel.Error, source, Tag, exception, message);
    public void Error(Func<string?> method) => LoggerKernel.Log(LogLevel.Error, source, Tag, method);

    public void LogFormat(LogLevel logLevel, string format, Exception? exception, params object?[]? arguments) =>
        LoggerKernel.Log(logLevel, source, Tag, format, exception, arguments);
}
