using System.Runtime.InteropServices;

namespace Pexil.Engine;

/// <summary>
/// Memory for an image that is made anew again and again. What the last one leaves is taken for the next: the system clears new memory page by
/// page, which can take longer than to fill it.
/// </summary>
internal sealed unsafe class PixelMemory
{
    private static PixelMemory? spare;

    private readonly int capacity;

    // An image that grows finds room for a while.
    private PixelMemory(int pixels) => Start = (uint*)NativeMemory.Alloc((nuint)(capacity = pixels + pixels / 8), sizeof(uint));

    public uint* Start { get; }

    /// <summary>Gives memory for so many pixels, all of them transparent.</summary>
    public static PixelMemory Take(int pixels)
    {
        var memory = Interlocked.Exchange(ref spare, null);
        if (memory is null || memory.capacity < pixels || memory.capacity / 2 > pixels)
        {
            memory?.Free();
            memory = new(pixels);
        }

        new Span<uint>(memory.Start, pixels).Clear();
        return memory;
    }

    /// <summary>Skia calls this, on any thread, when nothing shows the image any more.</summary>
    public void GiveBack(nint start, object context) => Interlocked.Exchange(ref spare, this)?.Free();

    private void Free() => NativeMemory.Free(Start);
}
