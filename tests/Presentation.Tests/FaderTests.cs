namespace Pexil.Presentation.Tests;

public sealed class FaderTests : GameTest
{
    public FaderTests()
    {
        TypeTable.Register(typeof(OvScreenFader).Assembly);
        TypeTable.Register(typeof(AppState).Assembly);
        Context.StartProject(new Installer(bind => bind.BindAppState().BindConfigurationSource().BindCloudServices().BindAnalytics()
            .BindAppConfig().BindAppSettings().BindPrjSettings().BindAppScene().BindGui()));
        AddCamera().Background = Color.Black;
    }

    /// <summary>How white the black scene looks, at two corners that must agree.</summary>
    private static float Cover()
    {
        using var picture = Picture();
        var (a, b) = (picture.GetPixel(0, 0), picture.GetPixel(picture.Width - 1, picture.Height - 1));
        Assert.Equal(a, b);
        return a.Red / 255f;
    }

    private static bool IsMarked => AppState.instance!.IsShowFadingView;

    [Fact]
    public void A_fade_in_starts_white_and_ends_clear()
    {
        OvScreenFaderController.Run(OrunAppFadingMode.In, 2);
        Assert.True(IsMarked);
        Frames();
        Assert.Equal(1, Cover(), 0.02f);
        Seconds(1);
        Assert.Equal(0.5f, Cover(), 0.02f);
        Seconds(1.1);
        Assert.Equal((0, false), (Cover(), IsMarked));
    }

    [Fact]
    public void A_fade_out_holds_its_colour_until_another_fade_begins_afresh()
    {
        OvScreenFaderController.Run(OrunAppFadingMode.OutContinued, 0.3f);
        Seconds(0.1);
        OvScreenFaderController.Run(OrunAppFadingMode.In, 0.5f);
        Frames();
        Assert.Equal(1, Cover(), 0.05f);
        Messages.Send("ov_uiRunFading", OrunAppFadingMode.OutContinued);
        Seconds(0.25);
        Assert.Equal(0.5f, Cover(), 0.05f);
        Seconds(0.3);
        Assert.Equal((1, false), (Cover(), IsMarked));
        Clock.Scale = 0;
        Frames(3);
        Assert.Equal(1, Cover());
        OvScreenFaderController.Stop();
        Frames(2);
        Assert.Equal(1, Cover());
    }

    [Fact]
    public void Without_time_the_end_is_drawn_at_once_and_a_lost_scene_clears_the_mark()
    {
        Asset("scenes/Next.json", "[]");
        OvScreenFaderController.Run(new() { duration = 0, mode = OrunAppFadingMode.Out, color = Color.White.WithAlpha(0.5f) });
        Frames();
        // The template is not among these assets: nothing fades, and nobody waits for it.
        Assert.Equal((0, false), (Cover(), IsMarked));

        Assets.Root = RealAssets.Root;
        OvScreenFaderController.Run(new() { duration = 0, mode = OrunAppFadingMode.Out, color = Color.White.WithAlpha(0.5f) });
        Frames();
        Assert.Equal((0.5f, false), (MathF.Round(Cover(), 1), IsMarked));
        Frames();
        Assert.Equal(0, Cover());

        OvScreenFaderController.Run(OrunAppFadingMode.Out, 5);
        Frames(2);
        Assert.True(IsMarked);
        Search.Named("_fvtAuto_OvScreenFader")!.Destroy();
        Frames();
        Assert.False(IsMarked);
    }
}
