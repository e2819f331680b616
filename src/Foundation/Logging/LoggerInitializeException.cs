namespace Pexil.Foundation;

public sealed class LoggerInitializeException(string message) : Exception(message);
