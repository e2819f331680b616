namespace Pexil.Desktop;

/// <summary>
/// On X11 a key that is held when the window gets the focus would seem to be pressed anew as soon as it repeats: F11 would switch to full screen and
/// back on and on, where the window manager takes the focus for a moment, and Escape, meant for another window, would end a round.
/// It is needed with SDL 3.5.0, and can go when the tests of what is held while another window takes the focus pass without it.
/// </summary>
internal static unsafe class X11Keys
{
    private const int KeyPress = 2, KeyRelease = 3, KeymapNotify = 11;

    // The offsets of an event's fields on a 64-bit system, in 32-bit numbers.
    private const int Type = 0, Key = 21, AllKeys = 10;

    // A bit for each key. The X server tells them whenever the window gets the focus or the mouse.
    private static readonly byte[] heldKeys = new byte[32];

    public static bool IsHelpful(int* parts)
    {
        if (parts[Type] == KeymapNotify) new ReadOnlySpan<byte>(parts + AllKeys, heldKeys.Length).CopyTo(heldKeys);
        if (parts[Type] is not (KeyPress or KeyRelease)) return true;
        var (index, bit) = (parts[Key] / 8, 1 << parts[Key] % 8);
        if (parts[Type] == KeyPress) return (heldKeys[index] & bit) == 0;
        heldKeys[index] &= (byte)~bit;
        return true;
    }
}
