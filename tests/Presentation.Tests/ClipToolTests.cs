using System.Globalization;

namespace Pexil.Presentation.Tests;

public sealed class ClipToolTests : GameTest
{
    [Theory]
    [InlineData("Root:p=1,2.5,0;", 1, 2.5f, 0, 2)]
    [InlineData("Root: s = 3,3,3 ;nothing;p=4,5,6;q=1;p=7,8,9", 7, 8, 9, 3)]
    [InlineData("Root:r=0,0,0,1;x;s=5,5,5", 9, 9, 9, 5)]
    [InlineData("Root:p=1,2,3;s=1,one,1;")]
    [InlineData("Root:p=1,2;")]
    [InlineData("Boot:p=1,2,3;")]
    [InlineData("Root")]
    [InlineData(null)]
    public void A_text_puts_the_parent_into_a_pose(string? text, float x = 9, float y = 9, float z = 9, float scale = 2)
    {
        var root = new SceneObject("Root") { Transform = { LocalPosition = new(9), LocalScale = new(2) } };
        new SceneObject("Model", root.Transform).Add<ControllerReseter>().ResetController(text!);
        Assert.Equal((new(x, y, z), new(scale)), (root.Transform.LocalPosition, root.Transform.LocalScale));
    }

    [Fact]
    public void A_pose_comes_back_from_its_text_in_any_language()
    {
        CultureInfo.CurrentCulture = new("de-DE");
        var root = new SceneObject("Root") { Transform = { LocalPosition = new(1, 2.5f, 0), LocalDegrees = new(0, 0, 30), LocalScale = new(0.5f) } }.Transform;
        var pose = Pose.Of(root);
        Assert.Equal("Root:p=1,2.5,0;", ControllerReseter.MakeParameters(root, true, false, false));
        var text = ControllerReseter.MakeParameters(root, true, true, true);
        Pose.None.Apply(root);
        ControllerReseter.ResetController(text, root);
        Assert.Equal(pose, Pose.Of(root));
        ClipEvent[] events = [new(0, "ResetController", "Boot:"), new(1, "ResetController", "Root:"), new(0, "Other", "Root:"), new(0, "ResetController", text)];
        Assert.Same(events[3], ControllerReseter.FindResetEvent(events, root));
    }

    [Theory]
    [InlineData(false, 1, 3, 0.5f, 1.5f)]
    [InlineData(true, 2, 1.5f, 0.25f, 3)]
    [InlineData(true, -2, 1.5f, 0.25f, -3)]
    public void Clips_start_at_their_frames(bool scales, float scale, float length, float start, float speed)
    {
        Asset("animations/long.json", """{ "length": 2, "objects": { "": { "position.x": [[0, 0], [2, 100]] } } }""");
        Asset("animations/short.json", """{ "length": 1, "objects": { "": { "position.y": [[0, 0], [1, 100]] } } }""");
        ClipPlayer Player(string clip)
        {
            var player = new SceneObject(clip).Add<ClipPlayer>();
            player.Add(Assets.Need<AnimationClip>(clip));
            return player;
        }

        ClipPlayer first = Player("long"), second = Player("short");
        var o = new SceneObject("Director") { IsOn = false };
        var manager = o.Add<AnimClipsPlayManager>();
        manager.animClipItems = [new() { clip = Assets.Need<AnimationClip>("long"), frameStart = 30, speed = 1.5f }, null, new() { clip = Assets.Need<AnimationClip>("short"), frameStart = 120 }, new()];
        (manager.useScaleSpeed, manager.scaleSpeed, manager.playAutomatic) = (scales, scale, false);
        o.IsOn = true;
        Assert.Equal(length, manager.GetTotalAnimationLength());

        manager.ForbidPlayMode();
        manager.StartPlayAnim();
        Seconds(1);
        Assert.Equal(1, first["long"]!.Speed);
        manager.ResetPlayMode();
        manager.StartPlayAnim();
        Seconds(start - 0.05);
        Assert.Equal(1, first["long"]!.Speed);
        Seconds(0.1);
        Assert.Equal(speed, first["long"]!.Speed);
        Assert.Equal(speed < 0, first.Transform.LocalPosition.X > 50);
        manager.StopAllAnimations();
        Assert.False(first.IsPlaying);
        Assert.Equal(1, second["short"]!.Speed);
    }

    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(3, 2, 3)]
    [InlineData(3, -2, 3)]
    public void A_clip_plays_so_many_times(int repeat, float speed, int times)
    {
        Asset("animations/rise.json", """{ "length": 1, "objects": { "": { "position.y": [[0, 0], [1, 100]] } } }""");
        var clip = Assets.Need<AnimationClip>("rise");
        var player = new SceneObject("Player").Add<ClipPlayer>();
        player.Add(clip);
        var ends = new List<double>();
        player.Stopped += _ => ends.Add(Clock.Time);
        var director = new SceneObject("Director") { IsOn = false };
        director.Add<AnimClipsPlayManager>().animClipItems = [new() { clip = clip, repeat = repeat, speed = speed }];
        director.IsOn = true;
        Seconds(4);
        Assert.Equal(times, ends.Count);
        Assert.Equal(times / Math.Abs(speed), ends[^1], 0.2);
    }

    [Fact]
    public void A_renderer_shows_the_texture_that_is_asked_for()
    {
        var renderer = new SceneObject("Eye").Add<PictureRenderer>();
        renderer.IsEnabled = false;
        Texture2D own = new(1, 1), a = new(1, 1), b = new(1, 1);
        renderer.Material.MainTexture = own;
        var eye = renderer.Owner.Add<VmAnimReplaceTextures>();
        eye.textures = [a, b, null];

        foreach (var (index, texture, isOn) in ((float, Texture, bool)[])[(-1, own, false), (1.9f, b, true), (2, b, true), (0, a, true), (7, own, false), (-0.5f, a, true)])
        {
            eye.activeTextureIndex = index;
            Frames();
            Assert.Equal((texture, isOn), (renderer.Material.MainTexture, renderer.IsEnabled));
        }

        eye.IsEnabled = false;
        Assert.Same(own, renderer.Material.MainTexture);
        Assert.False(eye.ReplaceTexture(1));
        eye.IsEnabled = true;
        Assert.Same(a, renderer.Material.MainTexture);
        Messages.Send(VmAnimEventDecorator.ReplaceTextureMessage, 1, new SceneObject("Another"));
        Assert.Same(a, renderer.Material.MainTexture);
        Messages.Send(VmAnimEventDecorator.ReplaceTextureMessage, 1, eye.Owner);
        Assert.Same(b, renderer.Material.MainTexture);

        // One that began without a texture has none to go back to.
        var bare = new SceneObject("Bare").Add<PictureRenderer>();
        var second = bare.Owner.Add<VmAnimReplaceTextures>();
        second.textures = [a];
        Assert.True(second.ReplaceTexture(0));
        Assert.True(second.ReplaceTexture(-1));
        second.IsEnabled = false;
        Assert.Same(a, bare.Material.MainTexture);
    }

    [Fact]
    public void A_clip_tells_all_who_listen_how_something_fades()
    {
        var heard = "";
        Messages.Subscribe(VmAnimEventDecorator.TransparentEffectMessage, (ClipEvent e) => { heard += $"{e.Text} {e.Fraction} {e.Whole}"; });
        new SceneObject("Clip").Add<VmAnimEventDecorator>().TransparentEffect(new(0, "TransparentEffect", "Wing", 12, 0.5f));
        Assert.Equal("Wing 0.5 12", heard);
    }

    [Fact]
    public void Fading_one_leaves_the_others_that_share_its_material()
    {
        var shared = new Material("Sprites/Default") { Color = new(1, 0, 0) };
        var renderer = new SceneObject("Fading").Add<PictureRenderer>();
        renderer.SharedMaterial = shared;
        var fading = renderer.Owner.Add<AlphaController>();
        fading.alpha = 0.25f;
        Frames();
        Assert.Equal(new(1, 0, 0, 0.25f), renderer.Values!.GetColor("_Color"));
        Assert.Equal(1, shared.Color.A);
        renderer.Values = null;
        Frames();
        Assert.Null(renderer.Values);
        renderer.SharedMaterial = new("Unlit/Transparent");
        fading.alpha = 0;
        Frames();
        Assert.Null(renderer.Values);
    }
}
