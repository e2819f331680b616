namespace Pexil.CrossPromo.Tests;

public class CatalogueTests : ListsTest
{
    private static AppBundleInfo Farm(string json) => Bundles.CreateFromString($$"""{ "bundles": [{{json}}] }""", cacheContent: false)!.GetBundleWithTag("farm")!;

    [Fact]
    public void Names_of_packs_are_taken_apart()
    {
        foreach (var (name, tag, kind, code, revision, language, shown) in new (string, string, string, string, int, OrunAppUILang, string)[]
        {
            ("google-prefab-farm-ico-x-3-ru", "farm", "farm-ico", "x-3", 3, OrunAppUILang.ru, "farm-ico-x-3-ru"),
            ("google-prefab-farm-ico-x-3-ru.pack", "farm", "farm-ico", "x-3", 3, OrunAppUILang.ru, "farm-ico-x-3-ru.pack"),
            ("google-prefab-farm-banner-a-abc-engb", "farm", "farm-banner", "a-abc", 0, OrunAppUILang.enGB, "farm-banner-a-abc-engb"),
            ("farm", "farm", "farm", "", -1, OrunAppUILang.none, "farm"),
            ("", "", "", "", -1, OrunAppUILang.none, ""),
        })
        {
            Assert.Equal((tag, kind, shown), (StringUtils.GetAppTag(name), StringUtils.GetAppTagAndBundleType(name), StringUtils.GetAnalyticsBundleName(name)));
            Assert.Equal((code, revision, language),
                (StringUtils.GetBundleVersion(name), StringUtils.GetBundleRevisionFromBundleName(name), StringUtils.GetLangFromBundleName(name)));
        }

        // Tags that hold the name of a kind should not be given, but they do no harm.
        Assert.Equal(["u", ""], ((string[])["google-prefab-unicorn-ico-a-1-en", "google-prefab-icons-ico-a-1-en"]).Select(StringUtils.GetAppTag));
        Assert.Equal("google-prefab-icons-ico-a-1-en", StringUtils.GetBundleNameWithoutAppTag("google-prefab-icons-ico-a-1-en"));

        Assert.Equal([3, 0, -1, -1, -1], ((string[])["x-3", "x-abc", "x", "-3", ""]).Select(StringUtils.GetBundleRevisionFromBundleCode));
        Assert.Equal("cp_loader_farm-ico-ru", StringUtils.GetBundleLoaderObjectName("google-prefab-farm-ico-x-3-ru"));
        Assert.Equal("google-prefab-#-ico-x-3-ru", StringUtils.GetBundleNameWithoutAppTag("google-prefab-farm-ico-x-3-ru"));
        Assert.Equal(("farm-ico-engb", "farm-banner-en"), (StringUtils.GetIconObjName("farm", OrunAppUILang.enGB), StringUtils.GetBannerObjName("farm", OrunAppUILang.en)));
    }

    [Fact]
    public void Revisions_say_what_a_pack_may_bring() =>
        Assert.Equal([(true, false), (true, true), (false, false), (false, false), (false, false)],
            new[] { 1, 2, 0, 3, -1 }.Select(r => (PromoBundleRevisions.IsRevisionSupported(r), PromoBundleRevisions.DoesRevisionSupportScenario(r))));

    [Fact]
    public void An_app_shows_the_packs_made_for_this_version_of_the_game()
    {
        foreach (var (game, versions, expected) in new (string, string[], string)[]
        {
            ("2.5.1", ["1.0.0", "2.1.0", "2.0", "3.0.0"], "b-1"),
            ("2.5.1.77", ["2.5.1", "2.5.1"], "a-1"),
            ("2.5", ["2.5.0", "2.4.9"], "b-1"),
            ("dev", ["1.0.0", "0.0.0", "soon"], "b-1"),
            ("1.0.0", ["1.0.1"], ""),
            ("1.0.0", [], ""),
        })
        {
            StartWith();
            Device.AppVersion = game;
            var entries = versions.Select((v, i) => $$"""{ "appVersion": "{{v}}", "icoBundleCode": "{{(char)('a' + i)}}-1" }""");
            Assert.Equal(expected, Farm($$"""{ "appTag": "farm", "versions": [{{string.Join(',', entries)}}, null] }""").IcoBundleCode);
        }
    }

    [Fact]
    public void Only_a_whole_entry_of_a_known_app_is_used()
    {
        Asset("data/svc-dynamic-links/appsidentifiersstate-2.json", """
            { "_codeVersion": 1, "_identifiers": [{ "_tag": "farm", "_googlePackageName": "test.example.farm" }, { "_tag": "paint" }, { "_tag": "../farm", "_googlePackageName": "x" }] }
            """);
        StartWith();
        foreach (var (tag, icon, banner, languages, expected) in new[]
        {
            ("farm", "a-1", "a-1", "[1, 2]", true),
            ("farm", "a-3", "a-1", "[1]", false),
            ("farm", "", "a-1", "[1]", false),
            ("farm", "a-1", "../a-1", "[1]", false),
            ("farm", "a-1", "a-1", "[]", false),
            ("farm", "a-1", "a-1", "null", false),
            ("paint", "a-1", "a-1", "[1]", false),
            ("puzzle", "a-1", "a-1", "[1]", false),
            ("../farm", "a-1", "a-1", "[1]", false),
        })
        {
            var catalogue = Bundles.CreateFromString($$"""
                { "bundles": [null, { "appTag": "{{tag}}", "versions": [{ "appVersion": "1.0.0", "icoBundleCode": "{{icon}}", "bannerBundleCode": "{{banner}}", "languages": {{languages}} }] }] }
                """, cacheContent: false)!;
            Assert.Equal(expected, catalogue.GetBundleWithTag(tag)!.ItemIsValid);
        }

        var farm = Farm("""{ "appTag": "farm", "versions": [{ "appVersion": "1.0.0", "icoBundleCode": "X-1", "bannerBundleCode": "b-1", "languages": [1] }] }""");
        Assert.Equal(("google-prefab-farm-ico-x-1-engb", "google-prefab-farm-banner-b-1-ru"), (farm.GetIconBundleName(OrunAppUILang.enGB), farm.GetBannerBundleName(OrunAppUILang.ru)));
        Assert.Equal((true, false), (farm.IsLanguageAvailable(OrunAppUILang.en), farm.IsLanguageAvailable(OrunAppUILang.ru)));
        Assert.Equal("", new Bundles().GetBannerBundleName("farm", OrunAppUILang.en));

        // The device is asked anew each time.
        Assert.False(farm.IsInstalled);
        Device.InstalledApps = new HashSet<string> { "test.example.farm" };
        Assert.True(farm.IsInstalled);
    }

    [Fact]
    public void Apps_are_offered_in_the_countries_of_their_store()
    {
        Asset("data/svc-dynamic-links/appscountriesstate-1.json", """
            { "_codeVersion": 1, "_apps": [
              { "_tag": "some", "_google": ["US", "GB", null] }, { "_tag": "some", "_google": ["FR"] }, { "_tag": "number", "_google": ["250"] },
              { "_tag": "but", "_google": ["UN", "US"] }, { "_tag": "nowhere", "_google": ["UN"] }, { "_tag": "unreadable", "_google": ["XX"] }, { "_tag": "all" }, null, {}] }
            """);
        StartWith();
        var countries = AppsCountriesController.instance!;
        OrunAppCountryCode[] asked = [OrunAppCountryCode.US, OrunAppCountryCode.FR, OrunAppCountryCode.UN];
        Assert.Equal(["some: US UN", "number: FR UN", "but: FR UN", "nowhere: ", "unreadable: UN", "all: US FR UN", "unlisted: US FR UN", ": "],
            ((string[])["some", "number", "but", "nowhere", "unreadable", "all", "unlisted", ""])
                .Select(tag => $"{tag}: {string.Join(' ', asked.Where(c => countries.IsAvailableInCountry(tag, c)))}"));
    }
}
