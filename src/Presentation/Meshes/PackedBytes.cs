using System.Buffers.Binary;

namespace Pexil.Presentation;

/// <summary>Reads a packed file from its beginning to its end: numbers with their low byte first, and blocks of narrow values.</summary>
internal ref struct PackedBytes(ReadOnlySpan<byte> bytes, int position = 0)
{
    private readonly ReadOnlySpan<byte> bytes = bytes;

    public int Position { get; private set; } = position;

    public byte Byte() => Take(1)[0];

    public int Int16() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));

    public float Float() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

    public Vector2 Place() => new(Int16(), Int16());

    public int Count()
    {
        var count = Int16();
        return count >= 0 ? count : throw new ArgumentOutOfRangeException(nameof(bytes), $"the packed mesh has a count of {count} before byte {Position}");
    }

    /// <summary>Reads a number of values of the same width in bits, which begin and end with whole bytes.</summary>
    public PackedBits Bits(int count, int width)
    {
        if (width > PackedBits.Widest) throw new ArgumentOutOfRangeException(nameof(bytes), $"the packed mesh has values of {width} bits at byte {Position}");
        return new(Take((count * width + 7) / 8), width);
    }

    private ReadOnlySpan<byte> Take(int length)
    {
        if (length > bytes.Length - Position)
            throw new ArgumentOutOfRangeException(nameof(bytes), $"the packed mesh ends at byte {bytes.Length}, where {length} more are expected from byte {Position} on");
        Position += length;
        return bytes.Slice(Position - length, length);
    }
}

/// <summary>Values without gaps between them, the lowest bit first.</summary>
internal readonly ref struct PackedBits(ReadOnlySpan<byte> block, int width)
{
    public const int Widest = 24;

    private readonly ReadOnlySpan<byte> block = block;
    private readonly uint mask = (1u << width) - 1;

    public int this[int i]
    {
        get
        {
            var bit = i * width;
            var from = block[(bit >> 3)..];
            var word = from.Length >= 4 ? BinaryPrimitives.ReadUInt32LittleEndian(from) : End(from);
            return (int)(word >> (bit & 7) & mask);
        }
    }

    private static uint End(ReadOnlySpan<byte> last)
    {
        var word = 0u;
        for (var i = last.Length - 1; i >= 0; i--) word = word << 8 | last[i];
        return word;
    }
}
