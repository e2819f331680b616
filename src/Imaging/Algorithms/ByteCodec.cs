using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Pexil.Imaging;

/// <summary>A format of whole bytes, by the channels that they hold: 0 is red, 3 alpha. A colour without alpha is opaque.</summary>
internal sealed class ByteCodec(params byte[] order) : PixelCodec
{
    private const int Together = 4;

    private readonly uint opaque = order.Contains((byte)3) ? 0 : 0xff000000;

    public override int Size => order.Length;

    public override void Encode(Pixmap<Color32> pixmap, byte[] data, int offset)
    {
        var (pixels, count) = (pixmap.Pixels, pixmap.Count);
        var bytes = MemoryMarshal.AsBytes(pixels.AsSpan());
        var picked = Vector128.Create(byte.MaxValue);
        for (var i = 0; i < Together * Size; i++) picked = picked.WithElement(i, (byte)(i / Size * 4 + order[i % Size]));

        var done = 0;
        for (; HasRoom(done, pixmap, data, offset); done += Together)
            Vector128.Shuffle(Vector128.Create<byte>(bytes.Slice(done * 4, 16)), picked).CopyTo(data.AsSpan(offset + done * Size));
        for (; done < count; done++)
        {
            var color = ColorHelper.ToRgba(pixels[done]);
            for (var i = 0; i < Size; i++) data[offset + done * Size + i] = (byte)(color >> order[i] * 8);
        }
    }

    public override void Decode(Pixmap<Color32> pixmap, byte[] data, int offset)
    {
        var (pixels, count) = (pixmap.Pixels, pixmap.Count);
        var bytes = MemoryMarshal.AsBytes(pixels.AsSpan());
        var picked = Vector128.Create(byte.MaxValue);
        for (var i = 0; i < Together * Size; i++) picked = picked.WithElement(i / Size * 4 + order[i % Size], (byte)i);

        var done = 0;
        for (; HasRoom(done, pixmap, data, offset); done += Together)
        {
            var colors = Vector128.Shuffle(Vector128.Create<byte>(data.AsSpan(offset + done * Size, 16)), picked);
            (colors | Vector128.Create(opaque).AsByte()).CopyTo(bytes.Slice(done * 4, 16));
        }

        for (; done < count; done++)
        {
            var color = opaque;
            for (var i = 0; i < Size; i++) color |= (uint)data[offset + done * Size + i] << order[i] * 8;
            pixels[done] = ColorHelper.FromRgba(color);
        }
    }

    /// <summary>Whether sixteen bytes on both sides belong to pixels still to come. What doesn't fit fails pixel by pixel.</summary>
    private bool HasRoom(int done, Pixmap<Color32> pixmap, byte[] data, int offset)
    {
        var count = Math.Min(pixmap.Count, pixmap.Pixels.Length);
        return offset >= 0 && done + Together <= count && (count - done) * Size >= 16 && offset + done * Size + 16 <= data.Length;
    }
}
