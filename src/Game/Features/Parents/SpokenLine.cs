namespace Pexil.Game;

/// <summary>Says a line in the child's language when its object appears, and stops with it. A main character that is speaking falls silent.</summary>
public sealed class SpokenLine : Component
{
    private Sound? voice;

    [Inject] private readonly MainCharacterAudioPathData paths = null!;

    /// <summary>The name of its file in assets/voices/LANGUAGE/lines.</summary>
    public string Line = "";

    protected override void FirstFrame()
    {
        foreach (var character in Search.All<MainCharacter>())
            if (character.Voice is { IsPlaying: true } speech) speech.Volume = 0;
        voice = Audio.PlaySound(Assets.Find<AudioClip>(paths.GetLocalizedSoundPath(Line)), groupName: Audio.GroupNameVoice);
    }

    protected override void Destroyed() => voice?.Destroy();
}
