namespace Pexil.Sounds;

/// <summary>Samples of a sound being made, left and right.</summary>
internal sealed class Sound(double seconds, bool isStereo)
{
    public const int Rate = 44100;

    public float[] Left { get; private set; } = new float[(int)(seconds * Rate)];
    public float[] Right { get; private set; } = new float[(int)(seconds * Rate)];
    public bool IsStereo => isStereo;
    public double Seconds => (double)Left.Length / Rate;
    public float Peak => Left.Concat(Right).Max(MathF.Abs);

    public double Loudness => 10 * Math.Log10(Left.Average(v => (double)v * v) + 1e-12);

    /// <summary>Mixes a mono voice in; what runs beyond the end of a loop begins it again.</summary>
    public void Add(float[] voice, double at, float volume, float pan, bool isLoop)
    {
        var start = (int)(at * Rate);
        float left = volume * MathF.Min(1, 1 - pan), right = volume * MathF.Min(1, 1 + pan);
        for (var i = 0; i < voice.Length; i++)
        {
            var to = start + i;
            if (to >= Left.Length)
            {
                if (!isLoop) break;
                to %= Left.Length;
            }

            Left[to] += voice[i] * left;
            Right[to] += voice[i] * right;
        }
    }

    /// <summary>A small room. A loop is run through twice, so that its end rings into its beginning.</summary>
    public void Reverberate(float share, bool isLoop)
    {
        if (share <= 0) return;
        Left = Room(Left, share, isLoop, 0);
        Right = Room(Right, share, isLoop, 23);
    }

    /// <summary>As loud as both allow: a highest peak, and a loudness in decibels.</summary>
    public void Level(float peak, float loudness)
    {
        var factor = Math.Min(peak / Math.Max(Peak, 1e-6f), MathF.Pow(10, (loudness - (float)Loudness) / 20));
        for (var i = 0; i < Left.Length; i++)
        {
            Left[i] *= factor;
            Right[i] *= factor;
        }
    }

    /// <summary>Takes the clicks off both ends and the silence off the end.</summary>
    public void Trim()
    {
        var end = Left.Length;
        while (end > 1 && MathF.Abs(Left[end - 1]) < 0.002f && MathF.Abs(Right[end - 1]) < 0.002f) end--;
        Left = Left[..end];
        Right = Right[..end];
        var fade = Math.Min(end, Rate / 100);
        for (var i = 0; i < fade; i++)
        {
            var volume = (float)i / fade;
            Left[end - 1 - i] *= volume;
            Right[end - 1 - i] *= volume;
        }
    }

    public void WriteWave(string file)
    {
        var channels = isStereo ? 2 : 1;
        using var writer = new BinaryWriter(File.Create(file));
        var bytes = Left.Length * channels * 2;
        writer.Write("RIFF"u8);
        writer.Write(36 + bytes);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)channels);
        writer.Write(Rate);
        writer.Write(Rate * channels * 2);
        writer.Write((short)(channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(bytes);
        for (var i = 0; i < Left.Length; i++)
        {
            writer.Write(Sample(isStereo ? Left[i] : (Left[i] + Right[i]) / 2));
            if (isStereo) writer.Write(Sample(Right[i]));
        }

        static short Sample(float v) => (short)Math.Round(Math.Clamp(v, -1, 1) * 32767);
    }

    private static float[] Room(float[] dry, float share, bool isLoop, int spread)
    {
        var rounds = isLoop ? 2 : 1;
        var wet = new float[dry.Length * rounds];
        foreach (var delay in (int[])[1116, 1277, 1422, 1617])
        {
            var line = new float[delay + spread];
            var dull = 0f;
            for (var i = 0; i < wet.Length; i++)
            {
                var at = i % line.Length;
                var delayed = line[at];
                dull = delayed * 0.65f + dull * 0.35f;
                line[at] = dry[i % dry.Length] + dull * 0.78f;
                wet[i] += delayed * 0.25f;
            }
        }

        foreach (var delay in (int[])[556, 225])
        {
            var line = new float[delay + spread];
            for (var i = 0; i < wet.Length; i++)
            {
                var at = i % line.Length;
                var delayed = line[at];
                line[at] = wet[i] + delayed * 0.5f;
                wet[i] = delayed - wet[i] * 0.5f;
            }
        }

        var lastRound = wet.Length - dry.Length;
        return [.. dry.Select((v, i) => v + wet[lastRound + i] * share)];
    }
}
