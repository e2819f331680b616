using NVorbis;

namespace Pexil.Engine;

/// <summary>A sound: Ogg Vorbis, whose samples are decoded piece by piece when it is played, or samples that code has made.</summary>
public sealed class AudioClip : EngineObject
{
    internal const int PieceBits = 15;
    internal const int PieceFrames = 1 << PieceBits;

    private readonly Func<Stream>? open;
    private readonly float[]?[] pieces;
    private VorbisReader? reader;
    private int nextPiece;

    private AudioClip(string address, int channels, int rate, int samples, Func<Stream>? open)
    {
        Name = Path.GetFileName(address);
        Address = address;
        Channels = channels;
        Rate = rate;
        Samples = samples;
        this.open = open;
        pieces = new float[]?[(samples + PieceFrames - 1) >> PieceBits];
    }

    public string Address { get; }
    public int Channels { get; }

    /// <summary>Samples a second.</summary>
    public int Rate { get; }

    /// <summary>Samples of one channel.</summary>
    public int Samples { get; }

    /// <summary>In seconds.</summary>
    public float Length => (float)Samples / Rate;

    /// <summary>A sound from samples that code has made, between −1 and 1. Those of several channels are interleaved.</summary>
    public static AudioClip FromSamples(string name, ReadOnlySpan<float> samples, int rate, int channels = 1)
    {
        var clip = new AudioClip(name, channels, rate, samples.Length / channels, null);
        for (var i = 0; i < clip.pieces.Length; i++)
        {
            var start = (i << PieceBits) * channels;
            clip.pieces[i] = samples[start..Math.Min(start + PieceFrames * channels, clip.Samples * channels)].ToArray();
        }

        return clip;
    }

    /// <summary>A whole Ogg Vorbis file in memory, such as one out of a pack.</summary>
    public static AudioClip FromVorbis(string address, byte[] file) => FromVorbis(address, () => new MemoryStream(file, writable: false));

    /// <summary>A whole WAV file in memory, such as one that was downloaded.</summary>
    public static AudioClip FromWave(string name, ReadOnlySpan<byte> file)
    {
        var (samples, rate, channels) = WaveFile.Read(file, name);
        return FromSamples(name, samples, rate, channels);
    }

    /// <summary>Set by the game, which asks for sounds in words of its own: leads from them to a file's address, or to null.</summary>
    public static Func<string, string?>? OtherWords { get; set; }

    internal static AudioClip? Load(string address)
    {
        // The voices are thousands of files: whoever only wants a click should not wait until they are listed.
        if (Assets.File("sounds", address) is { } sound) return FromVorbis(address, () => File.OpenRead(sound));
        // By either address it is one and the same clip.
        if (OtherWords?.Invoke(address) is { } plain && Assets.Find<AudioClip>(plain) is { } clip) return clip;
        return Assets.File("voices", address) is { } voice ? FromVorbis(address, () => File.OpenRead(voice)) : null;
    }

    private static AudioClip FromVorbis(string address, Func<Stream> open)
    {
        using var stream = open();
        var head = VorbisHead.Read(stream, address);
        return new(address, head.Channels, head.Rate, head.Samples, open);
    }

    // Pieces of decoded samples. The mixer only reads them; the decoder makes them and drops them again.

    internal int PieceCount => pieces.Length;

    /// <summary>Null as long as it has not been decoded.</summary>
    internal float[]? Piece(int index) => Volatile.Read(ref pieces[index]);

    /// <summary>A moment's sample, the channels mixed; 0 where nothing is decoded.</summary>
    internal float Mixed(int sample)
    {
        if (sample < 0 || sample >= Samples || Piece(sample >> PieceBits) is not { } piece) return 0;
        var at = (sample & (PieceFrames - 1)) * Channels;
        var sum = 0f;
        for (var i = 0; i < Channels; i++) sum += piece[at + i];
        return sum / Channels;
    }

    /// <summary>
    /// Decodes one more piece on the way to a wanted one, always from front to back: NVorbis's own way of seeking misses the place. Returns the
    /// piece, or −1 if it was there already.
    /// </summary>
    internal int DecodeToward(int wanted)
    {
        if (reader is null || nextPiece > wanted)
        {
            Close();
            reader = new VorbisReader(open!(), closeOnDispose: true) { ClipSamples = false };
            nextPiece = 0;
        }

        var piece = new float[Math.Min(PieceFrames, Samples - (nextPiece << PieceBits)) * Channels];
        for (var filled = 0; filled < piece.Length;)
        {
            var count = reader.ReadSamples(piece, filled, piece.Length - filled);
            if (count <= 0) break;
            filled += count;
        }

        var decoded = nextPiece++;
        if (nextPiece == pieces.Length) Close();
        if (pieces[decoded] is not null) return -1;
        Volatile.Write(ref pieces[decoded], piece);
        return decoded;
    }

    internal int Drop(int index)
    {
        var piece = pieces[index];
        pieces[index] = null;
        return piece?.Length ?? 0;
    }

    protected internal override void MarkDestroyed()
    {
        base.MarkDestroyed();
        Mixer.End(this);
    }

    internal void Close()
    {
        reader?.Dispose();
        reader = null;
    }
}
