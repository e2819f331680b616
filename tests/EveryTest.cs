using System.Globalization;
using System.Runtime.CompilerServices;

// The game keeps process-wide state, as its own design asks for, so tests take turns.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

internal static class EveryTest
{
    // As the program does, whatever the computer's language.
    [ModuleInitializer]
    public static void Begin() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
}
