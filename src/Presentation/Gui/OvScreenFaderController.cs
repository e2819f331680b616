namespace Pexil.Presentation;

/// <summary>Runs fades over the whole screen, by call or by the message "ov_uiRunFading".</summary>
public sealed class OvScreenFaderController : GlobalSingletonBehaviour<OvScreenFaderController>
{
    private const string RunFadingMessage = "ov_uiRunFading";
    private const string FaderTemplate = "UI/OvScreenFader";

    private static EffectSettings? effectSettings;

    /// <summary>The settings of the next fade.</summary>
    private FadingParams fadingParams = new();

    private SceneObject? _hFader;

    static OvScreenFaderController() => Statics.Begin(() => effectSettings = null);

    private static EffectSettings Settings => effectSettings ??= EffectSettings.GetEffectSettings();

    public static void Init(EffectSettings settings) => effectSettings = settings;

    public static void Run(FadingParams fadingParams)
    {
        MarkView(fadingParams, true);
        if (instance is { } controller)
        {
            controller.fadingParams = fadingParams.ShallowCopy();
            controller.OnFading(fadingParams.mode);
        }
        else MarkView(fadingParams, false);
    }

    /// <summary>A duration above 0 also holds for the fades after this one.</summary>
    public static void Run(OrunAppFadingMode mode, float duration)
    {
        MarkView(Settings.fading, true);
        if (instance is { } controller)
        {
            if (duration > 0) controller.fadingParams.duration = duration;
            controller.OnFading(mode);
        }
        else MarkView(Settings.fading, false);
    }

    /// <summary>Removes the controller: the message starts no fade until Run is called again. A colour that is held stays on the screen.</summary>
    public static void Stop()
    {
        MarkView(false);
        Release();
    }

    /// <summary>Tells those who watch the views whether a fade covers them.</summary>
    internal static void MarkView(FadingParams fading, bool isFading)
    {
        if (fading.isAutoSetUIViewMode) MarkView(isFading);
    }

    protected override void DoAwake()
    {
        fadingParams = Settings.fading.ShallowCopy();
        Messages.Subscribe(RunFadingMessage, OnFading);
    }

    protected override void DoDestroy() => Messages.Unsubscribe(RunFadingMessage, OnFading);

    private void OnFading(OrunAppFadingMode mode)
    {
        if (!_hFader.IsLive())
        {
            if (Assets.Find<SceneObject>(FaderTemplate) is not { } template)
            {
                // Without a fader nobody would clear the mark later.
                MarkView(fadingParams, false);
                return;
            }

            _hFader = template.Copy();
            _hFader.Name = AppConfig.AutoFvtObjectPrefix + template.Name;
        }

        fadingParams.mode = mode;
        _hFader.Get<OvScreenFader>()?.Fade(fadingParams);
    }

    private static void MarkView(bool isFading)
    {
        if (AppState.instance is not { } state) return;
        if (isFading) state.UIViewMode |= OrunAppUIViewMode.FadingView;
        else state.UIViewMode &= ~OrunAppUIViewMode.FadingView;
    }
}
