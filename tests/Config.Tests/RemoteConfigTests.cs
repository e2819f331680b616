namespace Pexil.Config.Tests;

public class RemoteConfigTests : ConfigTest
{
    private static readonly AnalyticsKey Number = new AppAnalyticsKey("gp", "number");
    private static readonly AnalyticsKey Flag = new AppAnalyticsKey("gp", "flag");

    private static void Configure(TimeSpan cacheExpiration = default)
    {
        CloudRemoteConfigBootstrap.Configure(cacheExpiration);
        RemoteConfigBootstrap.Configure();
        CloudServicesBootstrap.Configure();
    }

    // A busy computer may take long over its first request; only the server that never answers in time is cut short.
    private void Document(string address, string shipped = "{}", double limit = 30) => Asset("settings/RemoteDocument.json",
        $$"""{ "type": "RemoteDocumentSettings", "Address": "{{address}}", "TimeLimit": {{limit.ToString(System.Globalization.CultureInfo.InvariantCulture)}}, "Shipped": {{shipped}} }""");

    private static void WaitForValues() => WaitFor(() => RemoteConfig.IsInitialized);

    /// <summary>A server of one document, or one that never comes to its end.</summary>
    private static LoopbackServer Serve(string? document)
    {
        var server = new LoopbackServer();
        server.Files["/"] = [document is null ? new(200, new byte[2], MillisecondsPerByte: 60_000) : new(200, document)];
        return server;
    }

    [Fact]
    public void Reads_answer_at_once_whatever_the_network_does()
    {
        using (var server = Serve("""{ "app_gp_number": 7, "app_gp_flag": true, "app_gp_comma": "0,5", "app_gp_day": "2026-01-02T03:04:05" }"""))
        {
            Document(server.Address);
            Assert.Equal(3, RemoteConfig.GetInteger(Number, 3));
            var order = "";
            RemoteConfig.Initialized += () => order += "initialized ";
            RemoteConfig.ClientInitialized += source => order += source;
            RemoteConfig.Follow(source => order += $", later {source}");
            RemoteConfig.Follow(_ => order += ", somebody who has gone")();
            Configure();
            Assert.Equal((3, false), (RemoteConfig.GetInteger(Number, 3), RemoteConfig.IsInitialized));
            WaitForValues();
            Assert.Equal("initialized CloudRemoteConfig", order);
            Frames();
            Assert.Equal("initialized CloudRemoteConfig, later CloudRemoteConfig", order);
            Assert.Equal((7, true, 1f), (RemoteConfig.GetInteger(Number, 3), RemoteConfig.GetBool(Flag), RemoteConfig.GetFloat(new AppAnalyticsKey("gp", "none"))));
            Assert.Equal((0.5f, 2f), (RemoteConfig.GetFloat(Flag, 0.5f), RemoteConfig.GetFloat(new AppAnalyticsKey("gp", "comma"), 2)));
            Assert.Equal("2026-01-02T03:04:05", RemoteConfig.GetString(new AppAnalyticsKey("gp", "day")));
        }

        // Offline the last document that worked holds.
        Restart();
        Document("http://127.0.0.1:9/");
        Configure();
        WaitForValues();
        Assert.Equal(7, RemoteConfig.GetInteger(Number));

        // Too slow, or broken: likewise.
        foreach (var body in new[] { null, "{ broken" })
        {
            Restart();
            using var server = Serve(body);
            Document(server.Address, limit: body is null ? 0.3 : 30);
            Configure();
            WaitForValues();
            Assert.Equal(7, RemoteConfig.GetInteger(Number));
        }

        // Fetched a moment ago: nobody asks again.
        Restart();
        using (var server = Serve("""{ "app_gp_number": 8 }"""))
        {
            Document(server.Address);
            Configure(TimeSpan.FromHours(1));
            WaitForValues();
            Assert.Equal(7, RemoteConfig.GetInteger(Number));
        }

        // Gone from the document: what was once read is still known.
        Restart();
        Document("", """{ "app_gp_other": "1" }""");
        Configure();
        WaitForValues();
        Assert.Equal(7, RemoteConfig.GetInteger(Number, out var source, 3));
        Assert.Equal(Source.CloudRemoteConfig, source);
    }

    [Fact]
    public void What_the_server_does_not_name_has_the_shipped_value()
    {
        const string Shipped = """{ "app_gp_number": "1", "app_gp_flag": "true" }""";
        // The first has the mark that some editors write.
        foreach (var document in new[] { "\uFEFF" + """{ "app_gp_number": 7, "app_gp_flag": null }""", "{}", """{ "error": "busy" }""" })
        {
            Restart();
            using var server = Serve(document);
            Document(server.Address, Shipped);
            Configure();
            WaitForValues();
            Assert.Equal((7, true), (RemoteConfig.GetInteger(Number), RemoteConfig.GetBool(Flag)));
        }
    }

    [Fact]
    public void The_game_starts_while_the_network_is_silent()
    {
        using var server = Serve(null);
        CopySettings();
        Document(server.Address);
        var isReady = false;
        AppState.OnInited += () => isReady = true;
        Configure();
        Start();
        Frames(8);
        Assert.Equal((true, false), (isReady, RemoteConfig.IsInitialized));
    }

    [Fact]
    public void Without_any_value_the_start_goes_on_with_defaults()
    {
        Document("ftp://example.invalid/");
        Configure();
        WaitForValues();
        Assert.Equal((5, false), (RemoteConfig.GetInteger(Number, 5), CloudServicesAnswer()));

        static bool CloudServicesAnswer() => RemoteConfig.GetKeys(Source.CloudRemoteConfig) is { Length: > 0 };
    }

    [Theory]
    [InlineData(LastFetchStatus.Success, false)]
    [InlineData(LastFetchStatus.Pending, true)]
    public void A_client_without_any_value_is_ready_only_if_some_may_still_come(LastFetchStatus status, bool isReady)
    {
        CloudPlatform.Current = new GivenRemoteValues([]) { Info = new() { Status = status } };
        Configure();
        WaitForValues();
        Assert.Equal(isReady, CloudRemoteConfigBootstrap.Initialized);
    }

    private sealed class Rules
    {
        public int Most = 1;
        public string Name = "as built";
    }

    [Fact]
    public void Options_turn_from_their_default_to_the_remote_record()
    {
        Document("");
        Asset("settings/remote/rules.json", """{ "type": "RemoteValues", "Shipped": { "app_gp_rules": "{ \"Most\": 3, \"Unknown\": 1 }" } }""");
        var source = new ConfigurationSource([new RemoteSettingsProvider()]);
        var options = new Options<Rules>(source, new AppAnalyticsKey("gp", "rules"), new() { Most = 2 });
        Assert.Equal((2, true), (options.Value!.Most, options.IsDefaultValue));
        Configure();
        WaitForValues();
        Assert.Equal((3, "as built", false), (options.Value.Most, options.Value.Name, options.IsDefaultValue));
        Assert.Contains("app_all_gp_number", Assert.Throws<KeyNotFoundException>(() => source.GetValue<Rules>(Number)).Message);
    }

    [Fact]
    public void Documents_become_records_or_leave_the_default()
    {
        ExpectReport("This is no Meeting");
        Document("", """
            { "zkv_pu_Tray": "{ \"traySettings\": [ { \"Time\": 30 }, { \"Time\": 150, \"Units\": [\"Manual\"] } ] }",
              "zkv_pu_Meeting": "{ \"UsedType\": \"Start, Game\", \"meetingSettings\": { \"Start\": { \"Units\": [\"Nobody\"] } } }" }
            """);
        Configure();
        WaitForValues();
        RemoteData.Initialize(RemoteDataDefaultValues.MeetingDefault(), RemoteDataDefaultValues.TypeCountriesDefault(), null, null);
        Assert.Equal([150f, 30f], RemoteData.GetTray!.traySettings.Select(s => s.Time));
        Assert.Equal([Unit.Manual], RemoteData.GetTray.GetUnits(200)!);
        Assert.Null(RemoteData.GetTray.GetUnits(10));
        Assert.Equal(4, RemoteData.GetMeeting!.GetSettings(ShowType.Start)!.MaxShow);
        Assert.Null(RemoteData.GetMeeting.GetSettings(RemoteData.GetMeeting.UsedType));
        Assert.Equal((CountryType.Subscription, CountryType.All), (RemoteData.GetTypeCountries!.TypeOfCountry("US"), RemoteData.GetTypeCountries.TypeOfCountry("DE")));
        Assert.Null(RemoteData.GetCrossPromo);
    }

    [Fact]
    public void A_scene_shows_the_documents_as_texts_and_reads_them_back()
    {
        Asset("scenes/Documents.json", """[ { "name": "Documents", "RemoteDataExample": {}, "RemoteDataDemo": {} } ]""");
        Load("Documents");
        Frames();
        Assert.Equal([Unit.Manual, Unit.Questionnaire], RemoteData.GetTray!.GetUnits(200)!);
        Assert.Equal((CountryType.Subscription, null), (RemoteData.GetTypeCountries!.TypeOfCountry("JP"), RemoteData.GetCrossPromo));

        var demo = Search.First<RemoteDataDemo>()!;
        demo.SerializationMeeting();
        demo.SerializationTray();
        demo.SerializationTypeCountries();
        demo.SerializationCrossPromo();
        Assert.Equal(
            """{"UsedType":"Start, Game","meetingSettings":{"Start":{"MaxShow":4,"FirstShow":0,"NextShow":-1,"Units":["Questionnaire","Manual"]}}}""", demo.Meeting);
        demo.DeserializationMeeting();
        demo.DeserializationTray();
        demo.DeserializationTypeCountries();
        demo.DeserializationCrossPromo();
        Assert.Equal((-1, 150f), (demo.meeting!.GetSettings(ShowType.Start)!.NextShow, demo.tray!.traySettings[0].Time));
        Assert.Equal(("US,JP,ES,FR,CN,BR,CA", "1,7,15"), (demo.typeCountries!.SubscriptionCountries, demo.crossPromo!.Positions[Project.Pellowin]["Letters"]));
    }
}
