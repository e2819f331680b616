namespace Pexil.Presentation.Tests;

public sealed class AnimTests : GameTest
{
    private readonly SceneObject box = new("Box");

    public AnimTests()
    {
        Asset("animations/Slide.json", """{ "length": 2, "objects": { "": { "position.x": [[0, 0, "line"], [2, 200]] } } }""");
        Asset("animations/Turn.json", """{ "wrap": "Loop", "objects": { "": { "position.y": [[0, 0, "line"], [1, 100]] } } }""");
        Asset("animations/Figure.json", """
            { "layers": { "Base Layer": { "any": { "Slide": "false", "Turn": "false" }, "states": {
                "Rest": { }, "Slide": { "clip": "Slide" }, "Turn": { "clip": "Turn" } } } } }
            """);
        Copy("Snap.ogg", "Slide.ogg");
    }

    private static void Copy(string sound, string to)
    {
        var folder = Path.Combine(Assets.Root, "sounds");
        Directory.CreateDirectory(folder);
        File.Copy(RealAssets.Sound(sound), Path.Combine(folder, to));
    }

    private float X => box.Transform.LocalPosition.X;

    /// <summary>The same handle over a clip player and over an animator.</summary>
    private AnimBasic Handle(bool isOld, string name = "Slide")
    {
        if (isOld) box.GetOrAdd<ClipPlayer>();
        else box.GetOrAdd<Animator>().Controller = Assets.Need<AnimatorController>("Figure");
        return AnimBasic.Create(box, name)!;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Clips_and_animators_play_forwards_backwards_and_within_a_time(bool isOld)
    {
        var anim = Handle(isOld);
        anim.Play(1, false);
        Seconds(0.5);
        Assert.Equal(0.5f, anim.Time, 0.02f);
        Assert.True(anim.IsPlaying && anim.IsActive && X is > 10 and < 100);
        Seconds(1.6);
        Assert.Equal((false, 200), (anim.IsPlaying, MathF.Round(X)));

        anim.Play(-1, false);
        Assert.Equal((2, -1), (anim.Time, anim.Speed));
        Seconds(2.1);
        Assert.Equal((false, 0), (anim.IsPlaying, MathF.Round(X)));

        anim.Play(0.5f, true);
        Assert.Equal((1, 0.5f), (anim.Speed, anim.NormalizedSpeed));
        anim.Stop();
        Seconds(0.5);
        Assert.Equal(0, X, 0.5f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_wrap_mode_holds_for_this_object_and_keeps_the_pose(bool isOld)
    {
        var anim = Handle(isOld);
        anim.WrapMode = WrapMode.PingPong;
        anim.Play(1, false);
        anim.Time = 3;
        anim.ApplyPose();
        var seen = X;
        Assert.Equal(1, anim.WrapAnimTime());
        anim.WrapMode = WrapMode.Loop;
        Assert.Equal((1, WrapMode.Loop), (anim.Time, anim.WrapMode));
        anim.ApplyPose();
        Assert.Equal(seen, X, 0.01f);
        anim.Time = -0.5f;
        Assert.Equal(1.5f, anim.WrapAnimTime());
        anim.WrapMode = WrapMode.Once;
        anim.Time = 5;
        Assert.Equal(2, anim.WrapAnimTime());
        Assert.Equal(WrapMode.Default, Assets.Need<AnimationClip>("Slide").Wrap);

        var turning = Handle(isOld, "Turn");
        turning.Play(1, false);
        Seconds(1.25);
        Assert.Equal(25, box.Transform.LocalPosition.Y, 3f);
        // An animator's loop counts as playing in its first pass only.
        Assert.Equal(isOld, turning.IsPlaying);
    }

    [Theory]
    [InlineData(2, false, true, 1f)]
    [InlineData(4, true, true, 4f)]
    [InlineData(-1, false, true, -2f)]
    [InlineData(0, true, true, null)]
    [InlineData(2, false, false, null)]
    public void A_sound_of_the_same_name_comes_along(float speed, bool speedIsTime, bool align, float? soundTime)
    {
        Handle(true);
        var heard = NoteSounds();
        var anim = Anim.PlayWithSound(out var sound, box, "Slide", speed, speedIsTime, WrapMode.Once, 0.5f, null, align)!;
        Assert.Equal(soundTime ?? sound!.Length, sound!.PlayLength, 0.001f);
        if (speed == 0) Assert.Equal(200, X);
        else Assert.Equal(speedIsTime ? 2 / speed : speed, anim.Speed, 0.001f);
        Assert.Equal(["Slide"], heard);
        Anim.SetAnimTime(box, "Slide", 0.5f, true);
        Assert.Equal(1, anim.Time);
    }

    [Fact]
    public void What_cannot_be_animated_gives_no_handle()
    {
        Assert.Null(AnimBasic.Create(null, "Slide"));
        Assert.Null(AnimBasic.Create(box, "Slide"));
        box.Add<ClipPlayer>();
        Assert.Null(AnimBasic.Create(box, ""));
        Assert.Null(AnimBasic.Create(box, "Missing"));
        Assert.Null(Anim.PlayWithSound(out var sound, box, "Missing", 1, false, WrapMode.Once, 1, null, false));
        Assert.Null(sound);
        AnimBasic.Create(box, "Slide")!.Play(1, false);
        Assert.Equal(("Slide", false), (AnimBasic.Create(box, null)!.AnimName, AnimBasic.Create(box, null)!.AnimWasSpecified));

        var figure = new SceneObject("Figure").Add<Animator>();
        figure.Controller = Assets.Need<AnimatorController>("Figure");
        AnimBasic.Create(figure.Owner, "Missing")!.Play(3, false);
        Assert.Equal(1, figure.Speed);
    }
}
