namespace Pexil.Game.Tests;

public class BindingsTests : GamePlay
{
    /// <summary>Most services are made only when a child comes to them: here all of them are.</summary>
    [Theory]
    [InlineData(PexilSceneName.PexilLogo)]
    [InlineData(PexilSceneName.MetaIntro)]
    [InlineData(PexilSceneName.MetaLobby)]
    [InlineData(PexilSceneName.MetaStory)]
    [InlineData(PexilSceneName.PexilLobby)]
    [InlineData(PexilSceneName.PexilMiniGame)]
    public void Whatever_is_bound_can_be_made(PexilSceneName scene)
    {
        Launcher.Start(scene.ToString());
        WaitForScene(scene.ToString());
        Context.Project!.MakeAll();
        var own = (Context)Scenes.Active.Context!;
        own.MakeAll();
        Assert.NotSame(own.Get<Core.ITimerService>(), own.Get<Core.ITimerService>());
    }

    /// <summary>Some are read only when a certain service is bound.</summary>
    [Fact]
    public void Every_settings_file_fits_its_type()
    {
        Launcher.Prepare();
        Assert.All(Assets.Addresses("settings").Where(a => !a.StartsWith("remote/", StringComparison.Ordinal)), a => Assets.Need<DataAsset>(a));
    }

    [Fact]
    public void Each_game_has_services_of_its_own()
    {
        Launcher.Start(nameof(PexilSceneName.PexilMiniGame));
        var first = Services();
        Get<AppStateMachine>().ChangeState(AppState.MiniGame);
        StepUntil(() => Scenes.Active.Context is Context now && now.Get<MiniGameLifecycle>() != first[0]);
        Assert.Empty(first.Intersect(Services()));

        static object[] Services()
        {
            var scene = (Context)Scenes.Active.Context!;
            return [scene.Get<MiniGameLifecycle>(), scene.Get<MiniGameFinisher>(), scene.Get<NextGameArbiter>()];
        }
    }
}
