using Pexil.Game;

namespace Pexil.Game.Tests;

public class StartTests : GameTest
{
    [Fact]
    public void The_game_starts()
    {
        Launcher.Start();
        Assert.Equal("PexilLogo", Scenes.Active.Name);
        Assert.Equal(AppState.Logo, Context.Project!.Get<AppStateMachine>().CurrentState);
        Frames(30);
        Assert.True(RemoteConfig.IsInitialized);
    }
}
