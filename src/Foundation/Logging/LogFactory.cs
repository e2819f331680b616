namespace Pexil.Foundation;

/// <summary>Gives a log to code that the container does not build.</summary>
public static class LogFactory
{
    /// <summary>For static classes, which <see cref="CreateFor{T}"/> cannot take.</summary>
    public static ILog Create(Type type, string? tag = null) => LoggerKernel.For(type, tag);

    public static ILog CreateFor<T>(string? tag = null) => LoggerKernel.For(typeof(T), tag);
}
