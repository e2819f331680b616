using System.Runtime.InteropServices;

namespace Pexil.Desktop;

/// <summary>The console for the program's messages. On Windows the program has none of its own, and joins the one that it was started from.</summary>
internal static partial class Terminal
{
    private const int Parent = -1;
    private const uint ErrorSign = 0x10;

    private static bool isThere = true;

    /// <summary>Called before the first message.</summary>
    public static void Join()
    {
        if (OperatingSystem.IsWindows()) isThere = AttachConsole(Parent);
    }

    /// <summary>
    /// Writes what a family must know before or after the game to the console. Without a console, as after a click, Windows shows it in a message
    /// box. Elsewhere a click cannot be told from a script.
    /// </summary>
    public static void Complain(string problem)
    {
        Report.Tell(problem, ReportKind.Error);
        if (!isThere) _ = MessageBox(0, problem, "Pexil", ErrorSign);
    }

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int process);

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint window, string text, string title, uint kind);
}
