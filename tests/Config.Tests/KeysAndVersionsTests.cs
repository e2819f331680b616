namespace Pexil.Config.Tests;

public class KeysAndVersionsTests : ConfigTest
{
    [Theory]
    [InlineData("app_goo_ad_interstitialOnly", typeof(AppAnalyticsKey), "app_goo_ad_interstitialOnly", "app_ad_interstitialOnly")]
    [InlineData("app_gp_freeContent", typeof(AppAnalyticsKey), "app_all_gp_freeContent", "app_gp_freeContent")]
    [InlineData("zkv__pu__Meeting", typeof(ZkvAnalyticsKey), "zkv_all_pu_Meeting", "zkv_pu_Meeting")]
    [InlineData("Zkv_pu_Meeting", typeof(LegacyAnalyticsKey), "Zkv_pu_Meeting", "Zkv_pu_Meeting")]
    [InlineData("one_two_three_four_five", typeof(LegacyAnalyticsKey), "one_two_three_four_five", "one_two_three_four_five")]
    public void Key_texts_are_read_and_written(string text, Type type, string full, string withoutStore)
    {
        var key = text.AsAnalyticsKey();
        Assert.IsType(type, key);
        Assert.Equal((full, withoutStore), (key.ToString(), key.ToStringWithoutStore()));
    }

    [Fact]
    public void Keys_carry_store_country_and_mode()
    {
        var key = new ZkvAnalyticsKey("ss", "");
        Assert.Equal("zkv_all_ss_unknown", key.ToString());
        Assert.Equal("test_zkv_goo_ss_unknown_US", key.SetStore().SetCountry(OrunAppCountryCode.US).MarkAsTest().ToString());
        Assert.Equal("exp_zkv_ss_unknown_US", key.MarkAsExperimental().ToStringWithoutStore());
        Assert.Equal(new AnalyticsKey("app", "a", "b"), new AppAnalyticsKey("a", "b"));
        Assert.Throws<NotSupportedException>(() => new LegacyAnalyticsKey("a").SetStore());
    }

    [Theory]
    [InlineData("2.3", "2.3.0.1", 2300001)]
    [InlineData("0.5.7", "1.5.7.1", 1507001)]
    [InlineData("1.9.99.1000", "2.0.0.0", 2000000)]
    [InlineData("1.2.3.4.5", "1.0.0.1", 1000001)]
    [InlineData("beta", "1.0.0.1", 1000001)]
    public void Versions_are_brought_into_order(string text, string version, int code) =>
        Assert.Equal((version, code), (AppInformation.GetAppVersion(text).ToString(), AppInformation.GetAppBundleCode(text)));

    [Theory]
    [InlineData("1.2", 1000)]
    [InlineData("1.9.150", 2000)]
    [InlineData("1.2.3", 1203)]
    public void Asset_codes_follow_their_own_rule(string text, int code) => Assert.Equal(code, AppInformation.GetAssetBundleCode(text));

    [Theory]
    [InlineData("en-US", "ru,en,enGB", OrunAppUILang.en)]
    [InlineData("pt-BR", "en,pt", OrunAppUILang.pt)]
    [InlineData("zh-Hans-CN", "en,zh", OrunAppUILang.zh)]
    [InlineData("zh", "en,zh", OrunAppUILang.en)]
    [InlineData("sv-SE,de-AT", "en,de", OrunAppUILang.de)]
    [InlineData("sv-SE", "en,de", OrunAppUILang.en)]
    [InlineData("", "de,en", OrunAppUILang.de)]
    public void A_first_start_speaks_what_the_device_asks_for(string locales, string offered, OrunAppUILang expected)
    {
        Device.Locales = locales.Split(',', StringSplitOptions.RemoveEmptyEntries);
        OrunAppUILang[] languages = [.. offered.Split(',').Select(Enum.Parse<OrunAppUILang>)];
        Assert.Equal(expected, SystemUtilitiesProxy.GetPreferredAppLanguage(languages, languages[0]));
    }
}
