namespace Pexil.Foundation;

public static class BitMask
{
    /// <summary>The last value is bit 0, the one before it bit 1, and so on. A value above 1 reaches into the bits above its own.</summary>
    public static ulong Make(params ulong[] bits)
    {
        ulong mask = 0;
        for (var i = 0; i < bits.Length; i++) mask |= bits[i] << (bits.Length - 1 - i);
        return mask;
    }
}
