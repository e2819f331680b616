namespace Pexil.OlderScenes;

/// <summary>Plays a clip on an object of its own under the main camera, which goes when the clip is over.</summary>
public static class KX_ScenarioPWS
{
    private const float AfterEnd = 0.5f;

    /// <summary>The path is not used: all sounds lie in one folder.</summary>
    public static AudioSource? PlaySound(
        string name, string audioName, string audioPath, float volume, float speed, bool speedIsTime, bool loop, float? timeStart, bool synchronAudio) =>
        volume <= 0 ? null : PlaySound(name, Assets.Find<AudioClip>("Sounds/" + audioName), volume, speed, speedIsTime, loop, timeStart, synchronAudio);

    public static AudioSource? PlaySound(
        string name, AudioClip? clip, float volume, float speed, bool speedIsTime, bool loop, float? timeStart, bool synchronAudio)
    {
        if (volume <= 0 || clip is null || Camera.Main is not { } camera) return null;
        var player = new SceneObject($"Audio:{name}{clip.Name}");
        player.Transform.ResetToParent(camera.Transform, default);
        var source = player.Add<AudioSource>();
        (source.Clip, source.Volume, source.Loop) = (clip, volume, loop);
        if (timeStart is { } start) source.Time = start;
        if (synchronAudio) source.Pitch = speedIsTime ? clip.Length / speed : speed;
        if (!loop) player.Destroy(MathF.Abs(speedIsTime ? speed : clip.Length / speed) + AfterEnd);
        source.Play();
        return source;
    }

    /// <summary>Only hands out the object's animation; nothing plays yet.</summary>
    public static AnimBasic? PlayWithSound(
        SceneObject target, string name, string animName, string audioName, float animSpeed, bool speedIsTime, WrapMode wrapMode, float soundVolume,
        bool unhide, float? timeStart, bool synchronAudio) => AnimBasic.Create(target, animName);
}
