namespace Pexil.Game;

/// <summary>A round has one voice: whoever speaks next cuts the last one short, so that a quick child hears each letter alone.</summary>
internal static class RoundVoice
{
    private static AudioSource? last;
    private static AudioClip? said;

    static RoundVoice() => Statics.OnReset(() => (last, said) = (null, null));

    public static void Speaks(AudioSource? source)
    {
        // A source may have gone on to play something else.
        if (last.Live() is { } before && before != source && before.Clip == said) before.Stop();
        (last, said) = (source, source?.Clip);
    }
}
