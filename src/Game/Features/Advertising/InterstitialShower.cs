namespace Pexil.Game;

/// <summary>Asks for an ad that fills the picture on certain ways from one state to another.</summary>
public sealed class InterstitialShower(AppStateMachine appStateMachine, AdvertisementService advertisementService, PexilAdShowingData adShowingData) : IInitializable
{
    private static readonly ILog Log = LogFactory.CreateFor<InterstitialShower>();

    private static readonly Dictionary<(AppState, AppState), InterstitialPlacement> Exits = new()
    {
        [(AppState.MiniGame, AppState.MiniGame)] = InterstitialPlacement.ExitFromGameToGame,
        [(AppState.MiniGame, AppState.Lobby)] = InterstitialPlacement.ExitFromBoxToPexilMap,
        [(AppState.MetaMiniGame, AppState.MetaLobby)] = InterstitialPlacement.ExitFromPostGameToLettersMap,
        [(AppState.MetaStory, AppState.MetaLobby)] = InterstitialPlacement.ExitFromLetterToLettersMap,
        [(AppState.Lobby, AppState.MetaLobby)] = InterstitialPlacement.ExitFromBoxMapToLettersMap,
    };

    private static readonly Dictionary<(AppState, AppState), InterstitialPlacement> Entrances = new()
    {
        [(AppState.Lobby, AppState.MiniGame)] = InterstitialPlacement.EntranceBoxMapToBox,
        [(AppState.MetaStory, AppState.MetaMiniGame)] = InterstitialPlacement.EntranceFromLetterToBox,
    };

    private int countFinishedGames;
    private bool isFirstGameShow = true;

    public void Initialize()
    {
        appStateMachine.OnStateChanging += CheckExitShow;
        appStateMachine.OnStateChanged += CheckEntranceShow;
    }

    public void ShowAdvertisement(InterstitialPlacement placement) => advertisementService.ShowInterstitial(placement);

    private void CheckExitShow(object? sender, AppStateArgs args) => Check(Exits, args);

    private void CheckEntranceShow(object? sender, AppStateArgs args) => Check(Entrances, args);

    private void Check(Dictionary<(AppState, AppState), InterstitialPlacement> placements, AppStateArgs args)
    {
        if (!placements.TryGetValue((args.PreviousState, args.CurrentState), out var placement)) return;
        if (placement == InterstitialPlacement.ExitFromGameToGame && !IsGamesTurn()) return;
        // An exception would cut the change of state short, perhaps before the new scene is loaded: whatever is wrong with ads, the child goes on.
        EventTools.Guard(() => ShowAdvertisement(placement), Log);
    }

    /// <summary>
    /// Between games an ad comes only after a certain number of games. If remote configuration changes it to a
    /// number that has been passed already, none comes until the next start.
    /// </summary>
    private bool IsGamesTurn()
    {
        var gamesBeforeAd = isFirstGameShow ? adShowingData.Settings.GameFirstShow : adShowingData.Settings.GameNextShow;
        if (++countFinishedGames != gamesBeforeAd) return false;
        (countFinishedGames, isFirstGameShow) = (0, false);
        return true;
    }
}
