namespace Pexil.ParentMenus;

/// <summary>Switches a sound on and off that goes on from scene to scene. After a long silence it begins anew.</summary>
public sealed class AudioModeButton : ButtonWidget
{
    private static AudioSource? shared;
    private static bool isFirstRun;
    private static DateTime pauseStart;

    private Renderer? picture;
    private int mode = 1;

    public string uriAudioObject = "";
    public float delayStartAudio = 0.5f, pauseTimeWait = 15;
    public Texture? off, on;

    static AudioModeButton() => Statics.Begin(() => (shared, isFirstRun, pauseStart) = (null, true, Clock.UtcNow));

    private bool IsUsable => shared.IsLive() && picture is not null && shared.Clip is { Name.Length: > 0 };

    protected override bool DoBreakTouch() => AppState.instance!.IsShowUIView || AppState.instance.lockWidgets;

    protected override void DoStart()
    {
        picture = Owner.Get<Renderer>();
        if (!shared.IsLive()) shared = Load();
        if (!IsUsable) return;
        mode = Prefs.Get(shared!.Clip!.Name, 1);
        ShowMode();
        if (!isFirstRun) return;
        (isFirstRun, pauseStart) = (false, Clock.UtcNow);
        if (mode == 1) StartLater(shared, delayStartAudio).Forget();
    }

    protected override void DoTouch()
    {
        mode = (mode + 1) % 2;
        if (!IsUsable) return;
        ShowMode();
        Prefs.Set(shared!.Clip!.Name, mode);
        Prefs.Save();
        if (mode == 1)
        {
            if ((Clock.UtcNow - pauseStart).TotalSeconds > pauseTimeWait) shared.Stop();
            shared.Play();
        }
        else
        {
            shared.Pause();
            pauseStart = Clock.UtcNow;
        }
    }

    private AudioSource? Load()
    {
        if (uriAudioObject == "" || Assets.Find<SceneObject>(uriAudioObject) is not { } template) return null;
        var copy = template.Copy();
        copy.Name = AppConfig.AutoFvtObjectPrefix + template.Name;
        copy.SurviveScenes();
        return copy.Get<AudioSource>();
    }

    private async Task StartLater(AudioSource source, float delay)
    {
        if (delay > 0.01f) await Wait.Seconds(delay, WhileAlive);
        if (mode == 1 && source.IsLive()) source.Play();
    }

    private void ShowMode()
    {
        if (picture?.Material is { } material) material.MainTexture = mode == 1 ? on : off;
    }
}
