using System.IO.Compression;
using Pexil.Game;

namespace Pexil.CrossPromo.Tests;

/// <summary>What comes in packs, from the server to the screen.</summary>
public sealed class PacksTests : GamePlay
{
    private const string Lost = """{ "name": "farm", "PictureRenderer": { "Picture": "nowhere" } }""",
        Script = """{ "name": "farm", "PackScenarioPlayer": { "Script": ["touch <.>"] } }""";

    private readonly SisterApps apps = new();
    private readonly List<string> answers = [];

    private static CrossManager Front => CrossManager.instance!;
    private static CrossPromoLoader MapLoader => Get<CrossPromoLoader>();
    private static CrossItemLoader Loader => Front.CrossItemLoader;

    public override void Dispose()
    {
        apps.Dispose();
        base.Dispose();
    }

    /// <summary>A launch on the same data.</summary>
    private void Start(params (string Key, string Value)[] values)
    {
        End();
        SisterApps.KeepLists();
        var remote = apps.RemoteValues;
        foreach (var (key, value) in values) remote[key] = value;
        CloudPlatform.Current = new GivenRemoteValues(remote);
        Launcher.Prepare();
        // The tests say themselves what is loaded.
        MapLoader.Dispose();
        WaitFor(() => Front.Initialized && RemoteConfig.IsInitialized);
        apps.Server.Requests.Clear();
    }

    /// <summary>Each answer as "farm", or as "never" or "later" for a failure.</summary>
    private void Ask(string name) => Front.BundleManager.GetTemplateAsync(
        name, a => answers.Add(a.Template!.Name.Replace("(Clone)", "")), a => answers.Add(a.Completed ? "never" : "later"));

    private string[] WaitForAnswers(int count)
    {
        WaitFor(() => answers.Count >= count);
        string[] all = [.. answers];
        answers.Clear();
        return all;
    }

    private void Serve(string kind, params Reply[] replies) => apps.Server.Files[SisterApps.PathOf("farm", kind)] = replies;

    private static byte[] Zip(string template, string name = "farm", int megabytes = 0, CompressionLevel level = CompressionLevel.Optimal)
    {
        var file = new MemoryStream();
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create))
        {
            using (var writer = new StreamWriter(zip.CreateEntry($"templates/{name}.json").Open())) writer.Write(template);
            using var filler = zip.CreateEntry("filler", level).Open();
            for (var i = 0; i < megabytes; i++) filler.Write(new byte[1 << 20]);
        }

        return file.ToArray();
    }

    [Fact]
    public void A_pack_is_downloaded_once_and_everybody_gets_a_copy()
    {
        var farm = SisterApps.NameOf("farm", "ico");
        Start();
        Ask(farm);
        Ask(farm);
        Assert.Equal(["farm", "farm"], WaitForAnswers(2));
        Ask(farm);
        Assert.Equal(["farm"], WaitForAnswers(1));
        Assert.Equal([SisterApps.PathOf("farm", "ico")], apps.Server.Requests.Select(r => r.Path));
        Assert.Equal(3, Front.Transform.ChildCount);
        Assert.Null(Search.First<CrossBundleLoader>());

        apps.Server.Files.Clear();
        Start(("test_zkv_cp_showBundleStorage", "cache=#00FF00,other=red"));
        Ask(farm);
        Assert.Equal(["farm"], WaitForAnswers(1));
        Assert.Empty(apps.Server.Requests);
        var marker = Front.Transform.Children[0].Find(CrossBundleManager.MarkerObjName)!;
        Assert.Equal((false, new Color(0, 1, 0)), (marker.IsOn, marker.Need<Renderer>().Material.GetColor("_Color")));

        CrossBundleManager.DeleteCachedBundles();
        Assert.Empty(PackCache.Names);
    }

    [Fact]
    public void A_pack_that_nobody_used_for_a_week_goes_with_the_next_start_but_nothing_that_a_family_keeps_there()
    {
        foreach (var name in new[] { "old", "mixed", "new" }) PackCache.Write(name, "1", Zip("{}"));
        var packs = Directory.GetFiles(PackCache.Root, "*.pack", SearchOption.AllDirectories);
        foreach (var old in packs[..2]) File.SetLastWriteTimeUtc(old, Clock.UtcNow - TimeSpan.FromDays(8));
        File.WriteAllText(packs[0] + ".new", "a save that was interrupted");
        var (mixed, photos) = (Path.GetDirectoryName(packs[1])!, Path.Combine(PackCache.Root, "photos"));
        Directory.CreateDirectory(Path.Combine(photos, "empty"));
        string[] own = [Path.Combine(photos, "a.jpg"), Path.Combine(photos, "name"), Path.Combine(mixed, "b.jpg"), Path.Combine(PackCache.Root, "c.pack")];
        foreach (var file in own) File.WriteAllText(file, "ours");
        Start();
        WaitFor(() => Directory.GetDirectories(PackCache.Root).Length == 3 && Directory.GetFiles(mixed).Length == 1);
        Assert.Single(PackCache.Names);
        Assert.All(own, file => Assert.True(File.Exists(file), file));
        Assert.True(Directory.Exists(Path.Combine(photos, "empty")));
    }

    [Fact]
    public void What_the_server_does_not_have_is_asked_for_once_and_what_fails_again_and_again()
    {
        var farm = SisterApps.NameOf("farm", "ico");
        Serve("ico", new Reply(404));
        Start();
        Ask(farm);
        Assert.Equal(["never"], WaitForAnswers(1));
        Ask(farm);
        Assert.Equal(["never"], answers);
        Assert.Single(apps.Server.Requests);

        answers.Clear();
        Serve("ico", new(500), new(503), new(200, SisterApps.Icon("farm")));
        Start();
        Ask(farm);
        Assert.Equal(["later"], WaitForAnswers(1));
        Ask(farm);
        Assert.Equal(["later", "farm", "farm"], WaitForAnswers(3));
        Assert.Equal(3, apps.Server.Requests.Count);
    }

    [Fact]
    public void What_comes_whole_but_is_no_pack_is_not_asked_for_again()
    {
        var damaged = SisterApps.Icon("farm");
        damaged.AsSpan(40, 200).Fill(0xA5);
        foreach (var reply in new Reply[] { new(200, "no pack"), new(200, damaged), new(200, Zip(Lost, megabytes: 65)), new(200, [], Length: 33 << 20) })
        {
            Serve("ico", reply);
            Start();
            Ask(SisterApps.NameOf("farm", "ico"));
            Assert.Equal(["never"], WaitForAnswers(1));
            Seconds(3);
            Assert.Single(apps.Server.Requests);
        }
    }

    [Fact]
    public void Time_in_the_background_does_not_make_a_download_slow()
    {
        Serve("ico", new Reply(200, Zip("""{ "name": "farm" }""", megabytes: 1, level: CompressionLevel.NoCompression)));
        Start();
        var now = Clock.UtcNow;
        Clock.SetNow(() => now);
        var loader = new SceneObject("loader").Add<CrossBundleLoader>();
        PromoBundleLoadEventArgs? result = null;
        loader.LoadCompleted += (_, r) => result = r;
        loader.LoadAsync(SisterApps.NameOf("farm", "ico"));
        for (var i = 0; i < 2; i++)
        {
            now += TimeSpan.FromSeconds(2);
            Stage.Pause(true);
            now += TimeSpan.FromSeconds(1000);
            Stage.Pause(false);
        }

        WaitFor(() => result is not null);
        Assert.Equal("(256, 512] KB/sec", result!.DownloadSpeed);
    }

    [Theory]
    [InlineData(Lost)]
    [InlineData(Script)]
    [InlineData("""{ "name": "farm" }""", "barn")]
    public void An_unusable_pack_harms_nobody_and_is_not_kept(string template, string name = "farm")
    {
        Serve("ico", new Reply(200, Zip(template, name)));
        Start();
        Ask(SisterApps.NameOf("farm", "ico"));
        Assert.Equal(["never"], WaitForAnswers(1));
        WaitFor(() => PackCache.Names.Count == 0);
        Assert.Equal(0, Front.Transform.ChildCount);
    }

    [Fact]
    public void The_pack_of_a_renamed_app_is_found_in_the_cache()
    {
        Start();
        var name = SisterApps.NameOf("farm", "ico");
        PackCache.Write(name.Replace("farm", SisterApps.OldTag), "00000001000000010000000100000001", Zip("""{ "name": "barn" }""", SisterApps.OldTag));
        Ask(name);
        Assert.Equal([SisterApps.OldTag], WaitForAnswers(1));
        Assert.Empty(apps.Server.Requests);
    }

    [Theory]
    [InlineData(128, "<=128 KB/sec")]
    [InlineData(1024, "(512, 1024] KB/sec")]
    [InlineData(102400, "(50, 100] MB/sec")]
    [InlineData(102400.5, ">100 MB/sec")]
    public void Speeds_are_told_roughly(double speed, string label) => Assert.Equal(label, CrossBundleLoader.GetSpeedRange(speed));

    // The lists -------------------------------------------------------------------------------------------------------------

    private const string Queue = "CrossPromo";

    private static AppBundleInfo[] Listed => [.. StateProvider.CurrentState.GetPromoTagsListForLanguage(OrunAppUILang.en)];
    private static string[] Shown => [.. Loader.EnumerateIcons(Queue, OrunAppUILang.en).Select(i => i.appTag)];

    private string[] Asked => [.. apps.Server.Requests.Select(r => StringUtils.GetAppTagAndBundleType(Path.GetFileName(r.Path)))];

    [Fact]
    public void Icons_and_banners_come_one_after_another_and_go_when_nobody_lists_them()
    {
        Start();
        Loader.SetPause(Queue, 5);
        Loader.SetBundleInfos(Queue, OrunAppUILang.en, Listed, startDownloading: true);
        Seconds(4.9);
        Assert.Equal((true, 0), (Loader.IsDownloading(Queue, OrunAppUILang.en), apps.Server.Requests.Count));
        WaitFor(() => !Loader.IsDownloading(OrunAppUILang.en));
        Assert.Equal(["farm-ico", "farm-banner", "paint-ico", "paint-banner", "puzzle-ico", "puzzle-banner"], Asked);
        Assert.Equal(SisterApps.Tags, Shown);

        var paint = Loader.EnumerateIcons(Queue).ElementAt(1);
        Loader.SetBundleInfos(Queue, OrunAppUILang.en, [Listed[2], Listed[1], Listed[2]], startDownloading: false);
        Frames();
        Assert.Equal(["puzzle", "paint"], Shown);
        Assert.Same(paint, Loader.EnumerateIcons(Queue).Last());
        Assert.Equal(4, Front.Transform.ChildCount);

        // What is on the way when its list ends is put away when it comes.
        Loader.SetBundleInfos(Queue, OrunAppUILang.en, Listed, startDownloading: true);
        Frames();
        Loader.Remove(Queue);
        Seconds(1);
        Assert.Equal(0, Front.Transform.ChildCount);
    }

    [Fact]
    public void A_pack_that_comes_late_goes_to_its_own_app()
    {
        Serve("ico", new(500), new(200, SisterApps.Icon("farm")));
        apps.Server.Files[SisterApps.PathOf("paint", "banner")] = [new(404)];
        Start();
        Loader.SetBundleInfos(Queue, OrunAppUILang.en, Listed, startDownloading: true);
        WaitFor(() => Shown.Length == 2);
        Assert.Equal(["farm", "puzzle"], Shown);
        Assert.Equal(["farm", "puzzle"], Loader.EnumerateBanners(Queue).Select(b => b.appTag));
        Assert.All(Loader.Enumerate(Queue).Where(i => i.Icon is not null), i => Assert.Equal(i.AppTag, i.Icon!.appTag));
        Assert.Equal(7, Asked.Length);
    }

    [Fact]
    public void Queues_take_turns_by_their_importance()
    {
        Start();
        Loader.SetPriority("first", 3);
        Loader.SetBundleInfos("first", OrunAppUILang.en, Listed[..2], startDownloading: true);
        Loader.SetBundleInfos("second", OrunAppUILang.en, Listed[2..], startDownloading: true);
        WaitFor(() => !Loader.IsDownloading(OrunAppUILang.en));
        Assert.Equal(["farm-ico", "farm-banner", "puzzle-ico", "puzzle-banner", "paint-ico", "paint-banner"], Asked);
    }

    [Fact]
    public void Bad_packs_leave_the_box_map_full()
    {
        Serve("ico", new Reply(200, Zip(Lost)));
        apps.Server.Files[SisterApps.PathOf("paint", "ico")] = [new(500)];
        Start();
        MapLoader.SetContCrossPromoForLanguages();
        MapLoader.LoadCrossPromo();
        WaitFor(() => Loader.EnumerateIcons(Queue).Any(i => i.IsReady));
        Load("PexilLobby");
        Seconds(2);
        Assert.Equal("puzzle", Search.All<CrossPromoBox>().Single().PromoIconCopy!.appTag);
        Assert.Equal(Get<Alphabet.IAlphabetsData>().GetCharactersCount(OrunAppUILang.en), Search.All<Box>().Count());
    }
}
