using System.Runtime.InteropServices;

namespace Pexil.Engine;

/// <summary>A scene's start leaves much behind that nobody needs again: here it goes back to the system.</summary>
internal static unsafe class Memory
{
    // What the system's C library brings on Linux; elsewhere freed memory goes back by itself.
    private static readonly delegate* unmanaged<nint, int> Trim =
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim)
            ? (delegate* unmanaged<nint, int>)trim
            : null;

    /// <summary>Some ten milliseconds of standstill: for a moment in which nobody sees anything move.</summary>
    public static void Collect() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);

    /// <summary>What native libraries have freed, without waiting for it.</summary>
    public static void GiveBack()
    {
        if (Trim is not null) ThreadPool.QueueUserWorkItem(static _ => Trim(0));
    }
}
