namespace Pexil.Imaging;

/// <summary>A format of 16 bits, the lower ones first, by the place and number of each channel's bits. Levels are cut off, not rounded.</summary>
internal sealed class WordCodec : PixelCodec
{
    private readonly Channel r, g, b, a;

    public WordCodec((int Shift, int Bits) r, (int Shift, int Bits) g, (int Shift, int Bits) b, (int Shift, int Bits) a) =>
        (this.r, this.g, this.b, this.a) = (new(r.Shift, r.Bits), new(g.Shift, g.Bits), new(b.Shift, b.Bits), new(a.Shift, a.Bits));

    public override int Size => 2;

    public override void Encode(Pixmap<Color32> pixmap, byte[] data, int offset)
    {
        var (pixels, count) = (pixmap.Pixels, pixmap.Count);
        for (var i = 0; i < count; i++)
        {
            var c = pixels[i];
            var word = r.ToBits[c.R] | g.ToBits[c.G] | b.ToBits[c.B] | a.ToBits[c.A];
            data[offset + i * 2] = (byte)word;
            data[offset + i * 2 + 1] = (byte)(word >> 8);
        }
    }

    public override void Decode(Pixmap<Color32> pixmap, byte[] data, int offset)
    {
        var (pixels, count) = (pixmap.Pixels, pixmap.Count);
        for (var i = 0; i < count; i++)
        {
            var word = data[offset + i * 2] | data[offset + i * 2 + 1] << 8;
            pixels[i] = new(r.Value(word), g.Value(word), b.Value(word), a.Value(word));
        }
    }

    private sealed class Channel
    {
        public readonly ushort[] ToBits = new ushort[256];
        private readonly byte[] values;
        private readonly int shift;

        public Channel(int shift, int bits)
        {
            this.shift = shift;
            values = new byte[1 << bits];
            var highest = values.Length - 1;
            for (var i = 0; i < 256; i++) ToBits[i] = (ushort)(i * highest / 255 << shift);
            // A channel without bits is full.
            for (var i = 0; i <= highest; i++) values[i] = (byte)(highest == 0 ? 255 : i * 255 / highest);
        }

        public byte Value(int word) => values[word >> shift & values.Length - 1];
    }
}
