using System.Collections;

namespace Pexil.CrossPromo;

/// <summary>
/// Animates an icon or a banner: once its intro, then its background again and again with pauses between. A copy keeps the
/// settings and must be told to <see cref="RefreshSettings"/>.
/// </summary>
public sealed class PromoAnimationBehaviour : Component
{
    public enum State { Init = 0, Reset = 1, Play = 2, Stop = 3, Disabled = 4 }

    private static readonly ILog Log = LogFactory.CreateFor<PromoAnimationBehaviour>();
    private static int activeIconAnimationsCounter;

    [Stored] private PromoAnimationSettings? settings;
    [Stored] private bool isIcon;
    [Stored] private int bundleRevision;

    [Inject(Optional = true)] private readonly PromoSettings applicationSettings = new();

    // Null, if the settings don't ask for them.
    private PromoAnimationClip? introAnimation;
    private IPromoAnimationItem? backgroundAnimation;

    private bool firstAnimationSequencePlaybackStarted, registeredPlayback;
    private readonly List<Routine> routines = [];

    static PromoAnimationBehaviour() => Statics.Begin(() => activeIconAnimationsCounter = 0);

    public static bool IsAnyIconAnimationPlaying => activeIconAnimationsCounter > 0;
    public static bool IsIconBackgroundAnimationEnabled => CPAnimRemoteSettings.iconSettings.useBckg;

    public State AnimationState
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            Log.Info("changed state to {0}", value);
        }
    }

    public bool IsPlaying => AnimationState == State.Play;
    public PromoSettings.PromoUsageAnalyticsLog LogSettings => applicationSettings.promoUsageLog.animation;

    public float GetIntroClipLength() => AnimationState is State.Init or State.Disabled ? 0 : introAnimation?.GetClipLength() ?? 0;

    // Setting up -----------------------------------------------------------------------------------------------------

    public void Init(int bundleRevision, bool isIcon, PromoAnimationSettings? settings)
    {
        if (settings is null) Log.Error("Init() call: you passed empty settings set. Default values will be used!");
        (this.bundleRevision, this.isIcon, this.settings) = (bundleRevision, isIcon, settings ?? new());
        GetAnimationComponent();
    }

    public void RefreshSettings()
    {
        if (settings is null) Log.Error("RefreshSettings() call: copy has empty settings set. Default values will be used!");
        settings ??= new();
        RegisterAnimationPlayback(true);
        GetAnimationComponent();
        if (AnimationState == State.Disabled) RegisterAnimationPlayback(false);
    }

    private void GetAnimationComponent()
    {
        EndRun();
        (introAnimation, backgroundAnimation) = (null, null);
        AnimationState = FindAnimations() ? State.Stop : State.Disabled;
    }

    private bool FindAnimations()
    {
        if (settings!.disabled)
        {
            Log.Info("Init(): animation playback disabled through settings");
            return false;
        }

        const string noChild = "GetAnimation() failed: No child object named '{0}' found. Animation playback is disabled";
        var rootName = isIcon ? CrossConstants.IcoMainAnimObjName : CrossConstants.BannerMainAnimObjName;
        if (Owner.FindChild(CrossConstants.PromoScalingContainerObjName) is not { } container) return Fail(noChild, CrossConstants.PromoScalingContainerObjName);
        if (container.Find(rootName) is not { } root) return Fail(noChild, rootName);
        if (root.GetBelow<ClipPlayer>() is not { } animation)
            return Fail("GetAnimation() failed: No animation component found on object '{0}'. Animation playback is disabled", root.Name);

        animation.Stop();
        animation.PlaysAtOnce = false;
        // The default clip need not stand among the others.
        if (animation.DefaultClip is { } clip) animation.Add(clip);
        animation.DefaultClip = null;

        if (settings.useIntro)
        {
            if (animation[CrossConstants.AnimIntroClipName] is null) return Fail("GetAnimation() failed: No intro animation found. Animation playback is disabled");
            introAnimation = new(animation, CrossConstants.AnimIntroClipName);
        }

        if (settings.useBckg && !FindBackground(container, root, animation)) return false;
        Log.Info("GetAnimation(): Successfully initialized");
        return true;
    }

    private bool FindBackground(SceneObject container, SceneObject root, ClipPlayer animation)
    {
        if (animation[CrossConstants.AnimBackgroundClipName] is not null)
        {
            backgroundAnimation = new PromoAnimationClip(animation, CrossConstants.AnimBackgroundClipName);
            return true;
        }

        if (!PromoBundleRevisions.DoesRevisionSupportScenario(bundleRevision))
            return Fail("GetAnimation() failed: background animation should consist of single clip, which can't be found! Animation playback is disabled");
        if (container.Find(CrossConstants.ScenariosPObjName) is not { } scenarios)
            return Fail("GetAnimation() failed: can not find scenarios parent ('{0}')! Animation playback is disabled", CrossConstants.ScenariosPObjName);
        if (scenarios.Find(CrossConstants.AnimBackgroundClipName) is not { } background)
            return Fail("GetAnimation() failed: can not find background scenarios parent ('{0}')! Animation playback is disabled", CrossConstants.AnimBackgroundClipName);
        if (background.Find("reset") is not { } reset || background.Find("play") is not { } play)
            return Fail("GetAnimation() failed: background animation should have both 'reset' and 'play' scenarios! Animation playback is disabled");
        backgroundAnimation = new PromoAnimationScenario(root, reset, play);
        return true;
    }

    private static bool Fail(string format, params object?[] arguments)
    {
        Log.Error(format, arguments);
        return false;
    }

    private void RegisterAnimationPlayback(bool enable)
    {
        if (!isIcon || registeredPlayback == enable) return;
        registeredPlayback = enable;
        activeIconAnimationsCounter = Math.Max(0, activeIconAnimationsCounter + (enable ? 1 : -1));
    }

    // Poses ----------------------------------------------------------------------------------------------------------

    /// <summary>Shows how everything begins. The callback comes also if that cannot be done.</summary>
    public void ResetToFirstFrameAsync(Action? callback = null) => Pose(nameof(ResetToFirstFrameAsync), SetFirstFrameAsync(callback), callback);

    /// <summary>Shows how things stand after the intro. The callback comes also if that cannot be done.</summary>
    public void ResetToIdleAsync(Action? callback = null) => Pose(nameof(ResetToIdleAsync), SetIdleFrameRoutine(callback), callback);

    private void Pose(string name, IEnumerator steps, Action? callback)
    {
        if (AnimationState is State.Disabled or State.Init)
        {
            if (AnimationState == State.Disabled) Log.Info("{0}() won't be started: animation playback is disabled", name);
            else Log.Error("{0}() call is prohibited. Call Init() or RefreshSettings() first!", name);
            callback?.Invoke();
            return;
        }

        Log.Info("{0}() started", name);
        StopAnimationRun();
        Run(steps);
    }

    private IEnumerator SetFirstFrameAsync(Action? callback)
    {
        AnimationState = State.Reset;
        if (backgroundAnimation is not null) yield return backgroundAnimation.SetFirstFrameAsync();
        if (introAnimation is not null) yield return introAnimation.SetFirstFrameAsync();
        AnimationState = State.Stop;
        callback?.Invoke();
    }

    private IEnumerator SetIdleFrameRoutine(Action? callback)
    {
        AnimationState = State.Reset;
        if (introAnimation is not null) yield return introAnimation.SetLastFrameAsync();
        if (backgroundAnimation is not null) yield return backgroundAnimation.SetFirstFrameAsync();
        AnimationState = State.Stop;
        callback?.Invoke();
    }

    // Playing --------------------------------------------------------------------------------------------------------

    /// <summary>Whether it plays now.</summary>
    public bool PlayAnimationSequence()
    {
        switch (AnimationState)
        {
            case State.Disabled:
                Log.Info("Play() won't be started: animation playback is disabled");
                return false;
            case State.Play:
                Log.Info("Play() is already working!");
                return true;
            case State.Init:
                Log.Info("Play() call is prohibited. Call Init() or RefreshSettings() first!");
                return false;
        }

        Log.Info("Play() started");
        if (AnimationState == State.Reset) StopAnimationRun();
        Run(PlaySequence());
        return true;
    }

    /// <summary>Stops and shows at once how everything begins.</summary>
    public void StopAnimationSequence()
    {
        switch (AnimationState)
        {
            case State.Disabled:
                Log.Info("Stop() won't be started: animation playback is disabled");
                return;
            case State.Stop:
                Log.Info("Stop() won't be executed: animation isn't playing");
                return;
            case State.Init:
                Log.Error("Stop() call is prohibited. Call Init() or RefreshSettings() first!");
                return;
        }

        StopAnimationRun();
        backgroundAnimation?.SetFirstFrame();
        introAnimation?.SetFirstFrame();
    }

    private IEnumerator PlaySequence()
    {
        AnimationState = State.Play;
        firstAnimationSequencePlaybackStarted = true;
        if (introAnimation is null) Log.Info("intro animation is disabled");
        else
        {
            Log.Info("play intro animation");
            yield return introAnimation.PlayAsync();
        }

        if (isIcon && applicationSettings.iconAnimationControlType == PromoSettings.IconAnimationControlType.ManualBckg)
        {
            Log.Info("animation sequence stopped. Switching to manual control.");
            AnimationState = State.Stop;
            RegisterAnimationPlayback(false);
            yield break;
        }

        if (settings!.useSwitchDelay) yield return Pause("switch", settings.switchDelay);
        if (backgroundAnimation is null)
        {
            Log.Info("bckg animation is disabled");
            yield break;
        }

        while (true)
        {
            Log.Info("play bckg animation");
            var start = Clock.FrameNumber;
            yield return backgroundAnimation.PlayAsync();
            if (settings.useBckgDelay) yield return Pause("bckg", settings.bckgDelay);
            // An animation whose object is gone ends at once: without a wait the loop would never leave this frame.
            else if (Clock.FrameNumber == start) yield return null;
        }
    }

    private static Task Pause(string name, FloatInterval delay)
    {
        var seconds = delay.GetRandomValue();
        Log.Info("wait {0} delay ({1})", name, seconds);
        return Wait.Seconds(seconds);
    }

    // Playing by hand ------------------------------------------------------------------------------------------------

    /// <summary>Plays an icon's background once, where the settings leave it to the caller; then the callback comes.</summary>
    public void PlayBackgroundClipAsync(Action? callback = null)
    {
        if (FindObstacle() is { } obstacle)
        {
            Log.Error(obstacle);
            callback?.Invoke();
            return;
        }

        Log.Info("PlayBackgroungClip() started");
        if (AnimationState == State.Reset) StopAnimationRun();
        if (firstAnimationSequencePlaybackStarted)
        {
            Run(IsPlaying ? AwaitEnd(callback) : PlayBackgroundClipRoutine(callback));
            return;
        }

        Log.Error("intro animation has not been played yet");
        callback?.Invoke();
    }

    private string? FindObstacle()
    {
        if (!isIcon) return "PlayBackgroungClip() won't be started: manual animation control is not available for banners.";
        if (applicationSettings.iconAnimationControlType != PromoSettings.IconAnimationControlType.ManualBckg)
            return "PlayBackgroungClip() won't be started: you need to enable bckg animation manual playback in AppSettings (set 'iconAnimationControlType' option to 'ManualBckg').";
        return AnimationState switch
        {
            State.Disabled => "PlayBackgroungClip() won't be started: animation playback is disabled",
            State.Init => "PlayBackgroungClip() call is prohibited. Call Init() or RefreshSettings() first!",
            _ => backgroundAnimation is null ? "bckg animation is disabled" : null,
        };
    }

    private IEnumerator PlayBackgroundClipRoutine(Action? callback)
    {
        RegisterAnimationPlayback(true);
        AnimationState = State.Play;
        Log.Info("play bckg animation");
        yield return backgroundAnimation!.PlayAsync();
        AnimationState = State.Stop;
        RegisterAnimationPlayback(false);
        callback?.Invoke();
    }

    private IEnumerator AwaitEnd(Action? callback)
    {
        Log.Info("waiting for playing animation to stop");
        IPromoAnimationItem? playing = introAnimation is { isPlaying: true } ? introAnimation : backgroundAnimation;
        yield return () => playing is not { isPlaying: true };
        AnimationState = State.Stop;
        callback?.Invoke();
    }

    // Runs -----------------------------------------------------------------------------------------------------------

    private void Run(IEnumerator steps)
    {
        routines.RemoveAll(static r => !r.IsRunning);
        if (StartRoutine(steps) is { } started) routines.Add(started);
    }

    private void StopAnimationRun()
    {
        EndRun();
        AnimationState = State.Stop;
    }

    private void EndRun()
    {
        routines.ForEach(static r => r.Stop());
        introAnimation?.Stop();
        backgroundAnimation?.Stop();
    }

    protected override void OnMarkedDestroyed()
    {
        backgroundAnimation?.Release();
        introAnimation?.Release();
        RegisterAnimationPlayback(false);
    }
}
