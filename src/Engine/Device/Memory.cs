using System.Runtime.InteropServices;

namespace Pexil.Engine;

/// <summary>Gives memory back to the system after a scene's start, which leaves much behind that nobody needs again.</summary>
internal static unsafe class Memory
{
    // glibc's malloc_trim; elsewhere freed memory goes back by itself.
    private static readonly delegate* unmanaged<nint, int> Trim =
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim)
            ? (delegate* unmanaged<nint, int>)trim
            : null;

    /// <summary>Takes about ten milliseconds; the rest is done in the background.</summary>
    public static void GiveBack()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        ThreadPool.QueueUserWorkItem(static _ =>
        {
            // Drawings and paths are freed by their finalizers.
            GC.WaitForPendingFinalizers();
            if (Trim is not null) Trim(0);
        });
    }
}
