using Pexil.Alphabet;
using Pexil.Core;
using Pexil.Engine;
using Pexil.Game;
using Pexil.ParentMenus;
using Pexil.Testing;

namespace Pexil.Tools;

/// <summary>Whatever a child or a parent can press is pressed by the careless hand, each time in a scene that has just begun.</summary>
internal static class Presses
{
    /// <summary>Brings the game to where a thing can be pressed, and tells which one it is and by what one sees that it was.</summary>
    private delegate (Component? Thing, Func<bool> IsDone) Aim();

    private static readonly Dictionary<string, Aim> Aims = new()
    {
        ["card"] = () => Card(0),
        ["card at the side"] = () => Card(1),
        ["arrow below the cards"] = () => Arrow<ArrowButton>(AppState.MetaLobby, a => a.ScrollDirection == ScrollDirection.Right),
        ["way to the boxes"] = () =>
        {
            // It is there for whoever has played two letters.
            foreach (var letter in (LetterCharacter[])[LetterCharacter.Alligator, LetterCharacter.Tiger])
            {
                Get<MetaLettersService>().SetPlayedLetter(letter);
                Get<MetaLettersService>().MarkLetterAsComplete();
            }

            return Leading<OpenLobbyButton>(AppState.MetaLobby, PexilSceneName.PexilLobby);
        },
        ["box"] = () =>
        {
            Go(AppState.Lobby);
            var box = Items<Box>().MinBy(b => Math.Abs(b.Transform.Position.X))!;
            var character = box.Character;
            return (box, () => IsAt(PexilSceneName.PexilMiniGame) && Get<SessionInfoService>().LastSelectedCharacter == character);
        },
        ["arrow below the boxes"] = () => Arrow<ScrollArrowButton>(AppState.Lobby, a => a.ScrollDirection == ScrollDirection.Right),
        ["letter key"] = () =>
        {
            Go(AppState.Lobby);
            var key = Items<LetterButton>().First(b => b.Letter == "M");
            return (key, () => key.IsSelectLetter);
        },
        ["way to the cards"] = () => Leading<OpenMetaLobbyButton>(AppState.Lobby, PexilSceneName.MetaLobby),
        ["present"] = () =>
        {
            Go(AppState.MetaStory);
            SmallHand.PressExactly(Search.First<SkipFirstStageButton>()!);
            SmallHand.Frames(240);
            var present = Items<PresentBox>()[1];
            var character = present.Character;
            return (present, () => IsAt(PexilSceneName.PexilMiniGame) && Get<SessionInfoService>().LastSelectedCharacter == character);
        },
        ["skip in a story"] = () =>
        {
            Go(AppState.MetaStory);
            return (Search.First<SkipFirstStageButton>(), () => Items<PresentBox>().Count > 0);
        },
        ["close in a story"] = () => Leading<CloseMetaStoryButton>(AppState.MetaStory, PexilSceneName.MetaLobby),
        ["skip in the introduction"] = () => Leading<SkipIntroButton>(AppState.MetaIntro, PexilSceneName.MetaLobby),
        ["wheel over the cards"] = () => Wheel(AppState.MetaLobby),
        ["wheel over the boxes"] = () => Wheel(AppState.Lobby),
        ["wheel in a story"] = () => Wheel(AppState.MetaStory),
        ["wheel in the introduction"] = () => Wheel(AppState.MetaIntro),
        ["close of the parents' menu"] = () =>
        {
            OpenMenu();
            return (Items<CloseViewButton>()[0], () => Search.First<SettingsView>() is null);
        },
        ["close of the question about letters"] = () =>
        {
            OpenMenu();
            SmallHand.PressExactly(Search.First<OpenChooseModeViewButton>()!);
            SmallHand.Frames(60);
            return (Search.First<ChooseModeView>()!.Owner.GetBelow<CloseViewButton>(), () => Search.First<ChooseModeView>() is null);
        },
        ["close of the gate"] = () =>
        {
            OpenMenu();
            SmallHand.PressExactly(Search.First<RateButton>()!);
            SmallHand.Frames(60);
            return (Search.First<ParentalGateUIView>()!.CloseButton, () => Search.First<ParentalGateUIView>() is null);
        },
        ["way out of a round"] = () =>
        {
            RoundPlayer.Begin(CharacterType.Cat);
            SmallHand.Frames(60);
            return (Search.First<ExitGameButton>(), () => !IsAt(PexilSceneName.PexilMiniGame));
        },
    };

    public static string[] Names => [.. Aims.Keys];

    public static void Play(SmallHand hand, string[] names, int times)
    {
        var (right, wrong) = (new Tally("presses that did what was aimed at"), new Tally("presses that did something else"));
        foreach (var name in names) Play(hand, name, times, right, wrong);
        right.Print();
        wrong.Print();
    }

    private static void Play(SmallHand hand, string name, int times, Tally right, Tally wrong)
    {
        for (var i = 0; i < times; i++)
        {
            var (thing, isDone) = Aims[name]();
            var before = Seen;
            hand.Press(SmallHand.MiddleOf(thing!));
            for (var frame = 0; frame < 150 && !isDone(); frame++) SmallHand.Frames();
            right.Add(name, isDone());
            wrong.Add(name, !isDone() && Seen != before);
        }
    }

    /// <summary>The scene, what it shows of the rows and the windows that are open.</summary>
    private static string Seen => string.Join(' ',
        [Scenes.Active.Name, $"{Search.First<ContentContainer>()?.CurrentItemIndex}", $"{Items<PresentBox>().Count}", .. Items<View>().Select(v => v.Owner.Name), .. Items<ParentalGateUIView>().Select(v => v.Owner.Name)]);

    private static (Component?, Func<bool>) Card(int place)
    {
        Go(AppState.MetaLobby);
        var card = Items<LetterCard>().OrderBy(c => Math.Abs(c.Transform.Position.X)).ElementAt(place);
        var character = card.Character;
        return (card, () => IsAt(PexilSceneName.MetaStory) && Get<MetaLettersService>().CurrentLetter.Character == character);
    }

    private static (Component?, Func<bool>) Arrow<T>(AppState state, Func<T, bool> isMeant) where T : Component
    {
        Go(state);
        var row = Search.First<ContentContainer>()!;
        var next = row.Settings.Items.Where(i => i.Position.X > 100).MinBy(i => i.Position.X);
        return (Items<T>().First(isMeant), () => row.ClosestToAnchorItem == next);
    }

    private static (Component?, Func<bool>) Leading<T>(AppState from, PexilSceneName to) where T : Component
    {
        Go(from);
        return (Search.First<T>(), () => IsAt(to));
    }

    private static (Component?, Func<bool>) Wheel(AppState state)
    {
        Go(state);
        return (Search.First<OpenSettingsButton>(), () => Search.First<SettingsView>() is not null);
    }

    private static void OpenMenu()
    {
        Go(AppState.Lobby);
        SmallHand.PressExactly(Search.First<OpenSettingsButton>()!);
        SmallHand.Frames(60);
    }

    /// <summary>Begins a scene anew and waits until all stands there.</summary>
    private static void Go(AppState state)
    {
        SmallHand.Frames(60);
        Get<ViewState>().CloseAllViews();
        var before = Scenes.Active;
        Get<AppStateMachine>().ChangeState(state);
        for (var i = 0; i < 300 && Scenes.Active == before; i++) SmallHand.Frames();
        SmallHand.Frames(state is AppState.MetaStory or AppState.MetaIntro ? 90 : 300);
    }

    private static bool IsAt(PexilSceneName scene) => Scenes.Active.Name == $"{scene}";

    private static List<T> Items<T>() where T : class => [.. Search.All<T>()];

    private static T Get<T>() where T : class => Context.Project!.Get<T>();
}
