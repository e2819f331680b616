namespace Pexil.Foundation;

/// <summary>
/// The log of one class. Each level has the same six forms: a value, a format with one to three values, which
/// costs nothing when the entry is dropped, a format with any number, and a function that is called only when needed.
/// </summary>
public interface ILog
{
    void Debug<T>(T message);
    void Debug<T>(string format, T value);
    void Debug<T1, T2>(string format, T1 first, T2 second);
    void Debug<T1, T2, T3>(string format, T1 first, T2 second, T3 third);
    void Debug(string format, params object?[]? arguments);
    void Debug(Func<string?> method);

    void Info<T>(T message);
    void Info<T>(string format, T value);
    void Info<T1, T2>(string format, T1 first, T2 second);
    void Info<T1, T2, T3>(string format, T1 first, T2 second, T3 third);
    void Info(string format, params object?[]? arguments);
    void Info(Func<string?> method);

    void Warning<T>(T message);
    void Warning<T>(string format, T value);
    void Warning<T1, T2>(string format, T1 first, T2 second);
    void Warning<T1, T2, T3>(string format, T1 first, T2 second, T3 third);
    void Warning(string format, params object?[]? arguments);
    void Warning(Func<string?> method);

    void Error<T>(T message);
    void Error<T>(string format, T value);
    void Error<T1, T2>(string format, T1 first, T2 second);
    void Error<T1, T2, T3>(string format, T1 first, T2 second, T3 third);
    void Error(string format, params object?[]? arguments);
    void Error<T>(Exception exception, T message);
    void Error(Func<string?> method);

    void LogFormat(LogLevel logLevel, string format, Exception? exception, params object?[]? arguments);
}
