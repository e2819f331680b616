using System.Text.RegularExpressions;

namespace Pexil.Config.Tests;

public class StartTests : ConfigTest
{
    private static AppState State => AppState.instance!;

    /// <summary>The shipped brand and its addresses are their owner's to change.</summary>
    private void CopySettingsWithBrand()
    {
        CopySettings();
        Asset("settings/PrjSettings.json", """{ "type": "PrjSettings", "brand": "VEMO", "platformSettings": { "android": { "AppStore": "google" } } }""");
        Asset("settings/Brands.json", """
            {
              "type": "BrandsData", "StorePage": "https://store.example/app",
              "Brands": { "VEMO": { "CompanyName": "Vemo Torlani Ltd", "HomeUrl": "https://vemo.example/", "SupportEmail": "support@vemo.example" } }
            }
            """);
    }

    [Fact]
    public void The_start_runs_its_hooks_in_their_frames()
    {
        var log = new List<string>();
        void Note(string what) => log.Add($"{Clock.FrameNumber}:{what}");
        AppState.AppsIdentifiersContollerInitialization += () => Note("identifiers");
        AppState.AndroidInstallReferrerServiceInitialization += () => throw new InvalidOperationException("as the test asks");
        AppState.AndroidInstallReferrerServiceInitialization += () => Note("referrer");
        AppState.InputMTInitialization += () => Note("touches");
        AppState.CrossPromoInitialization += () => Note("promo");
        AppState.OnInited += () => Note("ready");
        Start();
        Assert.False(Touches.AllowsMany);
        Frames(10);
        Assert.Equal(["1:identifiers", "2:referrer", "3:touches", "8:promo", "8:ready"], log);
        Assert.True(Touches.AllowsMany);
        Assert.Equal(1, ZkvSomeAnalytics.instance!.GameLaunchCount);
    }

    [Fact]
    public void The_language_is_chosen_kept_and_told()
    {
        Device.Locales = ["de-DE", "en-GB"];
        Start();
        Assert.Equal(("de", "de"), (State.CurrentLangStr, Texts.Language));
        Assert.False(Prefs.Has(AppState.LanguageKey));

        LanguageChangedEventArgs? heard = null;
        State.AppLanguageChanged += _ => throw new InvalidOperationException("as the test asks");
        State.AppLanguageChanged += args => heard = args;
        State.CurrentLang = OrunAppUILang.zh;
        Assert.Equal(new(OrunAppUILang.de, OrunAppUILang.zh), heard);
        Assert.Equal("zh-CN", Texts.Language);
        heard = null;
        State.CurrentLang = OrunAppUILang.zh;
        State.CurrentLang = OrunAppUILang.none;
        Assert.Null(heard);

        Restart();
        Start();
        Assert.Equal(OrunAppUILang.zh, State.CurrentLang);
        Prefs.Set(AppState.LanguageKey, "enAU");
        Prefs.Save();
        Restart();
        Start();
        Assert.Equal(OrunAppUILang.en, State.CurrentLang);
    }

    [Fact]
    public void The_container_of_views_is_made_where_there_is_none()
    {
        Start();
        Assert.Null(State.UIContainer);
        AddCamera();
        var container = State.UIContainer!;
        Assert.Equal(("UIContainer", 10f), (container.Name, container.Transform.LocalPosition.Z));
        container.Destroy();
        Assert.NotSame(container, State.UIContainer);
    }

    [Fact]
    public void A_graph_opens_a_view_only_while_no_other_is_open()
    {
        Start();
        State.UIViewMode = OrunAppUIViewMode.DummyView;
        Assert.False(State.IsShowUIView);
        Assert.True(State.ApplyStateMachineUIView());
        Assert.False(State.ApplyStateMachineUIView());
    }

    [Fact]
    public void A_brand_answers_with_its_pages_unless_others_came_from_outside()
    {
        CopySettingsWithBrand();
        Asset("settings/RemoteDocument.json", """{ "type": "RemoteDocumentSettings", "Shipped": { "zkv_apc_homeUrl": "https://other.example/", "zkv_apc_supportEmail": "" } }""");
        Start();
        Assert.Equal(("Vemo Torlani Ltd", "https://vemo.example/"), (AppConfig.GetCompanyName(), AppConfig.HomeUrl));
        CloudRemoteConfigBootstrap.Configure();
        RemoteConfigBootstrap.Configure();
        StepUntil(() => RemoteConfig.IsInitialized);
        Assert.Equal(("https://other.example/", "support@vemo.example"), (AppConfig.HomeUrl, AppConfig.SupportEmail));
        Assert.Equal("market://details?id=a.b.c&referrer=utm_source%3DPush%26utm_medium%3DAPP%26utm_campaign%3Dpexil", UriUtilities.GetAppStoreUri("a.b.c", OrunAppReferalsSource.Push));
        Assert.Throws<ArgumentException>(() => new AppBrandConfigFactory((OrunAppBrand)0).Create());

        var opened = NotePages();
        Assert.True(UriUtilities.GetAppInStore("a.b.c", OrunAppReferalsSource.Cross, OrunAppBrand.VEMO).Result);
        Assert.StartsWith("https://store.example/app?id=a.b.c&", Assert.Single(opened));
        Assert.False(UriUtilities.OpenUri("").Result);
    }

    [Fact]
    public void What_the_owner_has_entered_can_be_opened()
    {
        Start();
        const string page = @"^https?://[^\s/]\S*$";
        var brand = BrandsData.Current.Brands[AppConfig.CurrentBrand];
        (string Name, string Value, string Pattern, string Rule)[] entries =
        [
            (nameof(BrandsData.StorePage), BrandsData.Current.StorePage, @"^https?://[^\s/?][^\s?]*$", "begins with https:// and ends before '?id='"),
            (nameof(brand.HomeUrl), brand.HomeUrl, page, "begins with https://"),
            (nameof(brand.PrivacyPolicyUrl), brand.PrivacyPolicyUrl, page, "begins with https://"),
            (nameof(brand.TermsOfUseUrl), brand.TermsOfUseUrl, page, "begins with https://"),
            (nameof(brand.SupportEmail), brand.SupportEmail, @"^[\w.+'-]+@[\w.-]+$", "is one address, without a name"),
            ("prefixBundleId and shortBundleIds", AppSettings.instance.appInfo.appId, @"^[a-zA-Z0-9_-]+(\.[a-zA-Z0-9_-]+)+$", "make up an id like com.example.game"),
        ];
        var wrong = entries.Where(e => !Regex.IsMatch(e.Value, e.Pattern)).Select(e => $"{e.Name} {e.Rule}, not '{e.Value}'");
        Assert.True(!wrong.Any(), string.Join('\n', wrong));
    }

    [Theory]
    [InlineData("pat.o'brien+pexil@help.example", "pat.o'brien+pexil@help.example")]
    [InlineData("Vemo's Support <help@vemo.example>\n", "help@vemo.example")]
    [InlineData("a@b.example?attach=/etc/passwd")]
    [InlineData("a@b.example,c@d.example")]
    [InlineData("A <a@b.example>, C <c@d.example>")]
    [InlineData("a@b.example\nCc: c@d.example")]
    [InlineData("a@b.example%0ACc:c@d.example")]
    public void Mails_to_support_go_to_one_address_and_a_doubtful_one_from_outside_does_not_count(string remote, string address = "support@vemo.example")
    {
        CopySettingsWithBrand();
        CloudPlatform.Current = new GivenRemoteValues(new() { ["zkv_apc_supportEmail"] = remote });
        Start();
        CloudRemoteConfigBootstrap.Configure();
        RemoteConfigBootstrap.Configure();
        StepUntil(() => RemoteConfig.IsInitialized);
        Assert.Equal(address, AppConfig.SupportEmail);
    }

    [Fact]
    public void Scenes_are_loaded_by_their_number()
    {
        CopySettings();
        Asset("scenes/MetaLobby.json", "[]");
        Start();
        var scenes = new AppSceneManager(SceneSettings.GetSceneSettings());
        scenes.LoadScene();
        Frames(2);
        Assert.Equal(("MetaLobby", 1), (Scenes.Active.Name, scenes.loadingSceneIndex));
        Assert.Throws<ArgumentOutOfRangeException>(() => scenes.LoadScene(loadBanner: true));
    }

    [Fact]
    public void An_installation_has_a_name_once_it_was_given_one()
    {
        var told = "";
        var user = new CloudUserInfo();
        user.OnInitialized += id => told = id;
        user.Configure();
        Assert.False(user.Initialized);
        LocalPrefs.SetValue("CloudPseudoUserId", "someone");
        user.Configure();
        Assert.Equal(("someone", "someone"), (told, new CloudUserInfo().AnalyticsId));
    }
}
