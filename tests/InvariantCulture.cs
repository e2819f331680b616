using System.Globalization;
using System.Runtime.CompilerServices;

/// <summary>Part of each test program and tool, which write numbers and dates as the game does, whatever the computer's language.</summary>
file static class InvariantCulture
{
    [ModuleInitializer]
    public static void Begin() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
}
