using System.Globalization;

namespace Pexil.Foundation;

/// <summary>Writes straight to the engine's console, with the time and a source's name.</summary>
public static class ColorLogger
{
    public enum MessageType { Info = 0, Warning = 1, Error = 2 }

    /// <summary>The colour makes no difference: the engine's console has none.</summary>
    public static void LogMsg(MessageType type, Color colour, string source, params object?[] parts) => LogGenericMsg(type, source, parts);

    public static void LogInfoMsg(string source, params object?[] parts) => LogGenericMsg(MessageType.Info, source, parts);

    public static void LogErrorMsg(string source, params object?[] parts) => LogGenericMsg(MessageType.Error, source, parts);

    public static void LogGenericMsg(MessageType type, string source, params object?[] parts)
    {
        var text = $"{Clock.Now.ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture)} {source}: {string.Concat(parts)}";
        switch (type)
        {
            case MessageType.Info: Report.Plain(text); break;
            case MessageType.Warning: Report.Warning(text); break;
            default: Report.Error(text); break;
        }
    }
}
