namespace Pexil.Engine;

/// <summary>Adds up all voices. The sound device's thread pulls it; without a device the game's step does.</summary>
public static class Mixer
{
    public const int Rate = 48000;

    // Volumes glide over so many samples: five thousandths of a second.
    private const int GlideLength = 256;

    private static readonly Lock Gate = new();
    private static readonly List<Voice> Voices = new(64);
    private static float[] output = [];
    private static int outputLength;
    private static double pendingSamples;

    static Mixer() => Statics.Begin(() =>
    {
        (Begun, CutShort) = (null, null);
        lock (Gate) Voices.Clear();
        outputLength = 0;
        pendingSamples = 0;
    });

    /// <summary>A sound begins; a sound that was heard is stopped before its end. Both are told by the game's thread.</summary>
    public static event Action<PlayingSound>? Begun, CutShort;

    /// <summary>Set by the window: a device's thread calls <see cref="Mix"/>, and the step does not.</summary>
    public static bool HasDevice
    {
        get;
        set
        {
            field = value;
            if (value) Decoder.Start();
        }
    }

    public static IReadOnlyList<PlayingSound> Playing
    {
        get
        {
            lock (Gate)
                return [.. Voices.Where(v => !v.IsFading).Select(Describe)];
        }
    }

    /// <summary>What the last step mixed, left and right side by side.</summary>
    public static ReadOnlySpan<float> Output => output.AsSpan(0, outputLength);

    /// <summary>Plays a clip once without a source, as buttons do.</summary>
    public static void PlayOnce(AudioClip clip, float volume = 1, MixerGroup? group = null) =>
        Start(new(clip, 0, soft: false) { Volume = volume, Group = group });

    /// <summary>Fills the span with the next samples, left and right side by side. Allocates nothing.</summary>
    public static void Mix(Span<float> stereo)
    {
        stereo.Clear();
        lock (Gate)
        {
            for (var start = 0; start < stereo.Length; start += GlideLength * 2)
            {
                var span = stereo.Slice(start, Math.Min(GlideLength * 2, stereo.Length - start));
                for (var i = Voices.Count - 1; i >= 0; i--)
                {
                    var voice = Voices[i];
                    var piece = voice.Pieces().Now;
                    voice.Mix(span);
                    if (voice.IsDone) Voices.RemoveAt(i);
                    else if (HasDevice && voice.Pieces().Now is var now && (now != piece || voice.Clip.Piece(now) is null)) Decoder.Wake();
                }
            }
        }

        foreach (ref var sample in stereo) sample = Limit(sample);
    }

    /// <summary>Without a device, time passes for sounds as the game steps.</summary>
    internal static void Step(double seconds)
    {
        if (HasDevice) return;
        pendingSamples += seconds * Rate;
        var count = (int)Math.Round(pendingSamples);
        pendingSamples -= count;
        outputLength = count * 2;
        if (output.Length < outputLength) output = new float[outputLength];
        // Piece by piece, since what comes next is decoded between two spans.
        for (var start = 0; start < outputLength; start += AudioClip.PieceFrames)
        {
            Decoder.Run();
            Mix(output.AsSpan(start, Math.Min(AudioClip.PieceFrames, outputLength - start)));
        }
    }

    internal static void Start(Voice voice)
    {
        if (voice.Clip.Samples == 0) return;
        lock (Gate) Voices.Add(voice);
        Begun?.Invoke(Describe(voice));
        Decoder.Wake();
    }

    internal static void Resume(Voice voice)
    {
        lock (Gate) Voices.Add(voice);
        Decoder.Wake();
    }

    /// <summary>Stops a voice where it stands. Only a very short fade-out is still heard.</summary>
    internal static void Stop(Voice voice)
    {
        lock (Gate)
        {
            if (!Voices.Remove(voice)) return;
            Voices.Add(voice.Fade());
        }

        if (voice.Position > 0) CutShort?.Invoke(Describe(voice));
    }

    /// <summary>Ends all voices of a clip that cannot be decoded, or was destroyed.</summary>
    internal static void End(AudioClip clip)
    {
        lock (Gate)
        {
            foreach (var voice in Voices)
                if (voice.Clip == clip) voice.End();
            Voices.RemoveAll(static v => v.IsDone);
        }
    }

    internal static void CopyVoices(List<Voice> to)
    {
        to.Clear();
        lock (Gate) to.AddRange(Voices);
    }

    private static PlayingSound Describe(Voice voice) => new(voice.Clip, voice.Group?.Name ?? "", voice.Loudness, (int)voice.Position);

    // A soft limiter: loud moments are compressed instead of clipped.
    private static float Limit(float sample)
    {
        const float knee = 0.8f;
        var size = Math.Abs(sample);
        return size <= knee ? sample : MathF.CopySign(knee + (1 - knee) * MathF.Tanh((size - knee) / (1 - knee)), sample);
    }
}
