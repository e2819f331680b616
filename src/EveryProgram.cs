using System.Globalization;
using System.Runtime.CompilerServices;

/// <summary>Belongs to each program here: the game, the tools and the tests.</summary>
file static class EveryProgram
{
    // What is written without a thought of people, such as a negative number in a file, must not depend on the computer's language.
    [ModuleInitializer]
    public static void Begin() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
}
