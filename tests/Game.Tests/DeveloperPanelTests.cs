namespace Pexil.Game.Tests;

public sealed class DeveloperPanelTests : GamePlay
{
    [Theory]
    [InlineData("PexilLobby")]
    [InlineData("MetaLobby")]
    public void Every_object_of_a_scene_can_be_looked_at(string scene)
    {
        Launcher.Start(scene);
        Seconds(1);
        DeveloperPanel.Toggle();
        var panel = Search.First<DeveloperPanel>()!;
        foreach (var o in Search.Objects(inactive: true).ToArray())
        {
            if (o.IsDestroyed) continue;
            panel.Chosen = o;
            Frames();
            // What cannot be shown is let go.
            Assert.True(panel.Chosen == o, o.Path);
        }
    }

    /// <summary>A touch leaves a trail below the camera, which comes before most rows.</summary>
    [Fact]
    public void A_touch_chooses_the_row_below_it_and_shows_what_moves_the_object()
    {
        Launcher.Start("MetaLobby");
        Seconds(1);
        DeveloperPanel.Toggle();
        Frames(3);
        Touches.Press(1, new(74, Screen.Height - 491));
        Seconds(0.5);
        Touches.Release(1);
        Frames(2);
        var chosen = Search.First<DeveloperPanel>()!.Chosen!;
        Assert.Equal("Sea/Cloud 1", chosen.Path);
        Assert.StartsWith("Sea: clip land at ", Assert.Single(DeveloperPanel.MoversOf(chosen)));
    }

    [Fact]
    public void Tweens_and_graphs_that_move_an_object_are_named()
    {
        Launcher.Start("PexilMiniGame");
        StepUntil(() => Search.Named("Row/Box(Clone)/BOX") is not null);
        Seconds(1);
        var box = Search.Named("Row/Box(Clone)/BOX")!;
        Tween.Spin(box.Transform, 90, 2);
        Assert.Equal(["tween Spin of 2.0 s", "Box(Clone): graph PexilGame_BoxBehavior in Open"], DeveloperPanel.MoversOf(box));
    }
}
