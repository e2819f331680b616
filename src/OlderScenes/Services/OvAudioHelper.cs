namespace Pexil.OlderScenes;

/// <summary>Clicks and single sounds for older scenes.</summary>
public static class OvAudioHelper
{
    private static readonly string DefAudioObjectName = AppConfig.AutoObjectPrefix + "AudioClick";
    private static AudioSource? audioSourceClick;

    static OvAudioHelper() => Statics.Begin(ResetAudioClick);

    public static void Click(float volume = 1, SceneObject? audioObject = null)
    {
        if (!audioSourceClick.IsLive()) audioSourceClick = audioObject.Live()?.Get<AudioSource>() ?? InitAudioClick(DefAudioObjectName);
        if (!audioSourceClick.IsLive()) return;
        audioSourceClick.Volume = volume;
        audioSourceClick.Play();
    }

    public static void ResetAudioClick() => audioSourceClick = null;

    /// <summary>Null without a clip, or without an object or a main camera to carry the sound. The distance is not used: nothing fades with it.</summary>
    public static AudioSource? Play(
        AudioClip? clip, float volume = 1, bool loop = false, float speed = 1, bool autoDestroy = true, SceneObject? audioObject = null,
        float maxDistance = 1000000)
    {
        if (!clip.IsLive()) return null;
        if (!audioObject.IsLive())
        {
            if (Camera.Main is not { } camera) return null;
            audioObject = new($"{AppConfig.AutoObjectPrefix}audio_{clip.Name}", camera.Transform);
        }

        var source = audioObject.GetOrAdd<AudioSource>();
        (source.Clip, source.Volume, source.Loop, source.Pitch) = (clip, volume, loop, speed);
        if (autoDestroy) audioObject.Destroy(clip.Length / MathF.Abs(speed) + 0.2f);
        source.Play();
        return source;
    }

    private static AudioSource? InitAudioClick(string objectName, string clipPath = "")
    {
        if (Search.Named(objectName) is { } existing) return existing.Get<AudioSource>();
        var o = new SceneObject(objectName);
        o.SurviveScenes();
        var source = o.Add<AudioSource>();
        source.Clip = Assets.Find<AudioClip>(clipPath == "" ? AppSettings.instance.ui.uriClick : clipPath);
        return source;
    }
}
