using Pexil.Core;
using Pexil.CrossPromo;
using Pexil.ParentMenus;

namespace Pexil.Outside.Tests;

/// <summary>Icons of three made-up apps lie between the boxes of the map.</summary>
public class SisterAppTests : GamePlay
{
    private const string GalleryFile = "templates/UI/CrossPromotion_Gallery_Elements.json", GateFile = "templates/UI/ParentalGateBackground_simple_black.json";

    private readonly SisterApps apps = new();

    private static CrossManager Front => CrossManager.instance!;
    private static ConveyorScrollerModules Belt => Search.First<ConveyorScrollerModules>()!;
    private static List<CrossPromoBox> Promos => [.. Search.All<CrossPromoBox>().Where(b => b.IsLive())];

    private static string Row => string.Join(' ', Belt.ContentContainer.Settings.Items.Select(i =>
        i.Owner.Get<Box>()?.Letter ?? i.Owner.Need<CrossPromoBox>().PromoIconCopy!.appTag));

    [Theory]
    [InlineData(-1, 26, "A A 1 B B 2 C 3 D")]
    [InlineData(-1, 1, "A A 1 B B C D")]
    [InlineData(0, 26, "A A B B C D")]
    [InlineData(9, 26, "A A 1 B B 2 C 3 D")]
    public void Icons_stand_between_letters(int wanted, int places, string row)
    {
        Start();
        WaitForIcons();
        Front.SetNumberOfPromosForLanguage(OrunAppUILang.en, places);
        var boxes = "AABBCD".Select(letter =>
        {
            var box = new SceneObject("Box").Add<Box>();
            box.Letter = letter.ToString();
            return box;
        }).ToList();
        var factory = Context.Project!.Make<CrossPromoBoxFactory>(Assets.Need<CrossPromoBoxFactoryData>(nameof(CrossPromoBoxFactoryData)), Front);
        var belt = new CrossPromoAdder(new() { CountCrossPromo = wanted }, factory).BlendPexilWithCrossPromo(boxes);
        Assert.Equal(row, string.Join(' ', belt.Select(o => o.Get<Box>()?.Letter ?? $"{o.Need<CrossPromoBox>().PromoIconCopy!.PositionForAnalytics}")));
        // None is left over in the scene.
        Assert.Equal((belt.Count - boxes.Count, Promos.Count), (Promos.Count, Search.All<PromoIconCopy>().Count(c => c.IsLive())));
    }

    [Fact]
    public void Icons_are_there_from_the_second_launch_on_also_without_a_network()
    {
        const string row = "A A farm B B B B B paint C C C C C puzzle D";
        // The lists come with the first launch, and count from the next one on.
        Start(keepsLists: false);
        WaitFor(() => StateProvider.CurrentState.CodeVersion > 1 && StateProvider.Bundles.CodeVersion > 1 && AppsIdentifiersContoller.instance!.HasCurrentPlatformEntry("farm"), "the lists");
        Load("PexilLobby");
        Assert.DoesNotContain("farm", Row);

        End();
        Start(keepsLists: false);
        WaitForIcons();
        Load("PexilLobby");
        Assert.StartsWith(row, Row);

        apps.Server.Dispose();
        End();
        Start(keepsLists: false);
        WaitForIcons();
        Load("PexilLobby");
        Assert.StartsWith(row, Row);

        // Their packs know no Turkish.
        Get<Config.AppState>().CurrentLang = OrunAppUILang.tr;
        Frames(2);
        Assert.Equal(SisterApps.Tags, Row.Split(' ').Intersect(SisterApps.Tags));
    }

    [Fact]
    public void An_order_that_comes_while_the_game_runs_counts_from_the_next_map_on()
    {
        SisterApps.KeepLists();
        File.Delete(CrossPromo.State.Address.LocalUri);
        Start(keepsLists: false);
        WaitFor(() => StateProvider.CurrentState.CodeVersion > 1, "the order");
        Load("PexilLobby");
        WaitForIcons();
        Load("PexilLobby");
        Assert.Contains("farm", Row);
    }

    [Theory]
    [InlineData("")]
    [InlineData(""" "scale": [100, 100, 1], """)]
    [InlineData(""" "position": [1500, 0, 0], """)]
    [InlineData(""" "ClipPlayer": { "clips": ["grow"], "DefaultClip": "grow" }, """)]
    public void An_icon_that_is_larger_than_its_place_covers_no_box(string fields)
    {
        const string all = """[100000, 100000]""";
        apps.Server.Files[SisterApps.PathOf("farm", "ico")] = [new(200, Zipped.Files(
            ("animations/grow.json", """{ "objects": { "": { "scale": [[0, [1, 1, 1]], [0.1, [100, 100, 1]]] } } }"""), ("templates/farm.json", $$"""
            { "name": "farm", {{fields}} "children": [{ "name": "CTRL", "children": [
              { "name": "Bounds", "children": [{ "name": "left_top", "position": [-400, 400, 0] }, { "name": "right_bottom", "position": [400, -400, 0] }] },
              { "name": "ICO_CTRL", "children": [{ "name": "all", "position": [0, 0, -50], "PictureRenderer": { "Size": {{all}}, "Color": "#FF0000" }, "BoxCollider2D": { "Size": {{all}} } }] }] }] }
            """)))];
        Start();
        WaitForIcons();
        Load("PexilLobby");
        Seconds(1.5);
        ScrollTo(Promos[0]);
        var icon = Promos[0].Transform.Position;
        var box = Search.All<Box>().MinBy(b => Vector3.Distance(b.Transform.Position, icon))!.Transform.Position;
        Assert.Equal((true, false), (IsRed(icon), IsRed(box)));
        Tap(box);
        WaitForScene("PexilMiniGame");

        bool IsRed(Vector3 place) => ColourAt(place) == SkiaSharp.SKColors.Red;
    }

    [Fact]
    public void Nothing_of_a_pack_is_seen_while_it_is_made_ready()
    {
        const string all = """{ "name": "farm", "children": [{ "name": "all", "position": [0, 0, -10100], "PictureRenderer": { "Size": [1000000, 1000000], "Color": "#FF0000" }, "BoxCollider2D": { "Size": [1000000, 1000000] } }] }""";
        foreach (var kind in new[] { "ico", "banner" }) apps.Server.Files[SisterApps.PathOf("farm", kind)] = [new(200, Zipped.Files(("templates/farm.json", all)))];
        Start();
        Load("PexilLobby");
        WaitFor(() =>
        {
            using var picture = Picture();
            Assert.NotEqual(SkiaSharp.SKColors.Red, picture.GetPixel(640, 100));
            return Front.CrossItemLoader.EnumerateIcons(CrossManager.CrossPromoName).Any(i => i.IsReady);
        }, "the icon");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    public void A_banner_that_grows_over_the_whole_gallery_leaves_the_way_out_free(int most)
    {
        const string near = "[0, -480, -10]", before = "[0, -480, -150]";
        apps.Server.Files[SisterApps.PathOf("farm", "banner")] = [new(200, Zipped.Files(
            ("animations/intro.json", """{ "objects": { "picture": { "rotation": [[0, 0], [0.3, 0]] } } }"""),
            ("animations/background.json", $$"""{ "objects": { "button_open_app_link": { "position": [[0, {{near}}], [1, {{near}}], [1.1, {{before}}], [9, {{before}}]] } } }"""),
            ("templates/farm.json", $$"""
            { "name": "farm", "children": [{ "name": "CTRL", "children": [{ "name": "BANNER_CTRL", "ClipPlayer": { "clips": ["intro", "background"], "PlaysAtOnce": false }, "children": [
              { "name": "picture", "PictureRenderer": { "Size": [1600, 1000] } },
              { "name": "button_open_app_link", "position": {{near}}, "PictureRenderer": { "Size": [400, 200] }, "BoxCollider2D": { "Size": [100000, 100000] } }] }] }] }
            """)))];
        Start(most: most);
        WaitForIcons();
        Load("PexilLobby");
        Seconds(1.5);
        OpenGallery();
        Seconds(4);
        Tap("_autoGlobal_BannerGallery/Elements/Close_Button");
        Seconds(1);
        Assert.Null(Search.First<ParentalGateUIView>());
        Assert.True(MovesUnderAFinger());
    }

    [Fact]
    public void Icons_go_with_the_map_and_come_back_with_it()
    {
        Start();
        WaitForIcons();
        for (var visit = 0; visit < 2; visit++)
        {
            Load("PexilLobby");
            Seconds(0.5);
            Assert.Equal(SisterApps.Tags, Promos.Where(p => p.PromoIconCopy!.animationController!.IsPlaying).Select(p => p.PromoIconCopy!.appTag));
            Load("MetaLobby");
            Assert.Empty(Search.All<PromoIconCopy>());
        }
    }

    [Fact]
    public void Icons_of_the_former_language_go_when_it_changes_on_the_map()
    {
        // There are packs in French, too.
        SisterApps.KeepLists();
        var catalogue = Bundles.Address.LocalUri;
        File.WriteAllText(catalogue, File.ReadAllText(catalogue).Replace("\"languages\": [", "\"languages\": [ 4,"));
        Start(keepsLists: false, delays: "load=0,delete=5");
        WaitForIcons();
        Load("PexilLobby");
        Seconds(1);
        Assert.Equal(SisterApps.Tags, Loaded(OrunAppUILang.en));

        Get<Config.AppState>().CurrentLang = OrunAppUILang.fr;
        Seconds(4);
        Assert.Equal(SisterApps.Tags, Loaded(OrunAppUILang.en));
        Seconds(2);
        Assert.Empty(Loaded(OrunAppUILang.en));

        // They come back with their language.
        Get<Config.AppState>().CurrentLang = OrunAppUILang.en;
        WaitForIcons();

        static IEnumerable<string> Loaded(OrunAppUILang language) => Front.CrossItemLoader.EnumerateIcons(CrossManager.CrossPromoName, language).Select(i => i.appTag);
    }

    [Fact]
    public void A_banner_leads_to_the_store_past_the_gate_and_its_app_moves_down_the_list()
    {
        var links = NotePages();
        Links.StorePage = "https://store.example/app";
        Start();
        NoteEvents();
        WaitForIcons();
        Load("PexilLobby");
        Seconds(1.5);
        OpenGallery();
        Seconds(1.5);
        Tap(Search.All<OpenAppLinkButton>().Single(b => b.appKey == "farm" && b.Owner.IsActive).Transform.Position);
        StepUntil(() => Search.First<ParentalGateUIView>() is not null);
        Assert.Empty(links);
        // However long a grown-up takes, no other app comes forward behind the gate.
        Seconds(9);
        Answer(right: true);
        StepUntil(() => links.Count > 0);
        Assert.Contains("id=test.example.farm", links.Single());
        HideWindow();
        Assert.Equal(
            "icon visible farm 1 |icon visible paint 2 |icon visible puzzle 3 |icon touch farm 1 |bannerScroll show farm farm|"
            + "bannerScroll touch farm|bannerScroll request farm|bannerScroll openStore farm|bannerScroll comeBackStore farm",
            string.Join('|', NotedEvents.Split('|').Where(e => e.StartsWith("icon") || e.StartsWith("banner"))));

        BannerGallery.instance!.Close();
        Frames(2);
        End();
        Start(keepsLists: false);
        WaitForIcons();
        Load("PexilLobby");
        Assert.Equal(["paint", "puzzle", "farm"], Row.Split(' ').Intersect(SisterApps.Tags));
    }

    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(2, 1, false)]
    [InlineData(2, 2, true)]
    [InlineData(100, 2, false)]
    public void The_first_icons_open_a_gallery_and_later_ones_a_banner(int most, int place, bool isSingle)
    {
        Start(most: most);
        WaitForIcons();
        Load("PexilLobby");
        Seconds(1.5);
        Promos[place].PromoIconCopy!.Owner.GetBelow<OpenUIViewPromo>()!.TriggerTouch();
        StepUntil(() => BannerGallery.instance!.StartingTag == SisterApps.Tags[place]);
        Assert.Equal(isSingle, BannerGallery.instance!.IsSingleBanner);
    }

    /// <summary>Without a gallery a touch leads to the store at once, past the gate.</summary>
    [Theory]
    [InlineData("gallery closed", "")]
    [InlineData("gate closed", GalleryFile)]
    [InlineData("gate passed, nothing opens", GalleryFile)]
    [InlineData("gate passed, a page opens behind", GalleryFile)]
    [InlineData("gate passed, somebody comes back", GalleryFile)]
    [InlineData("installed", GalleryFile)]
    [InlineData("no gate", GalleryFile, GateFile)]
    public void The_belt_moves_again_after_every_touch_of_an_icon(string way, params string[] missing)
    {
        TakeAway(missing);
        Links.Opener = _ => Task.FromResult(!way.EndsWith("nothing opens"));
        Links.StorePage = "https://store.example/app";
        Start();
        WaitForIcons();
        Load("PexilLobby");
        Seconds(1.5);
        if (way == "installed")
        {
            Device.InstalledApps = new HashSet<string> { "test.example.farm" };
            AppsIdentifiersContoller.instance!.IsInstalled("farm", forceCheck: true);
        }

        var told = new List<string>();
        CrossManager.BannerOpened += (_, args) => told.Add(args.Tag);
        CrossManager.BannerClosed += (_, args) => told.Add("-" + args.Tag);

        ScrollTo(Promos[0]);
        Tap(Promos[0].Transform.Position);
        StepUntil(() => told.Count > 0);
        if (way.StartsWith("ga"))
        {
            Assert.False(MovesUnderAFinger());
            Seconds(1);
        }
        else Frames(3);

        Assert.Equal(way.StartsWith("ga") ? ["farm"] : ["farm", "-farm"], told);
        if (way.StartsWith("gallery")) Tap("_autoGlobal_BannerGallery/Elements/Close_Button");
        else if (way.StartsWith("gate passed")) Answer(right: true);
        else Search.First<ParentalGateUIView>()?.Close();
        if (way.EndsWith("comes back")) HideWindow();
        Seconds(way.EndsWith("behind") ? 2.5 : 0.5);
        Assert.Equal(["farm", "-farm"], told);
        Assert.True(MovesUnderAFinger());
    }

    [Fact]
    public void Whatever_a_child_does_in_the_gallery_the_map_behind_it_stays_as_it_is()
    {
        Start();
        WaitForIcons();
        Load("PexilLobby");
        Seconds(1.5);
        OpenGallery();
        Seconds(1);
        var places = Places();
        // Everywhere but on the button that closes it.
        for (var x = 120; x < 1280; x += 110)
            for (var y = 40; y < 720; y += 85) Swipe(new(x, y), new(x, y), 3);
        Swipe(new(900, 60), new(200, 60), 6);
        Swipe(new(300, 300), new(1000, 300), 10);
        Swipe(new(1000, 650), new(900, 100), 40);
        Seconds(16);
        Assert.Equal(("PexilLobby", places, OrunAppUIViewMode.CrossPromotionView), (Scenes.Active.Name, Places(), Get<Config.AppState>().UIViewMode));
        Assert.DoesNotContain(Search.All<Box>(), b => b.IsOpened);

        // Closed while a fling runs.
        Swipe(new(900, 60), new(200, 60), 6, rest: 0);
        Tap("_autoGlobal_BannerGallery/Elements/Close_Button");
        Seconds(0.5);
        Assert.True(MovesUnderAFinger());

        static string Places() => string.Join(' ', Belt.ContentContainer.Settings.Items.Select(i => $"{i.Position.X:0}"));

        // Where it leads to the gate, the child leaves that again.
        void Swipe(Vector2 from, Vector2 to, int frames, double rest = 0.4)
        {
            Touches.Press(1, from);
            for (var i = 1; i <= frames; i++)
            {
                Touches.Move(1, Vector2.Lerp(from, to, i / (float)frames));
                Frames(1);
            }

            Touches.Release(1);
            Frames(1);
            Seconds(rest);
            Search.First<ParentalGateUIView>()?.Close();
            Seconds(rest);
        }
    }

    [Theory]
    [InlineData(true, 1, "PexilMiniGame")]
    [InlineData(true, 40, "PexilMiniGame")]
    [InlineData(false, 1, "PexilMiniGame")]
    [InlineData(false, 12, "PexilMiniGame")]
    [InlineData(false, 1, "MetaLobby")]
    [InlineData(false, 12, "MetaLobby")]
    public void A_hand_that_hits_two_things_is_led_to_one_place(bool iconComesLast, int frames, string scene)
    {
        Start();
        WaitForIcons();
        Load("PexilLobby");
        Seconds(1.5);
        ScrollTo(Promos[0]);
        Seconds(0.5);
        var icon = Promos[0].Transform.Position;
        var other = scene == "MetaLobby" ? MainCharacterPlace : Search.All<Box>().MinBy(b => Vector3.Distance(b.Transform.Position, icon))!.Transform.Position;
        Tap(iconComesLast ? other : icon);
        Frames(frames);
        Tap(iconComesLast ? icon : other);
        WaitForScene(scene);
        Seconds(2);
        Assert.Equal((scene, default), (Scenes.Active.Name, Get<Config.AppState>().UIViewMode));

        // The next time the icon answers again.
        Load("PexilLobby");
        Seconds(1.5);
        OpenGallery();
    }

    [Fact]
    public void A_remote_control_comes_to_icons_and_walks_through_the_gallery()
    {
        Device.IsTelevision = true;
        Start();
        WaitForIcons();
        Load("PexilLobby");
        Seconds(3);
        RemotePlayer.Choose(Promos[0].Owner.GetBelow<OpenUIViewPromo>()!.Owner);
        StepUntil(() => Get<Config.AppState>().IsShowCrossPromotion);
        Seconds(2);
        Assert.Empty(RemotePlayer.Gaps());
        Assert.All(RemoteControl.Reachable, o => Assert.Contains("Gallery", o.Path));
        RemotePlayer.Press(RemoteKey.Back);
        Seconds(2);
        Assert.False(Get<Config.AppState>().IsShowCrossPromotion);
        Assert.NotNull(RemoteControl.Selected?.Get<OpenUIViewPromo>());
    }

    [Fact]
    public void From_an_icon_the_next_letter_is_one_step_away()
    {
        Start();
        WaitForIcons();
        Load("PexilLobby");
        Seconds(1.5);
        ScrollTo(Promos[0]);
        var next = Search.All<LetterButton>().Single(b => b.Letter == "B");
        var passed = 0;
        Belt.ClosestItemCallback.OnChangeClosestItem += (_, _) => passed++;
        Tap(next.Position);
        StepUntil(() => next.IsSelectLetter);
        Assert.Equal(1, passed);
    }

    [Fact]
    public void No_hand_invites_to_another_app()
    {
        Start();
        WaitForIcons();
        Load("PexilLobby");
        Seconds(1.5);
        ScrollTo(Promos[0]);
        StepUntil(() => Search.First<HelpHand>() is not null, 9);
        Assert.True(Search.First<HelpHand>()!.Transform.Position.X > 400);
    }

    private void Start(bool keepsLists = true, int most = 100, string delays = "")
    {
        if (keepsLists) SisterApps.KeepLists();
        CloudPlatform.Current = new GivenRemoteValues(
            new(apps.RemoteValues) { ["zkv_cp_enablePgBeforeAsv"] = "true", ["zkv_cp_positionScroll"] = $"{most}", ["zkv_cp_langLoadingDelays"] = delays });
        Launcher.Prepare();
    }

    private static void WaitForIcons() => WaitFor(() =>
        Front.CrossItemLoader.EnumerateIcons(CrossManager.CrossPromoName).Count(i => i.IsReady) == SisterApps.Tags.Length, "icons of all apps");

    private static void ScrollTo(CrossPromoBox box)
    {
        Belt.Mover.ScrollTo(Belt.ContentContainer.Settings.Items.IndexOf(box.Transform), ScrollDirection.Right);
        StepUntil(() => !Belt.Mover.IsScrolling && MathF.Abs(box.Transform.Position.X) < 1);
    }

    private static void OpenGallery()
    {
        ScrollTo(Promos[0]);
        Tap(Promos[0].Transform.Position);
        StepUntil(() => Get<Config.AppState>().IsShowCrossPromotion);
    }

    private static bool MovesUnderAFinger()
    {
        var item = Belt.ContentContainer.ClosestToAnchorItem!;
        var place = item.Position;
        Drag(0, -300, frames: 20);
        var moves = item.Position != place;
        Touches.Release(1);
        Frames(2);
        return moves;
    }

    public override void Dispose()
    {
        apps.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
