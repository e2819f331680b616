using Pexil.Alphabet;
using Pexil.Core;
using Pexil.Engine;
using Pexil.Game;
using Pexil.ParentMenus;
using Pexil.Testing;
using static Pexil.Testing.GameTest;

namespace Pexil.Tools;

/// <summary>Whatever a child or a parent can press is pressed by the careless hand, each time in a scene that has just begun.</summary>
internal static class Presses
{
    /// <summary>Brings the game to where a thing can be pressed, and tells which one it is and by what one sees that it was.</summary>
    private delegate (Component Thing, Func<bool> IsDone) Aim();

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
            var box = Search.All<Box>().MinBy(b => Math.Abs(b.Transform.Position.X))!;
            return Beginning(box, box.Character);
        },
        ["arrow below the boxes"] = () => Arrow<ScrollArrowButton>(AppState.Lobby, a => a.ScrollDirection == ScrollDirection.Right),
        ["letter key"] = () =>
        {
            Go(AppState.Lobby);
            var key = Search.All<LetterButton>().First(b => b.Letter == "M");
            return (key, () => key.IsSelectLetter);
        },
        ["way to the cards"] = () => Leading<OpenMetaLobbyButton>(AppState.Lobby, PexilSceneName.MetaLobby),
        ["present"] = () =>
        {
            Go(AppState.MetaStory);
            Press<SkipFirstStageButton>();
            Frames(180);
            var present = Search.All<PresentBox>().ElementAt(1);
            return Beginning(present, present.Character);
        },
        ["skip in a story"] = () => Opening<SkipFirstStageButton, PresentBox>(AppState.MetaStory),
        ["close in a story"] = () => Leading<CloseMetaStoryButton>(AppState.MetaStory, PexilSceneName.MetaLobby),
        ["skip in the introduction"] = () => Leading<SkipIntroButton>(AppState.MetaIntro, PexilSceneName.MetaLobby),
        ["wheel over the cards"] = () => Opening<OpenSettingsButton, SettingsView>(AppState.MetaLobby),
        ["wheel over the boxes"] = () => Opening<OpenSettingsButton, SettingsView>(AppState.Lobby),
        ["wheel in a story"] = () => Opening<OpenSettingsButton, SettingsView>(AppState.MetaStory),
        ["wheel in the introduction"] = () => Opening<OpenSettingsButton, SettingsView>(AppState.MetaIntro),
        ["close of the parents' menu"] = () => Closing<SettingsView>(menu => menu.Owner.GetBelow<CloseViewButton>()),
        ["close of the question about letters"] = () => Closing<ChooseModeView>(question => question.Owner.GetBelow<CloseViewButton>(), Press<OpenChooseModeViewButton>),
        ["close of the gate"] = () => Closing<ParentalGateUIView>(gate => gate.CloseButton, Press<RateButton>),
        ["way out of a round"] = () =>
        {
            RoundPlayer.Begin(CharacterType.Cat);
            Frames(60);
            return (Search.First<ExitGameButton>()!, () => !IsAt(PexilSceneName.PexilMiniGame));
        },
    };

    public static string[] Names => [.. Aims.Keys];

    /// <summary>The scene, what it shows of the rows and the windows that are open.</summary>
    private static string Seen => string.Join(' ',
        [Scenes.Active.Name, $"{Search.First<ContentContainer>()?.CurrentItemIndex}", $"{Search.All<PresentBox>().Count()}", .. Search.All<View>().Select(v => v.Owner.Name), $"{Search.First<ParentalGateUIView>()}"]);

    public static void Play(SmallHand hand, Tally tally, string name)
    {
        var (thing, isDone) = Aims[name]();
        var before = Seen;
        hand.Press(thing);
        for (var frame = 0; frame < 150 && !isDone(); frame++) Frames();
        tally.Add("presses that did what was aimed at", name, "", isDone());
        tally.Add("presses that did something else", name, "", !isDone() && Seen != before);
    }

    private static (Component, Func<bool>) Card(int place)
    {
        Go(AppState.MetaLobby);
        var card = Search.All<LetterCard>().OrderBy(c => Math.Abs(c.Transform.Position.X)).ElementAt(place);
        var character = card.Character;
        return (card, () => IsAt(PexilSceneName.MetaStory) && Get<MetaLettersService>().CurrentLetter.Character == character);
    }

    private static (Component, Func<bool>) Arrow<T>(AppState state, Func<T, bool> isMeant) where T : Component
    {
        Go(state);
        var row = Search.First<ContentContainer>()!;
        var next = row.Settings.Items.Where(i => i.Position.X > 100).MinBy(i => i.Position.X);
        return (Search.All<T>().First(isMeant), () => row.ClosestToAnchorItem == next);
    }

    private static (Component, Func<bool>) Beginning(Component thing, CharacterType character) =>
        (thing, () => IsAt(PexilSceneName.PexilMiniGame) && Get<SessionInfoService>().LastSelectedCharacter == character);

    private static (Component, Func<bool>) Leading<T>(AppState from, PexilSceneName to) where T : Component
    {
        Go(from);
        return (Search.First<T>()!, () => IsAt(to));
    }

    private static (Component, Func<bool>) Opening<T, TOpened>(AppState state) where T : Component where TOpened : Component
    {
        Go(state);
        return (Search.First<T>()!, () => Search.First<TOpened>() is not null);
    }

    /// <summary>A window of the parents' menu, or that menu itself.</summary>
    private static (Component, Func<bool>) Closing<T>(Func<T, Component?> cross, Action? open = null) where T : Component
    {
        Go(AppState.Lobby);
        Press<OpenSettingsButton>();
        open?.Invoke();
        return (cross(Search.First<T>()!)!, () => Search.First<T>() is null);
    }

    /// <summary>A press as a grown-up does it.</summary>
    private static void Press<T>() where T : Component
    {
        Touches.Press(SmallHand.Finger, SmallHand.MiddleOf(Search.First<T>()!));
        Frames(4);
        Touches.Release(SmallHand.Finger);
        Frames(60);
    }

    /// <summary>Begins a scene anew and waits until all stands there.</summary>
    private static void Go(AppState state)
    {
        Frames(60);
        Get<ViewState>().CloseAllViews();
        var before = Scenes.Active;
        Get<AppStateMachine>().ChangeState(state);
        StepUntil(() => Scenes.Active != before);
        Frames(state is AppState.MetaStory or AppState.MetaIntro ? 90 : 300);
    }

    private static bool IsAt(PexilSceneName scene) => Scenes.Active.Name == $"{scene}";

    private static T Get<T>() where T : class => Context.Project!.Get<T>();
}
