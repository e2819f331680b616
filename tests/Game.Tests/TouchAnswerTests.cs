namespace Pexil.Game.Tests;

/// <summary>Children touch everything. Where nothing else answers, stars do.</summary>
public class TouchAnswerTests : GamePlay
{
    [Theory]
    [InlineData(nameof(PexilSceneName.PexilLogo))]
    [InlineData(nameof(PexilSceneName.MetaIntro))]
    [InlineData(nameof(PexilSceneName.MetaLobby))]
    [InlineData(nameof(PexilSceneName.MetaStory))]
    [InlineData(nameof(PexilSceneName.PexilLobby))]
    [InlineData(nameof(PexilSceneName.PexilMiniGame))]
    public void Every_scene_answers_a_touch_also_while_it_still_appears(string scene)
    {
        Launcher.Start(scene);
        Frames(5);
        var stars = Search.Named("/Camera/Touch/Stars")!.Need<ParticleSystem>();
        Assert.False(stars.IsAlive);
        Tap(new Vector3(-700, 600, 0));
        Assert.True(stars.IsAlive);
        Seconds(1);
        Assert.False(stars.IsAlive);
    }

    [Fact]
    public void Stars_lie_on_the_fingers_way_but_not_between_two_touches()
    {
        Launcher.Prepare();
        Assets.Need<SceneObject>("Camera").Copy();
        Frames();
        Assert.False(IsSomethingAt(0, 1280));

        Touches.Press(1, new(200, 360));
        Frames();
        for (var x = 200; x <= 600; x += 20)
        {
            Touches.Move(1, new(x, 360));
            Frames();
        }

        Touches.Release(1);
        Assert.True(IsSomethingAt(350, 450));
        Frames();
        Touches.Press(1, new(1100, 360));
        Frames(4);
        Assert.True(IsSomethingAt(1050, 1150));
        Assert.False(IsSomethingAt(750, 950));
        // Who holds still draws nothing more.
        Seconds(1);
        Assert.False(IsSomethingAt(0, 1280));
    }

    private static bool IsSomethingAt(int left, int right)
    {
        using var picture = Picture();
        var sky = picture.GetPixel(0, 0);
        for (var x = left; x < right; x += 2)
            for (var y = 0; y < picture.Height; y += 2)
                if (picture.GetPixel(x, y) != sky) return true;
        return false;
    }
}
