using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Pexil.Imaging;

/// <summary>A format of whole bytes, by the channels that they hold: 0 is red, 3 alpha. A colour without alpha is opaque.</summary>
internal sealed class ByteCodec(params byte[] order) : PixelCodec
{
    private const int PixelsAtOnce = 4;

    private readonly uint opaque = order.Contains((byte)3) ? 0 : 0xff000000;

    public override int Size => order.Length;

    public override void Encode(Pixmap<Color32> pixmap, byte[] data, int offset)
    {
        var (pixels, count) = (pixmap.Pixels, pixmap.Count);
        ref var from = ref Lanes.First<Color32, byte>(pixels);
        ref var to = ref MemoryMarshal.GetArrayDataReference(data);
        var shuffle = Vector128.Create(byte.MaxValue);
        for (var i = 0; i < PixelsAtOnce * Size; i++) shuffle = shuffle.WithElement(i, (byte)(i / Size * 4 + order[i % Size]));

        var done = 0;
        for (var end = EndOfVectors(pixmap, data, offset); done < end; done += PixelsAtOnce)
            Vector128.Shuffle(Vector128.LoadUnsafe(ref from, (nuint)done * 4), shuffle).StoreUnsafe(ref to, (nuint)(offset + done * Size));
        for (; done < count; done++)
        {
            var color = ColorHelper.ToRgba(pixels[done]);
            for (var i = 0; i < Size; i++) data[offset + done * Size + i] = (byte)(color >> order[i] * 8);
        }
    }

    public override void Decode(Pixmap<Color32> pixmap, byte[] data, int offset)
    {
        var (pixels, count) = (pixmap.Pixels, pixmap.Count);
        ref var from = ref MemoryMarshal.GetArrayDataReference(data);
        ref var to = ref Lanes.First<Color32, byte>(pixels);
        var shuffle = Vector128.Create(byte.MaxValue);
        for (var i = 0; i < PixelsAtOnce * Size; i++) shuffle = shuffle.WithElement(i / Size * 4 + order[i % Size], (byte)i);

        var done = 0;
        for (var end = EndOfVectors(pixmap, data, offset); done < end; done += PixelsAtOnce)
        {
            var colors = Vector128.Shuffle(Vector128.LoadUnsafe(ref from, (nuint)(offset + done * Size)), shuffle);
            (colors | Vector128.Create(opaque).AsByte()).StoreUnsafe(ref to, (nuint)done * 4);
        }

        for (; done < count; done++)
        {
            var color = opaque;
            for (var i = 0; i < Size; i++) color |= (uint)data[offset + done * Size + i] << order[i] * 8;
            pixels[done] = ColorHelper.FromRgba(color);
        }
    }

    /// <summary>
    /// The pixel up to which sixteen bytes at once can be read and written: what is written beyond four pixels belongs to later ones, which overwrite
    /// it. The rest goes pixel by pixel, and fails there if an array is too short.
    /// </summary>
    private int EndOfVectors(Pixmap<Color32> pixmap, byte[] data, int offset)
    {
        if (offset < 0) return 0;
        var room = Math.Min(Math.Min(pixmap.Count, pixmap.Pixels.Length), (data.Length - offset) / Size);
        return (room - 16 / Size) / PixelsAtOnce * PixelsAtOnce;
    }
}
