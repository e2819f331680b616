using System.Globalization;
using System.Runtime.CompilerServices;

/// <summary>A part of each test program and tool: as in the game, what they write does not depend on the computer's language.</summary>
file static class InvariantCulture
{
    [ModuleInitializer]
    public static void Begin() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
}
