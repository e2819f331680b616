namespace Pexil.Presentation;

/// <summary>Keeps the groups, and brings their fades and volumes up to date once a frame.</summary>
public sealed class AudioController : LazySceneSingleton<AudioController>
{
    private static readonly Dictionary<string, Group> Groups = [];
    private static AudioListener? listener;
    private static bool listenerExisted;

    static AudioController() => Statics.Begin(() =>
    {
        Groups.Clear();
        (listener, listenerExisted) = (null, false);
    });

    /// <summary>Made when first asked for, and kept for the whole run.</summary>
    public static Group GetGroup(string name)
    {
        if (!Groups.TryGetValue(name, out var group)) Groups[name] = group = new(name);
        return group;
    }

    public static IEnumerable<Group> IterGroups() => Groups.Values;

    public static int SoundsCount => Groups.Values.Sum(static g => g.SoundsCount);

    /// <summary>Who hears, looked up anew when the last one has gone.</summary>
    public static AudioListener? Listener
    {
        get
        {
            UpdateListener();
            return listener;
        }
    }

    public static Sound? Play(string groupName, AudioClip? clip, float speed = 1, bool loop = false, bool dontDestroy = false) =>
        GetGroup(groupName).Play(clip, speed, loop, dontDestroy);

    public static Sound? Play(string groupName, SceneObject? gameObj, AudioClip? clip, float speed = 1, bool loop = false, bool dontDestroy = false) =>
        GetGroup(groupName).Play(gameObj, clip, speed, loop, dontDestroy);

    public static Sound? Play(
        string groupName, AudioClip? clip, SceneObject? gameObj, float spatial, float speed = 1, bool loop = false, bool dontDestroy = false) =>
        GetGroup(groupName).Play(clip, gameObj, spatial, speed, loop, dontDestroy);

    public static IEnumerable<Sound> Find(AudioClip clip) => Groups.Values.SelectMany(g => g.Find(clip));
    public static IEnumerable<Sound> Find(string clipName) => Groups.Values.SelectMany(g => g.Find(clipName));

    /// <summary>Ends all but those that are marked to stay.</summary>
    public static void StopAll()
    {
        foreach (var group in Groups.Values) group.StopAll();
    }

    public static void FadeAll(float duration, float volume)
    {
        foreach (var group in Groups.Values) group.FadeAll(duration, volume);
    }

    // The listener is looked for as soon as the old scene is unloaded: later the new scene's first sounds would be faded out, too.
    protected override void Wake() => Scenes.SceneUnloaded += LoseListener;

    protected override void Destroyed() => Scenes.SceneUnloaded -= LoseListener;

    protected override void Late()
    {
        if (Instance != this) return;
        UpdateListener();
        foreach (var group in Groups.Values) group.Refresh();
    }

    private static void LoseListener(Scene scene) => UpdateListener();

    private static void UpdateListener()
    {
        if (listener.IsLive() && listener.IsActiveAndEnabled) return;
        if (!listener.IsLive() && listenerExisted) FadeUnload();
        listener = AudioListener.Current;
        listenerExisted = listener is not null;
    }

    // When the listener has gone with its scene, the scene's sounds fade out.
    private static void FadeUnload()
    {
        foreach (var group in Groups.Values)
            foreach (var sound in group.Sounds)
                if (!sound.DontDestroy && sound.UnloadFade >= 0) sound.Fade(sound.UnloadFade, -1);
    }
}
