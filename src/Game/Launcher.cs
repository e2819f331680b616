using System.Reflection;
using Pexil.Scenarios;

namespace Pexil.Game;

/// <summary>Brings the game to life, with a window or without one.</summary>
public static class Launcher
{
    /// <summary>Where a child begins.</summary>
    public const string FirstScene = nameof(PexilSceneName.PexilLogo);

    // The projects whose components scene files may name. They are loaded by name: one that no code has touched yet counts too.
    private static readonly string[] Projects =
        ["Foundation", "Config", "Presentation", "Core", "Alphabet", "Scenario", "ParentMenus", "Ads", "CrossPromo", "Game"];

    // The game as shipped needs nothing of this; scenes and graphs from elsewhere may.
    private const string OlderScenesAssembly = "OlderScenes";

    /// <summary>Builds the first scene; the steps that follow play it.</summary>
    public static void Start(string? scene = null)
    {
        Prepare(scene is null ? "scenes/logo/" : null);
        // A scene is named only by somebody who works on it, and who wants to know what cannot be touched there.
        if (Device.IsDevelopment || scene is not null) TouchMistakes.Watch();
        if (scene == nameof(PexilSceneName.PexilMiniGame)) StartRound();
        else Scenes.Load(scene ?? FirstScene);
        Stage.Step(0);
    }

    /// <summary>One sentence for a parent, until a touch or a key ends the program. The data folder is left alone: another game lives in it.</summary>
    public static void SayAlreadyOpen()
    {
        TypeTable.Register(typeof(Caption).Assembly);
        Texts.Language = Device.Locales[0];
        Scenes.Load("AlreadyOpen");
        Stage.Step(0);
        EndWhenAnswered().Forget();
    }

    private static async Task EndWhenAnswered()
    {
        await Wait.Until(static () => Touches.HasBegun || Keys.AnyWentDown);
        Device.Quit();
    }

    /// <summary>Everything but a scene: from here on each object that comes gets its services.</summary>
    /// <param name="drawings">Where those of the first scene lie: they are read while all the rest is built.</param>
    public static void Prepare(string? drawings = null)
    {
        // A service that waits for something goes on in a later frame, and not on a thread beside it.
        MainThread.Enter();
        // These tasks do not depend on each other, and each loads another part of the runtime. What is stored is needed last.
        // The empty record is read only to load the JSON reader, which the services need for their own stored records.
        var stored = Task.WhenAll(Task.Run(static () => LocalPrefs.Storage), Task.Run(static () => Json.ReadSaved<SessionInfo>("{}")));
        var others = Task.WhenAll(Task.Run(ReadTypes), Task.Run(() => FindDrawings(drawings)), Task.Run(static () => Prefs.Has("")));
        StartLayers();
        // Assets are for one thread at a time.
        others.GetAwaiter().GetResult();
        StartServices();
        stored.GetAwaiter().GetResult();
    }

    private static void FindDrawings(string? path)
    {
        if (path is not null) Picture.Prepare(Assets.Addresses("pictures", path)).Forget();
    }

    /// <summary>Makes known what scenes and graphs may name.</summary>
    public static void ReadTypes()
    {
        foreach (var project in Projects) TypeTable.Register(Assembly.Load(project));
        TypeTable.RegisterFallback(OlderScenesAssembly);
    }

    private static void StartServices()
    {
        Context.StartProject(
            Assets.Find<LoggerAssetInstaller>(nameof(LoggerAssetInstaller)) ?? new(),
            new ToolkitInstaller(), new NarvoCoreInstaller(), new GlobalInstaller(), new AlphabetsCoreInstaller(), new AnalyticsInstaller());
        WithdrawLanguagesWithoutLetters();
        RemoteControl.Begin();
    }

    // Their maps would be empty.
    private static void WithdrawLanguagesWithoutLetters()
    {
        var ui = AppSettings.instance.ui;
        foreach (var lang in ui.OfferedLangs)
        {
            if (DefaultsContainer.HasLetters(lang)) continue;
            ui.SupportedLang[lang] = false;
            Report.Error("'{0}' cannot be offered yet: there is no assets/texts/alphabet/{0}.json", lang);
        }
    }

    /// <summary>With the character that was played last, or the first one.</summary>
    private static void StartRound()
    {
        var characters = Alphabets.levelCharacters.GetLevels().SelectMany(l => l.Characters).ToList();
        var last = Context.Project!.Get<SessionInfoService>().LastSelectedCharacter;
        Context.Project.Get<GameSelectService>().SelectCharacter(characters.Contains(last) ? last : characters[0], AppState.MiniGame);
    }

    /// <summary>What each project wants done before any object exists.</summary>
    private static void StartLayers()
    {
        Layers.SetName(8, "ParentalGate");
        AudioClip.OtherWords = SoundAddresses.ToFile;
        MainThreadDispatcher.Initialize();
        InputMT.AddToInitialization();
        AppsIdentifiersContoller.AddToInitialization();
        AppsCountriesController.AddToInitialization();
        CrossPromoStateController.AddToInitialization();
        Assets.TemplateMaker = address => CharacterPictures.MakeTemplate(address) ?? LetterAnimalTemplates.MakeTemplate(address);
        ButtonWidget.SubscribeToResetTouchInProcessRequest();
        Links.NotOpened += ShareEngine.Offer;
        PackRules.Allow<PackScenarioPlayer>();
        PackRules.Allow<BannerTextLangAdaptator>();
    }
}
