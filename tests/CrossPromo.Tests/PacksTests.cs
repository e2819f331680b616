using Pexil.Scenarios;

namespace Pexil.CrossPromo.Tests;

/// <summary>What comes in packs, from the server to the screen.</summary>
public class PacksTests : GameTest
{
    [Fact]
    public void The_sample_packs_hold_what_the_game_looks_for()
    {
        PackRules.Allow<PackScenarioPlayer>();
        TypeTable.Register(typeof(PackScenarioPlayer).Assembly);
        foreach (var tag in SisterApps.Tags)
        {
            var icon = Pack.Read(tag, SisterApps.Icon(tag)).Result.Find<SceneObject>(tag)!.Copy();
            var size = CrossUtils.GetBoundsOfObjectGroup(icon).Size;
            Assert.Equal(icon.Find("CTRL/Bounds/right_bottom")!.Transform.Position - icon.Find("CTRL/Bounds/left_top")!.Transform.Position, new(size.X, -size.Y, 0));
            var banner = Pack.Read(tag, SisterApps.Banner(tag)).Result.Find<SceneObject>(tag)!.Copy();
            Assert.NotNull(banner.Find("CTRL/BANNER_CTRL/button_open_app_link")!.Get<Collider>());
        }
    }
}
