namespace Pexil.ParentMenus;

/// <summary>Opens the page about the game, in its language and for the screen's shape.</summary>
public sealed class InfoButton : ShowingViewButton
{
    private const string DefaultTemplate = "UI/InfoUIViewControl";

    public InfoButtonSettings infoSettings = new();

    protected override bool DoBreakTouch() => base.DoBreakTouch() || AppState.IsShowUIView;

    protected override void DoStart() => infoSettings.parentUIView ??= AppState.UIContainer;

    protected override void DoTouch() => this.BehindGate(() =>
    {
        (fadingOutTime, fadingInTime) = (infoSettings.fadingOutTime, infoSettings.fadingInTime);
        ActInTheDark(Open, rest: 0.25f).Forget();
    });

    private void Open()
    {
        if (!infoSettings.customInfoUIView)
        {
            Messages.Send("ov_cpCreateUIView", infoSettings.parentUIView);
            return;
        }

        var templates = infoSettings.uriTemplates;
        if (templates.Count == 0) templates[OrunAppUILang.en] = templates[OrunAppUILang.ru] = DefaultTemplate;
        var path = templates.GetWithDefaultKey(AppState.CurrentLang, AppSettings.instance.ui.DefaultLang) + (Screen.Width < Screen.Height ? "_P" : "");
        if (Assets.Find<SceneObject>(path) is not { } template) return;
        var view = template.Copy(infoSettings.parentUIView.Live()?.Transform);
        view.Name = template.Name;
        (view.Transform.LocalPosition, view.Transform.LocalScale) = (template.Transform.LocalPosition, template.Transform.LocalScale);
        HoldMode(infoSettings.infoUIViewMode, view);
    }

    public sealed class InfoButtonSettings
    {
        /// <summary>Opens the page from <see cref="uriTemplates"/>. Otherwise the message "ov_cpCreateUIView" asks others to show theirs.</summary>
        public bool customInfoUIView = true;

        public OrunAppUIViewMode infoUIViewMode = OrunAppUIViewMode.InfoView;
        public Dictionary<OrunAppUILang, string> uriTemplates = [];
        public SceneObject? parentUIView;
        public float fadingOutTime = 0.5f, fadingInTime = 0.5f;
    }
}
