namespace Pexil.Game;

/// <summary>
/// A round has one voice. What the child touches speaks at once, and to its end unless the child touches the next.
/// All others wait until it is quiet, and speak one after another.
/// </summary>
internal static class RoundVoice
{
    private static AudioSource? lastSource;
    private static AudioClip? lastClip;
    private static bool isAnswer;
    private static SceneObject? speaker;

    static RoundVoice() => Statics.Begin(() => (lastSource, lastClip, isAnswer, speaker) = (null, null, false, null));

    /// <summary>What was touched still speaks.</summary>
    public static bool IsAnswering => isAnswer && IsSpeaking;

    // A source may have gone on to play something else.
    private static bool IsSpeaking => lastSource.Live() is { IsPlaying: true } source && source.Clip == lastClip;

    /// <summary>Speaks for a thing that the child has touched. Touched again while it speaks, it does not begin anew.</summary>
    public static void Answer(AudioClip clip)
    {
        if (IsAnswering && lastClip == clip) return;
        Speak(GameplayServiceLocator.ServiceFor<AudioService>()?.PlaySound(clip), isAnswer: true);
    }

    public static void Speak(AudioSource? source, bool isAnswer)
    {
        if (IsSpeaking && lastSource != source) lastSource!.Stop();
        (lastSource, lastClip, RoundVoice.isAnswer) = (source, source?.Clip, isAnswer);
    }

    public static bool TryTake(SceneObject by)
    {
        if (IsSpeaking || speaker.IsLive() && speaker != by) return false;
        speaker = by;
        return true;
    }

    public static void Leave(SceneObject by)
    {
        if (speaker == by) speaker = null;
    }
}
