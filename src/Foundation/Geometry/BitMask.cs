namespace Pexil.Foundation;

public static class BitMask
{
    /// <summary>Puts values together as they are read: the last one is bit 0. Each is shifted whole.</summary>
    public static ulong Make(params ulong[] bits)
    {
        ulong mask = 0;
        for (var i = 0; i < bits.Length; i++) mask |= bits[i] << (bits.Length - 1 - i);
        return mask;
    }
}
