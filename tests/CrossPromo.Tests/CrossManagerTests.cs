using Pexil.Game;

namespace Pexil.CrossPromo.Tests;

public sealed class CrossManagerTests : GamePlay
{
    private static CrossManager Front => CrossManager.instance!;

    private static void Start(string key = "", string value = "")
    {
        CloudPlatform.Current = new GivenRemoteValues(new() { ["zkv_ai_configVersion"] = "1", ["zkv_cp_" + key] = value });
        Launcher.Prepare();
        StepUntil(() => Front.Initialized && RemoteConfig.IsInitialized);
    }

    [Theory]
    [InlineData("", 1, false, true)]
    [InlineData("Session=0", 9, true, false)]
    [InlineData("Session=3", 2, true, false)]
    [InlineData("Session=3", 3, false, true)]
    [InlineData("Session=soon,Minigame=yes", 1, false, true)]
    [InlineData("Minigame=True", 9, false, false)]
    [InlineData("Minigame=True", 9, true, true)]
    public void Icons_may_wait_for_a_later_launch_or_for_the_first_game(string rule, int launch, bool hasPlayed, bool allowed)
    {
        LocalPrefs.SetInt("CurrentGameLaunchCount", launch - 1);
        Start("showAtSession", rule);
        CPLocalPrefs.DeleteKey(CPLocalPrefs.CreateKey("manager.wasMinigameLaunched"));
        Front.WasMinigameLaunched = hasPlayed;
        Assert.Equal(allowed, Front.AreIconsAllowed);
    }

    [Theory]
    [InlineData("load=30, delete=600", 600)]
    [InlineData("delete=never", 120)]
    public void An_unused_icon_stays_for_a_while(string delays, float seconds)
    {
        Start("langLoadingDelays", delays);
        Assert.Equal(seconds, Front.UnloadUnusedPromoDelay);
    }

    [Fact]
    public void Without_a_network_nothing_is_waited_for()
    {
        Device.IsOnline = false;
        Start();
        Assert.InRange(Clock.Time, 0, 0.2);
    }
}
