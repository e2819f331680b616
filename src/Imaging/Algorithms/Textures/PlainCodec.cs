using System.Runtime.InteropServices;

namespace Pexil.Imaging;

/// <summary>The format that is laid out as colours are in memory.</summary>
internal sealed class PlainCodec : PixelCodec
{
    public override int Size => 4;

    public override void Encode(Pixmap<Color32> pixmap, byte[] data, int offset) =>
        Bytes(pixmap).CopyTo(Room(pixmap, data, offset));

    public override void Decode(Pixmap<Color32> pixmap, byte[] data, int offset) =>
        Room(pixmap, data, offset).CopyTo(Bytes(pixmap));

    private static Span<byte> Bytes(Pixmap<Color32> pixmap) => MemoryMarshal.AsBytes(pixmap.Elements(0, pixmap.Count));

    private static Span<byte> Room(Pixmap<Color32> pixmap, byte[] data, int offset) =>
        new Pixmap<byte>(data, data.Length, 1).Elements(offset, pixmap.Count * 4);
}
