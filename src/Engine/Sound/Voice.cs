namespace Pexil.Engine;

/// <summary>One run of a clip in the mixer. The game's thread writes the settings, the mixing thread moves the position.</summary>
internal sealed class Voice(AudioClip clip, double position, bool soft)
{
    // A voice that begins within its clip rises from silence, so that nothing cracks.
    private float gain = soft ? 0 : -1;

    public AudioClip Clip => clip;
    public double Position { get; private set; } = position;
    public float Volume { get; set; } = 1;
    public float Pitch { get; set; } = 1;
    public bool Loops { get; set; }
    public MixerGroup? Group { get; set; }

    /// <summary>Has played to its end.</summary>
    public bool IsDone { get; private set; }

    /// <summary>The very short fade-out of a voice that was stopped.</summary>
    public bool IsFading { get; private init; }

    public float Loudness => IsFading ? 0 : Unit(Volume) * Unit(Group?.Volume ?? 1) * Unit(AudioListener.Volume);

    /// <summary>Less than 0.06 seconds are left to play. A device plays so much behind the game's clock.</summary>
    public bool IsEnding => !Loops && (Pitch < 0 ? Position : clip.Samples - Position) < 0.06 * clip.Rate * Math.Abs(Pitch);

    public Voice Fade() => new(clip, Position, soft: true) { gain = Math.Max(gain, 0), Pitch = Pitch, Loops = Loops, IsFading = true };

    public void End()
    {
        IsDone = true;
        Position = 0;
    }

    /// <summary>The piece that is played now, and the one after it.</summary>
    public (int Now, int Next) Pieces()
    {
        var now = Math.Clamp((int)Position, 0, clip.Samples - 1) >> AudioClip.PieceBits;
        var next = now + (Pitch < 0 ? -1 : 1);
        if ((uint)next >= clip.PieceCount) next = Loops ? (next + clip.PieceCount) % clip.PieceCount : now;
        return (now, next);
    }

    /// <summary>Adds the next samples; the volume glides to its new value over the whole span.</summary>
    public void Mix(Span<float> stereo)
    {
        var target = Loudness;
        if (gain < 0) gain = target;
        var gainStep = (target - gain) / (stereo.Length / 2);
        var step = (double)Pitch * clip.Rate / Mixer.Rate;
        var newPosition = Position;
        for (var i = 0; i < stereo.Length && !IsDone; i += 2)
        {
            var sample = (int)Math.Floor(newPosition);
            // Not decoded yet: the voice waits rather than skips.
            if (clip.Piece(sample >> AudioClip.PieceBits) is null) break;
            gain += gainStep;
            var fraction = (float)(newPosition - sample);
            var left = Read(sample, 0, fraction);
            stereo[i] += gain * left;
            stereo[i + 1] += gain * (clip.Channels > 1 ? Read(sample, 1, fraction) : left);
            newPosition = Advance(newPosition + step);
        }

        Position = newPosition;
        gain = target;
        if (IsFading) IsDone = true;
    }

    private double Advance(double at)
    {
        if (at >= 0 && at < clip.Samples) return at;
        if (Loops) return (at % clip.Samples + clip.Samples) % clip.Samples;
        End();
        return 0;
    }

    // Cubic interpolation between four neighbours: speech at half the device's rate keeps its clear sound.
    private float Read(int sample, int channel, float t)
    {
        var b = At(sample, channel);
        if (t == 0) return b;
        var a = At(sample - 1, channel);
        var c = At(sample + 1, channel);
        var d = At(sample + 2, channel);
        return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }

    private float At(int sample, int channel)
    {
        if ((uint)sample >= clip.Samples)
        {
            if (!Loops) return 0;
            sample = (sample + clip.Samples) % clip.Samples;
        }

        var piece = clip.Piece(sample >> AudioClip.PieceBits);
        return piece is null ? 0 : piece[(sample & (AudioClip.PieceFrames - 1)) * clip.Channels + channel];
    }

    private static float Unit(float volume) => volume >= 0 ? Math.Min(volume, 1) : 0;
}
