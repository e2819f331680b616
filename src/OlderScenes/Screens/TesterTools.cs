namespace Pexil.OlderScenes;

/// <summary>Hides its object in all but development builds.</summary>
public sealed class DisableIfNotDebug : NarvoSceneComponent
{
    protected override void Wake()
    {
        if (!Device.IsDevelopment) Owner.IsOn = false;
    }
}

/// <summary>Each touch switches to the next language.</summary>
public sealed class DebugChangeLanguageButton : UIButton
{
    public List<OrunAppUILang> languages = [];

    public TextRenderer? TextField;

    private static Config.AppState AppState => Config.AppState.instance!;

    public void ChangeLanguage(OrunAppUILang language)
    {
        AppState.CurrentLang = language;
        Prefs.Set(Config.AppState.LanguageKey, AppState.CurrentLangStr);
        if (TextField.IsLive()) TextField.Text = AppState.CurrentLangStr;
    }

    /// <summary>The first one after a language that is not in the list.</summary>
    public OrunAppUILang NextLanguage() => languages[(languages.IndexOf(AppState.CurrentLang) + 1) % languages.Count];

    protected override Task OnClick()
    {
        ChangeLanguage(NextLanguage());
        return Task.CompletedTask;
    }

    protected override void Wake() => ChangeLanguage(AppState.CurrentLang);
}

/// <summary>Loads the scene again, without telling the rest of the game.</summary>
public sealed class DebugReloadScene : NarvoSceneComponent
{
    public void ReloadScene() => Scenes.Load(Scenes.Active.Name);
}

/// <summary>Lists the characters that have a picture in every language. The last language stays set.</summary>
public sealed class AlphabetAnalys : NarvoSceneComponent
{
    private static readonly ILog Log = LogFactory.CreateFor<AlphabetAnalys>();

    [Inject] private readonly ICharactersData charactersData = null!;
    [Inject] private readonly Config.AppState appState = null!;

    public List<OrunAppUILang> langs =
        [OrunAppUILang.en, OrunAppUILang.ru, OrunAppUILang.uk, OrunAppUILang.de, OrunAppUILang.fr, OrunAppUILang.it, OrunAppUILang.es, OrunAppUILang.pt, OrunAppUILang.tr];

    public void Print()
    {
        var namedEverywhere = Enum.GetValues<CharacterType>().ToList();
        // The whole game follows each change of language: so each language is set only once.
        foreach (var language in langs)
        {
            appState.CurrentLang = language;
            namedEverywhere.RemoveAll(c => string.IsNullOrEmpty(charactersData.GetTemplateName(c)));
        }

        Log.Info("{0}", string.Concat(namedEverywhere.Select(c => c + Environment.NewLine)));
    }
}

/// <summary>Scrolls to an item.</summary>
public sealed class DebugScrollerMethods : Component
{
    public Scroller Scroller = null!;
    public int Index;
    public ScrollDirection ScrollDirection;

    public void ScrollTo() => Scroller.Owner.Need<HorizontalMover>().ScrollTo(Index, ScrollDirection);
}

/// <summary>Takes the belt's speeds from text fields.</summary>
public sealed class DebugScrollerSettingsSetter : Component
{
    public LockableRepeatingHorizontalMover Mover = null!;

    public void MinFastScrollDistance(string text) => Mover.MoverSettings.MinFastScrollDistance = Number(text);
    public void FastItemSkipDistance(string text) => Mover.FastScrollSettings.ItemSkipDistance = Number(text);
    public void MaxTiming(string text) => Mover.FastScrollSettings.MaxTiming = Number(text);

    private static float Number(string text) => float.Parse(text, Device.Culture);
}

/// <summary>Holds the main character, lets it go on, and stops it.</summary>
public sealed class MainCharacterDebugger : NarvoSceneComponent
{
    [Inject] private readonly MainCharacterService mainCharacterService = null!;

    /// <summary>The scene's own, if none is set.</summary>
    public MainCharacter? MainCharacter;

    private MainCharacter? FindCharacter => MainCharacter = MainCharacter.Live() ?? Search.First<MainCharacter>();

    public void Pause() => mainCharacterService.PauseFlow(FindCharacter);
    public void Reset() => mainCharacterService.ResumeFlow(FindCharacter);
    public void Stop() => mainCharacterService.StopFlow(FindCharacter);
}

/// <summary>Ends the round.</summary>
public sealed class MiniGameLifeCycleDebugger : NarvoSceneComponent
{
    [Inject] private readonly MiniGameLifecycle lifecycle = null!;

    public void FinishGame() => lifecycle.FinishGame();
    public void CloseGame() => lifecycle.CloseGame();
}
