using System.ComponentModel;
using System.Diagnostics;

namespace Pexil.Tools;

/// <summary>Other programs that a tool needs.</summary>
internal static class Programs
{
    private static readonly Lock Ending = new();

    /// <summary>Starts one. If it is not installed, the tool says so and ends.</summary>
    public static Process Start(ProcessStartInfo program)
    {
        try
        {
            return Process.Start(program)!;
        }
        catch (Win32Exception)
        {
            // Several threads may miss it at once, and one of them says so.
            Ending.Enter();
            Console.Error.WriteLine($"There is no program {program.FileName} here. On Debian: apt install espeak-ng vorbis-tools");
            Environment.Exit(1);
            throw;
        }
    }
}
