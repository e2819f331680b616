using System.Text;

namespace Pexil.ParentMenus;

public static class LogConstants
{
    public const string MainLog = "ParentalGateLog";
}

/// <summary>Once registered, it keeps the gate's messages out of the log.</summary>
public sealed class ParentalGateLogFilter : ILoggerFilter
{
    public bool Accepts(LogLevel level, Type sourceType, string? tag, Exception? exception) => tag != LogConstants.MainLog;
}

/// <summary>Puts together the texts that the gate logs.</summary>
public static class ParentalGateLogExtensions
{
    public static StringBuilder AddHeading(this StringBuilder text, string heading, bool prependLine = false)
    {
        if (prependLine) text.AppendLine();
        return text.AppendLine($"--- {heading} ---");
    }

    public static StringBuilder AddLineToString(this StringBuilder text, string header, object? value) => text.AppendLine($"{header}: {value}");
}
