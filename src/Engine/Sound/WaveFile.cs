using System.Buffers.Binary;

namespace Pexil.Engine;

/// <summary>Reads WAV files of 16 bits a sample.</summary>
internal static class WaveFile
{
    public static (float[] Samples, int Rate, int Channels) Read(ReadOnlySpan<byte> file, string name)
    {
        if (file.Length < 12 || !file.StartsWith("RIFF"u8) || !file[8..].StartsWith("WAVE"u8)) throw Bad(name);
        int rate = 0, channels = 0;
        for (var rest = file[12..]; rest.Length >= 8;)
        {
            var kind = rest[..4];
            var length = BinaryPrimitives.ReadUInt32LittleEndian(rest[4..]);
            rest = rest[8..];
            // A program that writes while it records may leave the length open: then the part is the rest of the file.
            var part = rest[..(int)Math.Min(length, rest.Length)];
            if (kind.SequenceEqual("fmt "u8))
            {
                if (part.Length < 16 || part[0] != 1 || part[1] != 0 || part[14] != 16) throw Bad(name);
                channels = BinaryPrimitives.ReadInt16LittleEndian(part[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(part[4..]);
            }
            else if (kind.SequenceEqual("data"u8) && channels > 0 && rate > 0)
            {
                var samples = new float[part.Length / 2];
                for (var i = 0; i < samples.Length; i++) samples[i] = BinaryPrimitives.ReadInt16LittleEndian(part[(i * 2)..]) / 32768f;
                return (samples, rate, channels);
            }

            rest = rest[Math.Min(part.Length + (part.Length & 1), rest.Length)..];
        }

        throw Bad(name);
    }

    private static InvalidDataException Bad(string name) => new($"The sound '{name}' is no WAV file of 16 bits");
}
