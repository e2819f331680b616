using Pexil.Scenarios;
using Phase = Pexil.CrossPromo.PromoAnimationBehaviour.State;

namespace Pexil.CrossPromo.Tests;

public sealed class PromoAnimationTests : PromoTest
{
    private static PromoAnimationSettings All => new() { useIntro = true, switchDelay = new(0.5f), useBckg = true, bckgDelay = new(1) };

    private static PromoAnimationBehaviour Animate(SceneObject tree, PromoAnimationSettings? settings = null, bool isIcon = true, int revision = 1)
    {
        var animation = tree.Add<PromoAnimationBehaviour>();
        animation.Init(revision, isIcon, settings ?? All);
        return animation;
    }

    private static Vector3 Place(Component animation) => animation.Owner.GetBelow<ClipPlayer>()!.Transform.LocalPosition;

    /// <summary>What plays in the middle of each quarter of a second: the intro, the background or nothing.</summary>
    private static string Watch(Component animation, double seconds)
    {
        var player = animation.Owner.GetBelow<ClipPlayer>()!;
        var seen = "";
        for (var t = 0.0; t < seconds; t += 0.25)
        {
            Frames(7);
            seen += player.IsPlayingClip("intro") ? 'i' : player.IsPlayingClip("background") ? 'b' : '-';
            Frames(8);
        }

        return seen;
    }

    [Theory]
    [InlineData(true, 0.5f, true, 1, "iiii--bb----bb----bb")]
    [InlineData(true, 0, true, 0, "iiiibbbbbbbb")]
    [InlineData(true, 0.5f, false, 1, "iiii----")]
    [InlineData(false, 0.5f, true, 0.5f, "bb--bb--")]
    public void After_the_intro_the_background_comes_again_and_again(bool intro, float change, bool background, float pause, string seen)
    {
        var animation = Animate(Tree(), new() { useIntro = intro, switchDelay = new(change), useBckg = background, bckgDelay = new(pause) });
        Assert.True(animation.PlayAnimationSequence());
        Frames(2);
        Assert.True(animation.PlayAnimationSequence());
        Assert.Equal(seen, Watch(animation, seen.Length / 4.0));
        Assert.True(animation.IsPlaying);
        animation.StopAnimationSequence();
        Assert.Equal((Phase.Stop, Vector3.Zero), (animation.AnimationState, Place(animation)));
        Assert.Equal("--------", Watch(animation, 2));
    }

    [Fact]
    public void An_animation_takes_a_pose_and_then_tells()
    {
        var animation = Animate(Tree());
        var told = "";
        animation.ResetToIdleAsync(() =>
        {
            told += $"idle {Place(animation).X} ";
            animation.ResetToFirstFrameAsync(() => told += $"first {Place(animation).X} ");
        });
        Assert.Equal((Phase.Reset, ""), (animation.AnimationState, told));
        Frames(5);
        Assert.Equal((Phase.Stop, "idle 100 first 0 "), (animation.AnimationState, told));

        // A pose that is overtaken says nothing more, and the intro still begins at its beginning.
        animation.ResetToIdleAsync(() => told += "never");
        animation.PlayAnimationSequence();
        Assert.Equal("iiii--bb", Watch(animation, 2));
        Assert.DoesNotContain("never", told);
    }

    [Theory]
    [InlineData("intro background", true)]
    [InlineData("intro", false)]
    [InlineData("background", false)]
    [InlineData("", false)]
    [InlineData("intro background", false, "ICO_CTRL")]
    [InlineData("intro background", false, "CTRL")]
    [InlineData("intro background", false, null, false)]
    public void What_lacks_a_piece_stands_still_and_nobody_waits_for_it(string clips, bool works, string? missing = null, bool asked = true)
    {
        var tree = Tree(clips: clips);
        if (missing is not null) tree.FindChild(missing)!.Name = "other";
        var animation = tree.Add<PromoAnimationBehaviour>();
        var told = 0;
        animation.ResetToIdleAsync(() => told++);
        Assert.Equal((false, 1), (animation.PlayAnimationSequence(), told));
        animation.Init(1, true, asked ? All : new());
        Assert.Equal((works ? Phase.Stop : Phase.Disabled, works ? 1 : 0), (animation.AnimationState, animation.GetIntroClipLength()));
        animation.ResetToFirstFrameAsync(() => told++);
        Assert.Equal((works, works ? 1 : 2), (animation.PlayAnimationSequence(), told));
    }

    [Fact]
    public void A_copy_begins_anew_with_the_same_settings_even_while_it_sleeps()
    {
        var animation = Animate(Tree());
        animation.PlayAnimationSequence();
        Seconds(0.5);
        animation.Owner.IsOn = false;
        var copy = animation.Owner.Copy().Need<PromoAnimationBehaviour>();
        Assert.Equal(Phase.Init, copy.AnimationState);
        copy.RefreshSettings();
        Assert.Equal((Phase.Stop, true), (copy.AnimationState, PromoAnimationBehaviour.IsAnyIconAnimationPlaying));
        copy.Owner.IsOn = true;
        copy.PlayAnimationSequence();
        Assert.Equal("iiii--bb----", Watch(copy, 3));

        copy.Owner.Copy().Need<PromoAnimationBehaviour>().RefreshSettings();
        foreach (var each in Search.All<PromoAnimationBehaviour>().ToArray()) each.Destroy();
        Assert.False(PromoAnimationBehaviour.IsAnyIconAnimationPlaying);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void By_hand_an_icon_plays_its_background_once_and_tells(bool byScript)
    {
        Context.StartProject(new Installer(bind => bind.Instance(new PromoSettings { iconAnimationControlType = PromoSettings.IconAnimationControlType.ManualBckg })));
        var tree = Tree(clips: byScript ? "intro" : "intro background");
        if (byScript)
        {
            var scripts = Child(Child(tree.Find("CTRL")!, "Scenarios"), "background");
            Child(scripts, "reset").Add<PackScenarioPlayer>().Script = ["setactive 0 <.>"];
            Child(scripts, "play").Add<PackScenarioPlayer>().Script = ["wait 0.5", "setactive 0 <.>"];
        }

        var (animation, told) = (Animate(tree, revision: 2), 0);
        Play();
        Assert.Equal((Phase.Stop, 1), (animation.AnimationState, told));

        // While the intro plays, it is the intro's end that is told.
        animation.PlayAnimationSequence();
        Play();
        Seconds(0.9);
        Assert.Equal((Phase.Play, 1), (animation.AnimationState, told));
        Seconds(0.2);
        Assert.Equal((Phase.Stop, 2), (animation.AnimationState, told));
        Seconds(2);
        Assert.Equal(Phase.Stop, animation.AnimationState);

        for (var i = 0; i < 2; i++)
        {
            Play();
            Seconds(0.4);
            Assert.Equal((Phase.Play, 2 + i), (animation.AnimationState, told));
            Seconds(0.3);
            Assert.Equal((Phase.Stop, 3 + i, false), (animation.AnimationState, told, PromoAnimationBehaviour.IsAnyIconAnimationPlaying));
        }

        void Play() => animation.PlayBackgroundClipAsync(() => told++);
    }

    [Fact]
    public void A_background_that_vanishes_does_not_hold_up_the_frame()
    {
        var animation = Animate(Tree(), new() { useBckg = true });
        animation.PlayAnimationSequence();
        Seconds(0.2);
        animation.Owner.GetBelow<ClipPlayer>()!.Destroy();
        Seconds(0.5);
        Assert.True(animation.IsPlaying);
    }

    [Fact]
    public void Scripts_move_what_they_came_with_and_nothing_else()
    {
        var outside = new SceneObject("Outside");
        var tree = Tree(clips: "intro");
        var arm = Child(tree.Find("CTRL/ICO_CTRL")!, "Arm");
        arm.Add<ClipPlayer>().Add(Clip("wave"));
        var background = Child(Child(tree.Find("CTRL")!, "Scenarios"), "background");
        Script("reset", "*anim wave <../../../ICO_CTRL/Arm>", "*anim wave", "*animation wave <../../../ICO_CTRL/Arm>", "setactive 0 <.>");
        Script("play", "anim wave <../../../ICO_CTRL/Arm>", "setactive 0 </Outside>", "setactive 0 <../../../../../Outside>", "setactive 0 <.>");

        Assert.Equal(Phase.Disabled, Animate(tree.Copy(), revision: 1).AnimationState);
        PromoAnimationBehaviour[] both = [Animate(tree.Copy(), revision: 2), Animate(tree.Copy(), revision: 2)];
        tree.Destroy();
        both[1].PlayAnimationSequence();
        Seconds(2.5);
        Assert.Equal([0, 90], both.Select(Turn));
        Assert.True(outside.IsOn);
        Assert.DoesNotContain(Scenes.Active.Roots, r => r.Name.StartsWith("play"));

        var isReady = false;
        both[1].ResetToIdleAsync(() => isReady = true);
        Frames(5);
        Assert.Equal((true, 0, 100), (isReady, Turn(both[1]), Place(both[1]).X));

        // Nothing stays behind of a script that is at work.
        both[1].PlayAnimationSequence();
        StepUntil(() => Search.First<ScenarioPlayer>() is not null);
        both[1].Owner.Destroy();
        Assert.Null(Search.First<ScenarioPlayer>());

        void Script(string name, params string[] lines) => Child(background, name).Add<PackScenarioPlayer>().Script = lines;
        static float Turn(Component animation) => MathF.Round(animation.Owner.FindChild("Arm")!.Transform.LocalDegrees.Z);
    }
}
