namespace Pexil.Game;

/// <summary>A tune as scene data hold it.</summary>
public sealed class SerializedTune
{
    private Tune? tune;

    public AudioClip Clip = null!;
    public AudioType AudioType = AudioType.Music;
    public bool IsRepeatable;
    public float Speed = 1;

    /// <summary>Made at the first read and kept, whatever changes afterwards.</summary>
    public Tune Tune => tune ??= new(Clip, AudioType, IsRepeatable, Speed);
}

/// <summary>A tune with a settings file of its own.</summary>
public sealed class TuneData : DataAsset
{
    private Tune? tune;

    public AudioClip Clip = null!;
    public AudioType AudioType = AudioType.Music;
    public bool IsRepeatable;
    public float Speed = 1;

    public Tune Tune => tune ??= new(Clip, AudioType, IsRepeatable, Speed);
}

/// <summary>Plays clips without making a tune first. With a token the call ends with the clip, whose length counts whatever its speed.</summary>
public static class AudioServiceExtensions
{
    public static AudioSource PlaySound(this AudioService audio, AudioClip clip, bool repeatable = false, float speed = 1, AudioType audioType = AudioType.Sfx) =>
        audio.Play(new(clip, audioType, repeatable, speed));

    public static AudioSource PlayMusic(this AudioService audio, AudioClip clip, bool repeatable = false, float speed = 1) =>
        audio.PlaySound(clip, repeatable, speed, AudioType.Music);

    public static async Task<AudioSource> PlaySound(
        this AudioService audio, AudioClip clip, CancellationToken token, bool repeatable = false, float speed = 1, AudioType audioType = AudioType.Sfx)
    {
        var source = audio.PlaySound(clip, repeatable, speed, audioType);
        await Wait.Seconds(clip.Length, token);
        return source;
    }

    public static Task<AudioSource> PlayMusic(this AudioService audio, AudioClip clip, CancellationToken token, bool repeatable = false, float speed = 1) =>
        audio.PlaySound(clip, token, repeatable, speed, AudioType.Music);
}
