namespace Pexil.Game.Tests;

/// <summary>What graphs may ask of a round's actions beyond what our own do.</summary>
public class RoundActionTests() : ActionTest(withServices: true)
{
    [Fact]
    public void Whatever_a_letter_moves_it_keeps_its_own_timbre()
    {
        parent.Name = "Letter_G'";
        var other = new SceneObject("other", thing.Transform);
        new SceneObject("BODY_CONTROL", other.Transform);
        other.Add<ClipPlayer>().Add(Assets.Need<AnimationClip>("round/Letter_In"));
        var heard = NoteSounds();
        Run("""
            "Child": { "of": "self", "to": "other" } },
            { "PlayWithSound": { "animatedObject": "other", "animName": "Letter_In", "volume": 0.5, "anotherSound": true }
            """, """, "other": null""");
        Assert.Equal(["Letter_In", "anim/U/Letter_In"], heard);
    }
}
