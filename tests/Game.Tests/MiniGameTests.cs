using Pexil.Alphabet;
using Pexil.ParentMenus;

namespace Pexil.Game.Tests;

/// <summary>What surrounds a round: its end, what follows, and what is counted.</summary>
public class MiniGameTests : GamePlay
{
    public MiniGameTests() => Launcher.Prepare();

    [Fact]
    public void After_the_last_character_comes_the_box_map_and_a_second_end_changes_nothing()
    {
        var last = Get<ILevelCharacters>().GetLevels()[^1].Characters[^1];
        RoundPlayer.Begin(last);
        var lifecycle = GameplayServiceLocator.ServiceFor<MiniGameLifecycle>()!;
        var states = NoteStates();
        lifecycle.FinishGame();
        lifecycle.CloseGame();
        Frames(3);
        lifecycle.FinishGame();
        Frames(3);
        Assert.Equal([AppState.Lobby], states);
    }

    public class FaultyGame : Component, IInstaller
    {
        public void Install(Bindings bind) => bind.Single<IInitializable>(_ => throw new InvalidOperationException("as the test asks"));
    }

    [Theory]
    [InlineData("[ {", "PexilMiniGame.json")]
    [InlineData("""[ { "name": "Services", "FaultyGame": {} } ]""", "as the test asks")]
    public void A_game_that_cannot_be_played_leads_back_to_the_map(string scene, string mistake)
    {
        ExpectReport(mistake);
        TakeAway("scenes/PexilLobby.json", "scenes/PexilMiniGame.json");
        Asset("scenes/PexilLobby.json", """[ { "name": "Fade", "OpenSceneFade": {} } ]""");
        Asset("scenes/PexilMiniGame.json", scene);
        var states = Get<AppStateMachine>();
        states.ChangeState(AppState.MiniGame);
        StepUntil(() => Scenes.Active.Name == "PexilLobby" && Search.Named("FadeObject") is null);
        Assert.Equal(AppState.Lobby, states.CurrentState);
    }

    [Fact]
    public void Games_left_within_ten_seconds_do_not_count_for_the_rating_menu()
    {
        var lifecycle = new MiniGameLifecycle(Get<SessionInfoService>());
        Get<RateAppService>().Configure(lifecycle);
        foreach (var seconds in (double[])[9.5, 10.5])
        {
            lifecycle.StartGame();
            Seconds(seconds);
            lifecycle.CloseGame();
        }

        lifecycle.FinishGame();
        Assert.Equal((1, 1), (RateAppEngine.Preferences.GameNotFinishedCount, RateAppEngine.Preferences.GameFinishedCount));
    }
}
