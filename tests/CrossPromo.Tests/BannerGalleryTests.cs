using Pexil.Game;

namespace Pexil.CrossPromo.Tests;

/// <summary>The gallery with the sample apps, before an empty scene.</summary>
public class BannerGalleryTests : GamePlay
{
    private const OrunAppUILang English = OrunAppUILang.en;

    private readonly List<string> told = [];
    private readonly BannerGallery gallery;

    public BannerGalleryTests()
    {
        SisterApps.KeepLists();
        Launcher.Prepare();
        Assets.Need<SceneObject>("Camera").Copy();
        Seconds(0.5);
        gallery = BannerGallery.instance!;
        gallery.OnFailedToInitialize += () => told.Add("no template");
        gallery.OnZeroItems += () => told.Add("no apps");
        gallery.OnFailedToOpen += () => told.Add("not opened");
        gallery.OnOpened += (_, e) => told.Add($"opened {e.ActualAppTag}");
        gallery.OnItemActivated += (_, e) => told.Add($"touched {e.ActualAppTag}");
        gallery.OnClosed += (_, e) => told.Add($"closed {e.ActualAppTag}");
    }

    private static AppBundleInfo App(string tag)
    {
        var app = new AppBundleInfo();
        TypeTable.Of(typeof(AppBundleInfo)).Member("appTag")!.Set(app, tag);
        return app;
    }

    /// <summary>As the loader leaves them: an icon and a banner below the front.</summary>
    private static void Deliver(params string[] tags)
    {
        foreach (var tag in tags)
        {
            Holder(tag, StringUtils.GetIconObjName(tag, English), SisterApps.Icon(tag)).Add<PromoIconOriginal>()
                .Init(tag, English, StringUtils.GetBundleRevisionFromBundleName(SisterApps.NameOf(tag, "ico")));
            Holder(tag, StringUtils.GetBannerObjName(tag, English), SisterApps.Banner(tag)).Add<PromoBannerOriginal>().appTag = tag;
        }
    }

    private static SceneObject Holder(string tag, string name, byte[] pack)
    {
        var holder = new SceneObject(name, CrossManager.instance!.Transform);
        Pack.Read(name, pack).GetAwaiter().GetResult().Find<SceneObject>(tag)!.Copy(holder.Transform).Name = name;
        return holder;
    }

    private bool Open(string tags, string? first, bool canAdd = true, bool alone = false) =>
        gallery.Open("bannerScroll", English, tags.Split(' ').Select(App), first, canAdd, alone, showAdAlert: false, sendCloseAnalytics: false);

    private string Told() => told.TakeAll(", ");

    private static void Tap(float x, float y)
    {
        TapPixel(new(x, y));
        Seconds(0.6);
    }

    private string Shown() => string.Join(' ', gallery.Transform.Owner.Find("Items")!.Transform.Children.Where(i => i.Find("Banner")!.GetAllBelow<Renderer>(inactive: false)
        .Any(r => r.Bounds.Center is var c && Camera.Main!.Shown.Contains(new(c.X, c.Y)))).Select(i => i.Name));

    [Fact]
    public void The_gallery_opens_at_once_and_apps_join_when_they_are_loaded()
    {
        Assert.True(Open("farm paint puzzle", "paint"));
        Assert.Equal(("opened ", true), (Told(), Config.AppState.instance!.IsShowCrossPromotion));
        Seconds(1);
        Assert.Equal("", Shown());
        Deliver("farm", "paint");
        Seconds(2);
        Assert.Equal("paint", Shown());
        Tap(640, 60);
        Tap(1225, 360);
        Seconds(1);
        Assert.Equal("farm", Shown());
        Deliver("puzzle");
        Seconds(1);
        Tap(50, 670);
        Assert.Equal(("closed farm", false, ""), (Told(), Config.AppState.instance.IsShowUIView, Shown()));
        Seconds(1);
    }

    [Theory]
    [InlineData("farm", "farm", true, true, "no apps, not opened")]
    [InlineData("farm", "farm", false, false, "no apps, not opened")]
    [InlineData("", null, true, false, "no apps, not opened")]
    [InlineData("paint", "puzzle", true, true, "no apps, not opened")]
    [InlineData("farm", "farm", true, false, "opened ")]
    public void Without_anything_to_show_the_gallery_stays_closed(string tags, string? first, bool canAdd, bool alone, string expected)
    {
        Assert.Equal(expected.StartsWith("opened"), Open(tags, first, canAdd, alone));
        Assert.Equal((expected, expected.StartsWith("opened")), (Told(), Config.AppState.instance!.IsShowUIView));
    }

    [Fact]
    public void Without_its_template_the_gallery_says_so_and_the_game_goes_on()
    {
        var shown = new List<bool>();
        Messages.Subscribe(OrunAppUIViewEvent.ShowUIView, (OrunAppUIViewMode _, bool isShown) => shown.Add(isShown));
        Asset("templates/another.json", "{}");
        Assert.False(Open("farm", "farm"));
        gallery.Close();
        Frames(3);
        Assert.Equal(("no template, not opened", false), (Told(), Config.AppState.instance!.IsShowUIView));
        Assert.Equal([false], shown);
    }

    [Fact]
    public void Each_app_comes_once_and_none_that_the_child_has()
    {
        Device.InstalledApps = new HashSet<string> { UriUtilities.GetAppLocalUri("test.example.farm") };
        Deliver(SisterApps.Tags);
        Assert.True(Open("farm paint  paint puzzle", null, canAdd: false));
        Assert.Equal("paint puzzle", string.Join(' ', gallery.LoadedBundleInfos.Select(i => i.AppTag)));
    }

    [Fact]
    public void Alone_any_app_will_do_and_advertisements_take_turns()
    {
        Deliver("paint", "puzzle");
        AppBundleInfo[] all = [App("farm"), App("paint"), App("puzzle")];
        var shown = new HashSet<string>();
        Assert.Equal("paint puzzle paint puzzle", string.Join(' ', Enumerable.Range(0, 4).Select(_ => Only(shown))));
        Assert.Equal("paint", Only(null));
        Assert.Equal("farm", BannerGallery.FilterOneItem(all, "farm", English, shown).Single()!.AppTag);

        Assert.True(Open("farm paint puzzle", "", alone: true));
        Seconds(1);
        Assert.Equal(("opened paint", "paint"), (Told(), Shown()));
        // A tap beside the banner ends it; one on the banner does not.
        Tap(640, 300);
        Assert.Equal("", Told());
        Tap(20, 300);
        Assert.Equal("closed paint", Told());

        string? Only(ISet<string>? turns) => BannerGallery.FilterOneItem(all, null, English, turns).Single()?.AppTag;
    }

    [Fact]
    public void What_nobody_sees_does_not_move_once_its_intro_is_over()
    {
        Deliver("farm", "paint");
        Seconds(0.2);
        Open("farm paint", "farm");
        Frames(3);
        Assert.Equal("farm paint", Moving());
        Seconds(2);
        Assert.Equal("farm", Moving());
        Tap(1225, 360);
        Seconds(1);
        Assert.Equal("paint", Moving());

        string Moving() => string.Join(' ', gallery.Transform.Owner.Find("Items")!.Transform.Children.Where(i => i.Find("Banner")!.GetBelow<ClipPlayer>()!.IsRunning).Select(i => i.Name));
    }

    /// <summary>As small fingers do it: a tap is never quite still, and a swipe is short and quick.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(30)]
    public void A_tap_may_slip_and_a_flick_is_enough(int framesPerSecond)
    {
        Deliver(SisterApps.Tags);
        Assert.True(Open("farm paint puzzle", "farm"));
        Seconds(1.5);
        Swipe(1225, 360, 15);
        Assert.Equal("paint", Shown());
        Swipe(480, 80, -15);
        Assert.Equal("farm", Shown());
        Swipe(640, 400, -120);
        Assert.Equal("paint", Shown());
        Swipe(640, 400, 120);
        Assert.Equal("farm", Shown());
        Swipe(50, 670, 15);
        Assert.Equal("opened farm, closed farm", Told());

        void Swipe(float x, float y, float pixels)
        {
            var frames = framesPerSecond / 10;
            Touches.Press(1, new(x, y));
            for (var i = 1; i <= frames; i++)
            {
                Frames(1, 1.0 / framesPerSecond);
                Touches.Move(1, new(x + pixels * i / frames, y));
            }

            Frames(1, 1.0 / framesPerSecond);
            Touches.Release(1);
            Seconds(1.5);
        }
    }

    [Fact]
    public void Closed_in_the_midst_of_anything_the_gallery_leaves_nothing_behind()
    {
        Deliver(SisterApps.Tags);
        for (var frames = 0; frames < 40; frames += 4)
        {
            Assert.True(Open("farm paint puzzle", "farm"));
            Seconds(0.8);
            Touches.Press(1, new(700, 60));
            for (var i = 0; i < frames; i++)
            {
                Touches.Move(1, new(700 - 20 * i, 60));
                if (i == 15) Touches.Release(1);
                Frames();
            }

            gallery.Close();
            Frames();
            Touches.Release(1);
            Seconds(0.3);
            Assert.Equal((0, 0, false), (ButtonWidget.countTouchInProcess, gallery.Transform.Owner.Find("Items")!.Transform.ChildCount, Config.AppState.instance!.IsShowUIView));
        }
    }

    [Fact]
    public void The_back_key_closes_the_gallery()
    {
        Open("farm", null);
        Seconds(0.5);
        RemotePlayer.Press(RemoteKey.Back);
        Assert.Equal("opened , closed ", Told());
    }
}
