namespace Pexil.ParentMenus.Tests;

public class LogoTests : GameTest
{
    private readonly List<string> told = [];

    private LogoController Begin(Action<LogoController>? set = null)
    {
        Asset("scenes/Next.json", "[]");
        Asset("animations/Film.json", """{ "length": 1, "objects": {} }""");
        var o = new SceneObject("logo") { IsOn = false };
        var logo = o.Add<LogoController>();
        (logo.sequencePlayer, logo.audioSource, logo.NextSceneName) = (o.Add<ClipPlayer>(), o.Add<AudioSource>(), "Next");
        logo.sequencePlayer.DefaultClip = Assets.Need<AnimationClip>("Film");
        set?.Invoke(logo);
        logo.LogoStarted += () => told.Add("started");
        logo.LogoSkipped += () => told.Add("skipped");
        logo.LogoFinished += () => told.Add("finished");
        logo.LogoFaded += () => throw new InvalidOperationException("as the test asks");
        logo.LogoFaded += () => told.Add("faded");
        logo.LogoClosed += () => told.Add("closed");
        o.IsOn = true;
        return logo;
    }

    /// <summary>Taps after so many seconds, and what comes of them.</summary>
    [Theory]
    [InlineData("started finished faded closed")]
    [InlineData("started finished faded closed", 0.3)]
    [InlineData("started skipped faded closed", 0.3, 0.6, 0.65)]
    [InlineData("started finished faded closed", 1.05)]
    public void A_logo_ends_by_itself_or_with_a_touch_that_is_not_too_early(string expected, params double[] taps)
    {
        Begin();
        foreach (var tap in taps)
        {
            StepUntil(() => Clock.Time >= tap);
            TapPixel(new(100, 100));
        }

        StepUntil(() => Scenes.Active.Name == "Next");
        Assert.Equal(expected, string.Join(' ', told));
    }

    [Fact]
    public void Picture_and_sound_fade_and_the_colour_stays_where_no_scene_follows()
    {
        Screen.Resize(64, 36);
        AddCamera().Background = Color.Black;
        var mayFade = false;
        var logo = Begin(l => (l.NextSceneName, l.FadeDuration, l.FadeColor, l.WaitBeforeFade) = ("", 0.5f, new(1, 0, 0), (Func<bool>)(() => mayFade)));
        logo.Fade(0);
        Seconds(0.3);
        Assert.Equal((1f, 0), (logo.audioSource!.Volume, ColourAt().Red));
        mayFade = true;
        Seconds(0.27);
        Assert.InRange(logo.audioSource.Volume, 0.4f, 0.6f);
        Assert.InRange(ColourAt().Red, 100, 155);
        Seconds(2);
        Assert.Equal((0f, 255, "started faded"), (logo.audioSource.Volume, ColourAt().Red, string.Join(' ', told)));
    }
}
