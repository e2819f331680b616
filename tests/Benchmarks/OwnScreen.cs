using System.ComponentModel;
using System.Diagnostics;

namespace Pexil.Benchmarks;

/// <summary>A virtual screen for computers without a display. The libraries look for it when a program starts, so this one starts again inside it.</summary>
internal static class OwnScreen
{
    private const string Tried = "PEXIL_BENCHMARK_SCREEN";

    public static bool IsNeeded => OperatingSystem.IsLinux()
        && ((string[])["DISPLAY", "WAYLAND_DISPLAY", Tried]).All(name => string.IsNullOrEmpty(Environment.GetEnvironmentVariable(name)));

    public static void Run(string[] args)
    {
        using var screen = Open();
        var again = new ProcessStartInfo(Environment.ProcessPath!, args) { Environment = { [Tried] = "yes" } };
        if (screen?.StandardOutput.ReadLine() is { } number) again.Environment["DISPLAY"] = ":" + number;
        using (var benchmarks = Process.Start(again)!) benchmarks.WaitForExit();
        screen?.Kill();
    }

    private static Process? Open()
    {
        try
        {
            return Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1280x800x24 -nolisten tcp") { RedirectStandardOutput = true, RedirectStandardError = true });
        }
        catch (Win32Exception)
        {
            return null;
        }
    }
}
