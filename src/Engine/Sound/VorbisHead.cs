using System.Buffers.Binary;

namespace Pexil.Engine;

/// <summary>What a scene needs of a sound before it plays: read from the first and the last page, without a decoder.</summary>
internal readonly record struct VorbisHead(int Channels, int Rate, int Samples)
{
    private const int LongestPage = 65307;

    public static VorbisHead Read(Stream stream, string name)
    {
        Span<byte> first = stackalloc byte[64];
        if (stream.ReadAtLeast(first, first.Length, throwOnEndOfStream: false) < first.Length || !first.StartsWith("OggS"u8)) throw Bad(name);
        var packet = first[(27 + first[26])..];
        if (!packet.StartsWith("\u0001vorbis"u8)) throw Bad(name);
        var channels = packet[11];
        var rate = BinaryPrimitives.ReadInt32LittleEndian(packet[12..]);

        var tail = new byte[Math.Min(LongestPage, stream.Length)];
        stream.Seek(-tail.Length, SeekOrigin.End);
        stream.ReadExactly(tail);
        var page = tail.AsSpan().LastIndexOf("OggS"u8);
        if (page < 0 || page + 14 > tail.Length || channels == 0 || rate <= 0) throw Bad(name);
        // The last page says how many samples there are up to its end.
        var samples = BinaryPrimitives.ReadInt64LittleEndian(tail.AsSpan(page + 6));
        if (samples is <= 0 or > int.MaxValue / 2) throw Bad(name);
        return new(channels, rate, (int)samples);
    }

    private static InvalidDataException Bad(string name) => new($"The sound '{name}' is not a whole Ogg Vorbis file");
}
