namespace Pexil.CrossPromo.Tests;

public class ListSettingsTests : ListsTest
{
    private void StartWithValue(string key, string value) => StartWith($"\"zkv_cp_{key}\": \"{value}\"");

    [Fact]
    public void Texts_of_keys_and_values_give_what_can_be_read()
    {
        foreach (var (text, expected) in new (string?, string)[]
        {
            (null, ""), ("", ""), ("alone, x=, a=b=c", ""),
            (" load = 3 0 ,delete=5", "load:30 delete:5"),
            ("load=1,,Load=2,load=3", "load:3 Load:2"),
        })
            Assert.Equal(expected, string.Join(' ', CPRemoteSettings.ParseStringValue(text).Select(v => $"{v.Key}:{v.Value}")));

        bool? Flag(string? text) => CPRemoteSettings.TryParseBool(text, out var value) ? value : null;
        Assert.Equal([true, false, true, false, null, null, null], ((string?[])["TRUE", " false", "1", "0", "2", "", null]).Select(Flag));

        FloatInterval? Interval(string? text) => CPRemoteSettings.TryParseInterval(text, out var value) ? value : null;
        Assert.Equal([new(2, 5), new(2, 5), new(0.5f, 0.5f), new(3, 3), null, null, null, null],
            ((string?[])["2-5", "5-2", "0.5", "-3", "1-2-3", "a-2", "NaN", ""]).Select(Interval));
    }

    [Fact]
    public void Icons_count_as_seen_as_the_remote_value_says()
    {
        foreach (var (text, expected) in new (string, (float, float, CPIconRemoteSettings.BoundsType, bool))[]
        {
            ("", (0.5f, 1, CPIconRemoteSettings.BoundsType.Visual, false)),
            ("percents=0,minTime=2.5,bounds=Collider", (0, 2.5f, CPIconRemoteSettings.BoundsType.Collider, false)),
            ("percents=250,minTime=soon,bounds=collider,testDrawBounds=1", (1, 1, CPIconRemoteSettings.BoundsType.Visual, true)),
            ("bounds=0", (0.5f, 1, CPIconRemoteSettings.BoundsType.Collider, false)),
        })
        {
            StartWithValue("iconAnalytics", text);
            Assert.False(CPIconRemoteSettings.enableVisibilityAnalytics);
            Device.IsDevelopment = true;
            CPIconRemoteSettings.ParseAnalyticsKey();
            Assert.Equal(expected, (CPIconRemoteSettings.visibilityProportion, CPIconRemoteSettings.visibilityMinTime,
                CPIconRemoteSettings.visibilityBoundsType, CPIconRemoteSettings.enableTestDrawBounds));
            Assert.Equal(expected.Item1 > 0, CPIconRemoteSettings.enableVisibilityAnalytics);
        }

        StartWithValue("iconAnalytics", "testDrawBounds=1");
        Device.IsDevelopment = false;
        CPIconRemoteSettings.ParseAnalyticsKey();
        Assert.False(CPIconRemoteSettings.enableTestDrawBounds);
    }

    [Fact]
    public void Icons_and_banners_move_as_the_remote_values_say()
    {
        foreach (var (text, intro, change, background, pause, isTied, proportion) in new (string, bool, FloatInterval, bool, FloatInterval, bool, float)[]
        {
            ("", true, new(0.5f, 0.5f), true, new(1, 3), true, 0.2f),
            ("intro=false,bckgDelay=2-5,switchDelay=9", false, new(0.5f, 0.5f), true, new(2, 5), true, 0.2f),
            ("intro=true,bckg=false,switchDelay=2,bckgDelay=9", true, new(0.5f, 0.5f), false, new(1, 3), true, 0.2f),
            ("switchDelay=2,tieToVisibility=true,percents=0", true, new(2, 2), true, new(1, 3), true, 0.01f),
            ("tieToVisibility=false,percents=50", true, new(0.5f, 0.5f), true, new(1, 3), false, 0.2f),
        })
        {
            StartWithValue("iconAnimation", text);
            var settings = CPAnimRemoteSettings.iconSettings;
            Assert.Equal((intro, change, background, pause), (settings.useIntro, settings.switchDelay, settings.useBckg, settings.bckgDelay));
            Assert.Equal((isTied, proportion), (CPAnimRemoteSettings.tieIconAnimToVisibility, CPAnimRemoteSettings.visibilityProportion));
        }

        StartWithValue("bannerAnimation", "intro=0,percents=50");
        Assert.Equal((false, true), (CPAnimRemoteSettings.bannerSettings.useIntro, CPAnimRemoteSettings.bannerSettings.useBckg));
        Assert.Equal(0.2f, CPAnimRemoteSettings.visibilityProportion);
    }

    [Fact]
    public void Values_that_came_once_hold_at_the_next_start_without_them()
    {
        StartWithValue("shiftingValue", "7");
        Assert.Equal((7, 300, "test_zkv_cp_showBundleStorage"),
            (CPRemoteSettings.GetShiftingValue(), CPRemoteSettings.GetBundleRequestDelayValue(), CPRemoteSettings.ShowBundleStorageKey.ToStringWithoutStore()));
        // A server that fails is not asked in every frame.
        StartWithValue("bundleRequestDelay", "-5");
        Assert.Equal(1, CPRemoteSettings.GetBundleRequestDelayValue());
        // Values that come after the first use are read too, before anybody asks.
        StartWithValue("positionScroll", "100");
        StartWith();
        Assert.Equal((7, 100), (CPRemoteSettings.GetShiftingValue(), CPRemoteSettings.GetPositionScrollValue()));
    }

    [Fact]
    public void Preferences_read_back_and_a_flag_is_true_for_1_alone()
    {
        StartWith();
        string flag = CPLocalPrefs.CreateKey("flag"), time = CPLocalPrefs.CreateKey("time");
        Assert.Equal(("zkv.cp.flag", true), (flag, CPLocalPrefs.GetBool(flag, true)));
        CPLocalPrefs.SetBool(flag, true);
        Assert.True(CPLocalPrefs.GetBool(flag));
        CPLocalPrefs.SetInt(flag, 2);
        Assert.False(CPLocalPrefs.GetBool(flag, true));
        Assert.Equal(default, CPLocalPrefs.GetTimeOffset(time));
        CPLocalPrefs.SetCurrentTimeOffset(time);
        Assert.InRange((Clock.UtcNow - CPLocalPrefs.GetTimeOffset(time)).TotalSeconds, 0, 60);
        CPLocalPrefs.DeleteKey(time);
        Assert.Null(CPLocalPrefs.GetString(time));
    }

    [Fact]
    public void A_settings_file_says_what_is_logged_and_without_one_the_defaults_hold()
    {
        StartWith();
        var settings = PromoSettings.GetPromoSettings();
        Assert.Equal((60, 120, false), (settings.loadNewLangDelay, settings.unloadUnusedPromoDelay, settings.promoUsageLog.analytics.enabled));

        Asset("settings/PromoSettings_android_google.json", """
            { "type": "PromoSettings", "loadNewLangDelay": 5, "logMessages": true, "promoUsageLog": { "analytics": { "_enabled": true }, "animation": { "_drawIconBoundingBox": true } } }
            """);
        StartWith();
        settings = PromoSettings.GetPromoSettings();
        Assert.Equal((5, true, false), (settings.loadNewLangDelay, settings.promoUsageLog.analytics.enabled, settings.promoUsageLog.animation.drawIconBoundingBox));
        settings.logMessages = false;
        Assert.False(settings.promoUsageLog.analytics.enabled);
    }

    [Fact]
    public void How_many_downloads_came_is_told_roughly() =>
        Assert.Equal(["100%", "0%", "[30, 40)%", "[10, 20)%", "(0, 10)%", "[90, 100)%", "unknown", "unknown", null],
            new[] { (10, 10), (10, 0), (10, 3), (10, 1), (100, 1), (3, 4), (0, 2), (-1, 2), (0, 0) }.Select(c => CPBundleLoadingAnalytics.SuccessRate(c.Item1, c.Item2)));

    [Fact]
    public void Downloads_are_counted_over_the_runs()
    {
        StartWith();
        CPBundleLoadingAnalytics.IncreaseBundlesToLoadCounter();
        CPBundleLoadingAnalytics.IncreaseBundlesToLoadCounter();
        CPBundleLoadingAnalytics.SendSuccessfulLoadAnalytics("google-prefab-farm-ico-a-1-en", 1, "server", "fast");
        StartWith();
        Assert.Equal((2, 1), Counters());
        CPBundleLoadingAnalytics.SendAnalyticsFromPreviousSession();
        Assert.Equal((0, 0), Counters());

        static (int, int) Counters() =>
            (CPLocalPrefs.GetInt(CPBundleLoadingAnalytics.BundlesToLoadCounterKey), CPLocalPrefs.GetInt(CPBundleLoadingAnalytics.DownloadedBundlesCounterKey));
    }

    [Fact]
    public void Events_need_a_name_and_parameters()
    {
        StartWith();
        var sent = new List<string>();
        AnalyticsServiceLocator.Register(new Client(sent), null);
        AnalyticsServiceBootstrap.Configure();
        CPAnalytics.SendEvent("", new() { ["a"] = 1 });
        CPAnalytics.SendEvent(CPAnalytics.IconEvent, []);
        CPAnalytics.SendEvent(CPAnalytics.IconEvent, null);
        CPAnalytics.SendEvent(CPAnalytics.IconEvent, new() { ["action"] = "touch", ["tag"] = null });
        Assert.Equal(["zkv_goo_cp_icon action:touch tag:"], sent);
    }

    [Fact]
    public void A_tag_can_be_silenced()
    {
        var heard = new ReportLog();
        Context.StartProject(new LoggerAssetInstaller(), new LoggerFilterAssetInstaller { EnablePromoStateFilter = true, EnableLoadingBundlesFilter = true });
        LoggerKernel.RegisterTarget(heard);
        foreach (var tag in (string?[])["CrossPromoBundlesLog", "CrossPromoStateLog", "LoadingBundlesLog", "PromoUsageLogAnimation", null])
            LogFactory.Create(GetType(), tag).Error("x");
        Assert.Equal(["CrossPromoBundlesLog", "PromoUsageLogAnimation", null], heard.Entries.Select(e => e.Tag));
    }

    private sealed class Client(List<string> sent) : IAnalyticsClient
    {
        public void Initialize() { }
        public void TrackEvent(IAnalyticsEvent analyticsEvent) { }
        public void TrackEvent(string eventName, IDictionary<string, object?> parameters) =>
            sent.Add($"{eventName} {string.Join(' ', parameters.Select(p => $"{p.Key}:{p.Value}"))}");
    }
}
