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
}
