using Pexil.Game;
using Pexil.ParentMenus;

namespace Pexil.Testing;

/// <summary>The shipped game, played without a window on a data folder of the test's own.</summary>
public abstract class GamePlay : GameTest
{
    static GamePlay()
    {
        Launcher.ReadTypes();
        // The alphabet's tables are read once for all tests: while the shipped texts are there, since some tests bring assets of their own.
        Alphabet.DefaultsContainer.GetAlphabetDefaults();
    }

    protected GamePlay() => SetUpDevice();

    protected static T Get<T>() where T : class => Context.Project!.Get<T>();

    /// <summary>The owner's pages and address, as the shipped settings have them: whoever owns the game enters others.</summary>
    protected static Config.BrandData Brand => Config.BrandsData.Current.Brands[Config.AppConfig.CurrentBrand];

    /// <summary>An address as the system gets it: an owner may write it with capitals or an ü.</summary>
    protected static string Escaped(string address) => new Uri(address).AbsoluteUri;

    protected static Game.AppState State => Get<AppStateMachine>().CurrentState;

    /// <summary>The game ends, and starts again on what it has saved.</summary>
    protected static void Restart(string? scene = null)
    {
        End();
        Launcher.Start(scene);
    }

    /// <summary>The game ends and saves; what comes next is another start.</summary>
    protected static void End()
    {
        Stage.Quit();
        Statics.Reset();
        SetUpDevice();
    }

    private static void SetUpDevice()
    {
        Device.Locales = ["en-US"];
        Screen.Resize(1280, 720);
    }

    /// <summary>From here on a copy of the shipped texts and settings counts, which the test may change; pictures and sounds are left out.</summary>
    protected void CopyAssets(string? without = null)
    {
        var shipped = Assets.Root;
        foreach (var file in Directory.GetFiles(shipped, "*.json", SearchOption.AllDirectories))
            if (Path.GetFileNameWithoutExtension(file) != without) Asset(Path.GetRelativePath(shipped, file), File.ReadAllText(file));
    }

    /// <summary>From here on the shipped assets count without some files, named by their paths.</summary>
    protected void TakeAway(params string[] files)
    {
        foreach (var voice in files.Where(f => f.StartsWith("voices/", StringComparison.Ordinal))) ExpectReport(Path.ChangeExtension(voice["voices/".Length..], null));
        var shipped = Assets.Root;
        // The first file makes the test's own folder.
        Asset("about.txt", "");
        Link("");

        void Link(string folder)
        {
            foreach (var path in Directory.GetFileSystemEntries(Path.Combine(shipped, folder)))
            {
                var name = Path.GetRelativePath(shipped, path);
                if (files.Contains(name)) continue;
                var copy = Path.Combine(Assets.Root, name);
                if (!Directory.Exists(path)) File.CreateSymbolicLink(copy, path);
                else if (!files.Any(f => f.StartsWith(name + Path.DirectorySeparatorChar, StringComparison.Ordinal))) Directory.CreateSymbolicLink(copy, path);
                else
                {
                    Directory.CreateDirectory(copy);
                    Link(name);
                }
            }
        }
    }

    /// <summary>The middle of the main character, where a finger meets it.</summary>
    protected static Vector3 MainCharacterPlace => Search.First<MainCharacter>()!.Transform.ToWorld(new(0, 600, 0));

    /// <summary>What the main character is saying, by its sound's address.</summary>
    protected static string? SpokenLine => Search.First<MainCharacter>()?.Voice is { IsPlaying: true } voice ? voice.Clip!.Address : null;

    /// <summary>All states of the game from now on.</summary>
    protected static List<Game.AppState> NoteStates()
    {
        var states = new List<Game.AppState>();
        Get<AppStateMachine>().OnStateChanged += (_, args) => states.Add(args.CurrentState);
        return states;
    }

    /// <summary>From now on events are noted down.</summary>
    protected static void NoteEvents() => Config.LocalPrefs.SetInt(Config.CloudAnalyticsClient.CollectionKey, 1);

    /// <summary>What was noted down: each event's name with its values.</summary>
    protected string NotedEvents
    {
        get
        {
            var log = Path.Combine(DataFolder, "analytics.log");
            return File.Exists(log) ? string.Join('|', File.ReadLines(log).Select(Read)) : "";

            static string Read(string line)
            {
                var entry = Newtonsoft.Json.Linq.JObject.Parse(line);
                var values = ((Newtonsoft.Json.Linq.JObject)entry["parameters"]!).Properties().Where(p => p.Name != "buildType").Select(p => $" {p.Value}");
                return ((string)entry["event"]!).Split('_')[^1] + string.Concat(values);
            }
        }
    }

    /// <summary>A finger on the object of that path, down and up again.</summary>
    protected static void Tap(string path)
    {
        var o = Search.Named(path) ?? throw new ArgumentException($"there is no '{path}'");
        Tap(o.Transform.Position);
    }

    /// <summary>The digits that stand in the gate as words.</summary>
    protected static string WantedDigits
    {
        get
        {
            string[] names = ["ZERO", "ONE", "TWO", "THREE", "FOUR", "FIVE", "SIX", "SEVEN", "EIGHT", "NINE"];
            var words = Search.First<ParentalGateNumbersUIView>()!.TaskText.Text.Split(", ").Select(w => w[(w.IndexOf('>') + 1)..]);
            return string.Concat(words.Select(w => Array.FindIndex(names, name => Texts.Get("zkv/PARENTAL_GATE_" + name) == w)));
        }
    }

    /// <summary>Types on the gate's keys; ← takes a digit back.</summary>
    protected static void Type(IEnumerable<char> keys)
    {
        foreach (var key in keys)
        {
            Tap(Search.First<ParentalGateNumberPad>()!.Owner.Find(key == '←' ? "Content/Back" : $"Content/Digit{key}")!.Transform.Position);
            Seconds(0.1);
        }
    }

    /// <summary>From now on the gate asks this.</summary>
    protected static void LetGateAsk(ParentalGateLogic logic) =>
        ((ParentalGateSettings)ParentalGate.GateService.ParentalGate.Settings).RemoteValue = new(new() { ["Default"] = new() { Type = logic } }, null, null, null);

    /// <summary>Answers what the gate asks, until that has been judged. Whoever thinks takes longer than for a double click.</summary>
    protected static void Answer(bool right)
    {
        Seconds(0.3);
        if (Search.First<ParentalGateSumUIView>() is { } sum) Tap(Array.Find(sum.AnswerButtons, b => b.IsAnswerCorrect == right)!.Button.Transform.Position);
        else Type(right ? WantedDigits : WantedDigits.Reverse());
        Seconds(0.4);
    }

    /// <summary>As if a letter's game had been played to its end.</summary>
    protected static void Complete(LetterCharacter letter)
    {
        Get<MetaLettersService>().SetPlayedLetter(letter);
        Get<MetaLettersService>().MarkLetterAsComplete();
    }

    protected static void FinishRound() => GameplayServiceLocator.ServiceFor<MiniGameLifecycle>()!.FinishGame();

    protected static void NextGameBegins(Scene? after = null)
    {
        after ??= Scenes.Active;
        StepUntil(() => Scenes.Active != after && Scenes.Active.Name == nameof(PexilSceneName.PexilMiniGame), 10, "the next game");
        Seconds(1.5);
    }

    /// <summary>After the second round the parents are asked how they like the game: they say no, and have nothing to add.</summary>
    protected static void FinishTwoRounds()
    {
        Device.IsOnline = true;
        Seconds(1.5);
        for (var round = 0; round < 2; round++)
        {
            var scene = Scenes.Active;
            FinishRound();
            Seconds(0.7);
            foreach (var answer in (string[])["No", "Close"])
            {
                if (Search.First<StandardMenuView>()?.Owner.Find("Content/" + answer) is not { } button) continue;
                Tap(button.Transform.Position);
                Seconds(0.7);
            }

            NextGameBegins(after: scene);
        }
    }

    /// <summary>Waits for something, and then until it stands.</summary>
    protected static T Await<T>(double seconds = 10) where T : class
    {
        StepUntil(() => Search.First<T>() is not null, seconds, typeof(T).Name);
        Seconds(0.8);
        return Search.First<T>()!;
    }

    protected static void WaitForScene(string name, double seconds = 15) => StepUntil(() => Scenes.Active.Name == name, seconds, $"the scene {name}");
}
