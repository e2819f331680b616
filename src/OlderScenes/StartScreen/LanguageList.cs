namespace Pexil.OlderScenes;

/// <summary>Opens the older list of languages.</summary>
public sealed class Settings_LangButtonController : Component
{
    public SceneObject? langList;

    private ClipPlayer? animComponent;

    protected override void Wake() => animComponent = Owner.Get<ClipPlayer>();

    public async Task OnMouseDownMT()
    {
        Audio.PlaySound(Assets.Find<AudioClip>("Sounds/Click"));
        animComponent?.Play();
        await Wait.Seconds(0.3, WhileActive);
        if (langList.IsLive()) langList.IsOn = true;
    }
}

public enum LangViewState { Nothing = 0, Exit = 1, SelectLang = 2, SaveParam = 3 }

/// <summary>A button of the older list: one for each language, one that takes the choice, and one that leaves all as it was.</summary>
public sealed class Settings_LangViewBehavior : Component
{
    public const string SwitchedMessage = "OnLangSwitched";

    public LangViewState viewState;

    /// <summary>When the list was shown.</summary>
    private OrunAppUILang currentLang;

    static Settings_LangViewBehavior() => Statics.Begin(() => newLanguage = OrunAppUILang.none);

    /// <summary>What was chosen in the list; all buttons share it.</summary>
    public static OrunAppUILang newLanguage { get; private set; }

    protected override void Enabled()
    {
        currentLang = Config.AppState.instance!.CurrentLang;
        Transform.LocalScale = Vector3.One;
    }

    public async Task OnMouseDownMT()
    {
        switch (viewState)
        {
            case LangViewState.SelectLang:
                // Named like "Button_EN".
                newLanguage = Language(Name.Split('_', 2)[1]) ?? newLanguage;
                Messages.Send(SwitchedMessage, newLanguage);
                React(Transform.Parent?.Owner);
                break;

            case LangViewState.Exit:
                Config.AppState.instance!.CurrentLang = currentLang;
                React(Owner);
                await Wait.Seconds(0.3, WhileActive);
                if (Ancestor(2) is { } list) list.IsOn = false;
                break;

            case LangViewState.SaveParam:
                Config.AppState.instance!.CurrentLang = newLanguage;
                React(Owner);
                await Wait.Seconds(0.3, WhileActive);
                Ancestor(3)?.Destroy();
                break;
        }
    }

    private static OrunAppUILang? Language(string code) => code switch
    {
        "EN" or "ES" or "TR" or "DE" or "PT" or "IT" or "RU" or "FR" or "UK" => Enum.Parse<OrunAppUILang>(code, ignoreCase: true),
        _ => null,
    };

    private static void React(SceneObject? animated)
    {
        animated?.Get<ClipPlayer>()?.Play();
        OvAudioHelper.Click();
    }

    private SceneObject? Ancestor(int levels)
    {
        var at = Transform;
        for (; levels > 0 && at is not null; levels--) at = at.Parent;
        return at?.Owner;
    }
}

/// <summary>Unfolds the older settings page, and folds it again.</summary>
public sealed class Menu_Settings_OpenButton : ButtonWidget
{
    public string animName = "";
    public bool open;

    protected override bool DoBreakTouch() => base.DoBreakTouch() || Owner.Get<ClipPlayer>() is { IsPlaying: true };

    protected override void DoTouch()
    {
        Anim.PlayWithSound(Owner, animName, open ? -1 : 1, speedIsTime: false, WrapMode.Default, soundVolume: 1, timeStart: null, alignSound: true);
        open = !open;
    }
}
