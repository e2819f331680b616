namespace Pexil.CrossPromo.Tests;

public class UpdaterTests : ListsTest
{
    private const string Config = Container + "app-config/release/", States = Config + "pexil/google-crosspromostate-3-", Catalogues = Config + "pexil/google-crosspromobundles-2-";

    private static int InUse => StateProvider.CurrentState.CodeVersion;

    private static string State(int version, string tag = "farm") => List(version, (UserType.NotPaying, OrunAppUILang.none, tag + ":1"));

    private int Asked(string path) => Server.Requests.Count(r => r.Path == path);

    [Fact]
    public void All_lists_come_from_the_storage_and_outlive_it()
    {
        Ship("farm");
        Server.Files[Config + "appsidentifiersstate-2.json"] = [new(200, """
            { "_codeVersion": 2, "_identifiers": [{ "_tag": "farm", "_googlePackageName": "test.example.farm" }, { "_tag": "paint", "_googlePackageName": "test.example.paint" }] }
            """)];
        Server.Files[Config + "appscountriesstate-1.json"] = [new(200, """{ "_codeVersion": 3, "_apps": [{ "_tag": "farm", "_google": ["FR"] }] }""")];
        // What a list says of its version does not count.
        Server.Files[Catalogues + "4.json"] = [new(200, Catalogue(1, "farm", "paint"))];
        Server.Files[States + "5.json"] = [new(200, List(77, (UserType.NotPaying, OrunAppUILang.none, "farm:1 paint:1")))];
        const string Versions = """ "zkv_ai_configVersion": "2", "zkv_ac_configVersion": "3", "zkv_cp_bundleConfigVersion": "4", "zkv_cp_configVersion": "5" """;
        var news = new List<int>();
        CrossPromoStateController.CrossPromoStateUpdated += state => news.Add(state.CodeVersion);
        StartWith(Versions);
        WaitFor(() => InUse == 5 && StateProvider.Bundles.CodeVersion == 4 && AppsIdentifiersContoller.instance!.TryGetAppInfoByTag("paint", out _)
            && !AppsCountriesController.instance!.IsAvailableInCountry("farm", OrunAppCountryCode.US));
        Assert.Equal(4, Server.Requests.Count);

        // The next start finds all of it on the device.
        Server.Files.Clear();
        StartWith(Versions);
        Assert.Equal(("paint", 5), (string.Join(' ', StateProvider.CurrentState.ValidTags), InUse));
        Assert.Equal("google-prefab-paint-banner-a-1-en", CrossPromoStateController.instance!.GetBannerBundleName("paint", OrunAppUILang.en));
        Frames(20);
        Assert.Equal(4, Server.Requests.Count);
    }

    [Fact]
    public void The_list_in_use_stays_until_a_whole_one_has_come()
    {
        Ship("farm", (UserType.NotPaying, OrunAppUILang.none, "farm:1"));
        Server.Files[States + "2.json"] =
        [
            new(404), new(500), new(200), new(200, "{ broken"), new(200, new byte[99], Length: 1 << 30),
            new(200, """{ "error": "busy" }"""), new(200, List(2, (UserType.NotPaying, OrunAppUILang.none, Apps(501)))), new(200, State(2)),
        ];
        StartWith(""" "zkv_cp_configVersion": "2", "zkv_cp_bundleRequestDelay": "4" """);
        for (var failures = 1; failures <= 7; failures++)
        {
            WaitFor(() => Asked(States + "2.json") == failures);
            Seconds(2);
            Assert.Equal((1, failures, "farm"), (InUse, Asked(States + "2.json"), string.Join(' ', StateProvider.CurrentState.ValidTags)));
        }

        WaitFor(() => InUse == 2);
        Seconds(10);
        Assert.Equal(8, Asked(States + "2.json"));

        static string Apps(int count) => string.Join(' ', Enumerable.Range(0, count).Select(i => $"farm{i}:1"));
    }

    [Fact]
    public void A_list_without_apps_ends_all_promotion_and_one_without_its_list_is_none()
    {
        Ship("farm", (UserType.NotPaying, OrunAppUILang.none, "farm:1"));
        Server.Files[Catalogues + "2.json"] = [new(200, """{ "bundles": [] }""")];
        Server.Files[States + "2.json"] = [new(200, """{ "priorities": [] }""")];
        const string Versions = """ "zkv_cp_configVersion": "2", "zkv_cp_bundleConfigVersion": "2" """;
        StartWith(Versions);
        WaitFor(() => InUse == 2 && StateProvider.Bundles.CodeVersion == 2);
        StartWith(Versions);
        Assert.Equal((2, 2, 0), (InUse, StateProvider.Bundles.CodeVersion, StateProvider.CurrentState.ValidTags.Count));

        // As an earlier version of the game may have kept it.
        File.WriteAllText(CrossPromo.State.Address.LocalUri, """{ "codeVersion": 2 }""");
        StartWith();
        Assert.Equal((1, 2), (InUse, StateProvider.Bundles.CodeVersion));
    }

    [Fact]
    public void A_long_catalogue_can_be_read_again_at_the_next_start()
    {
        // Written by the device it is several times as long.
        Ship("farm", (UserType.NotPaying, OrunAppUILang.none, "farm:1"));
        var versions = string.Join(',', Enumerable.Range(0, 6).Select(i =>
            $$"""{"appVersion":"{{i}}.0.0","icoBundleCode":"a-1","bannerBundleCode":"a-1","languages":[{{string.Join(',', Enumerable.Range(1, 60))}}]}"""));
        Server.Files[Catalogues + "2.json"] = [new(200, $$"""{"bundles":[{{string.Join(',', Enumerable.Range(0, 500).Select(i => $$"""{"appTag":"farm{{i}}","versions":[{{versions}}]}"""))}}]}""")];
        StartWith(""" "zkv_cp_bundleConfigVersion": "2" """);
        WaitFor(() => StateProvider.Bundles.CodeVersion == 2);
        StartWith();
        Assert.Equal(2, StateProvider.Bundles.CodeVersion);
    }

    [Fact]
    public void The_storage_gives_the_version_that_counts_now()
    {
        Ship("farm", (UserType.NotPaying, OrunAppUILang.none, "farm:1"));
        StartWith();
        var values = new Dictionary<string, string> { ["zkv_ss_ovhUrl"] = Server.Address + "v1/" };
        CloudPlatform.Current = new GivenRemoteValues(values);
        var updater = new StateUpdater();
        updater.Updated += made => StateProvider.CurrentState = made;
        foreach (var version in new[] { 7, 9, 12 }) Server.Files[$"{States}{version}.json"] = [new(200, State(version))];

        // Nobody says anything, or nothing useful.
        Announce(null);
        Announce("0");
        Announce("-3");
        Announce("1");
        Assert.Empty(Server.Requests);

        // An older one counts too.
        Announce("12");
        WaitFor(() => InUse == 12);
        Announce("9");
        Announce("9");
        WaitFor(() => InUse == 9);
        Assert.Equal(1, Asked(States + "9.json"));

        // A version that is taken back while it comes does no harm; neither does one that another overtakes.
        Server.Files[States + "13.json"] = [new(200, State(13))];
        Announce("13");
        Announce("9");
        Assert.False(updater.ProcessingUpdate);
        Announce("13");
        Announce("7");
        WaitFor(() => InUse == 7);
        WaitFor(() => Asked(States + "13.json") == 2);
        Seconds(1);
        Assert.Equal(7, InUse);

        // All apps may share a list.
        values["zkv_cp_useSharedConfig"] = "true";
        Server.Files[Config + "google-crosspromostate-3-20.json"] = [new(200, State(20))];
        Announce("20");
        WaitFor(() => InUse == 20);

        void Announce(string? version)
        {
            if (version is not null) values["zkv_cp_configVersion"] = version;
            updater.UpdateRemoteConfigData(Source.NoSource);
        }
    }

    [Fact]
    public void Storages_and_failures_have_short_labels()
    {
        StartWith();
        const string Own = "8d21b64fa03c4e59971e5cb20a7f6d38";
        foreach (var (address, label) in new (string?, string)[]
        {
            ($"https://storage.gra.cloud.example/v1/AUTH_{Own}/files/a", "OVH_gra_Vemo"),
            ("https://storage.gra.cloud.example/v1/AUTH_0123456789/files/a", "OVH_gra_01234"),
            ("https://files.example/v1/AUTH_abc/a", "OVH_files_abc"),
            ("https://files.example/v1/AUTH_abc", "Unknown"),
            ("https://files.example/v1/AUTH_/a", "Unknown"),
            ("https://files.example/a b/AUTH_abc/a", "Unknown"),
            ("storage.gra.cloud.example/v1/AUTH_abc/a", "Unknown"),
            ("files", "Unknown"), ("", "Unknown"), (null, "Unknown"),
        })
            Assert.Equal(label, CrossStorageUtils.GetStorageTypeFromUrl(address));
        Assert.Equal("OVH_127.0_Vemo", CrossStorageUtils.GetCurrentStorageType());

        Device.IsOnline = true;
        Assert.Equal(["404NotFound", "500InternalServerError", "0EmptyResponceBody", "0Exception", "0Unknown", "0UnidentifiedError"], new[]
        {
            (404, "anything"), (500, ""), (0, "Response has empty body"), (0, "Failed. Exception message: x"), (0, ""), (0, "x"),
        }.Select(f => CrossStorageUtils.ParseErrorFromServerResponse(f.Item1, f.Item2)));
        Device.IsOnline = false;
        Assert.Equal("0NoInternet", CrossStorageUtils.ParseErrorFromServerResponse(0, ""));
    }
}
