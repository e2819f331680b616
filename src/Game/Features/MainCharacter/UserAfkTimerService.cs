namespace Pexil.Game;

public sealed class UserAfkServiceSettingsData : DataAsset
{
    public float TargetAFKSeconds = 5;
}

/// <summary>Calls back when nobody has touched the screen, or a key, for a while. The time while a window is open does not count.</summary>
public sealed class UserAfkTimerService : NarvoSceneComponent
{
    private UserAfkServiceSettingsData settings = null!;
    private Action? callback;
    private bool loopMode, isPlaying;
    private float currentTime;

    [Inject]
    public void Construct(UserAfkServiceSettingsData settings) => this.settings = settings;

    /// <summary>The time is that of the settings, whatever is given here.</summary>
    public void StartWithCallback(Action callback, bool loop, float time = 0)
    {
        (this.callback, loopMode) = (callback, loop);
        (currentTime, isPlaying) = (0, true);
    }

    public void Stop() => (currentTime, isPlaying) = (0, false);

    protected override void Frame()
    {
        if (!isPlaying) return;
        currentTime = InputMT.IsInUse || Veil.Covers(Transform) ? 0 : currentTime + Clock.Delta;
        if (currentTime < settings.TargetAFKSeconds) return;
        var (action, isLoop) = (callback!, loopMode);
        action();
        Stop();
        if (isLoop) StartWithCallback(action, isLoop);
    }
}

/// <summary>Each consumer gets a timer of its own, which goes with the scene.</summary>
public sealed class UserAfkTimerServiceFactory : IFactory<UserAfkTimerService>
{
    public UserAfkTimerService Create() => new SceneObject("UserAfkTimer").Add<UserAfkTimerService>();
}
