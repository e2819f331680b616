using static Pexil.ParentMenus.ProcessState;

namespace Pexil.ParentMenus.Tests;

/// <summary>What is decided about parents without a window.</summary>
public class ConsentTableTests : GameTest
{
    public ConsentTableTests() => TypeTable.Register(typeof(CountryServiceSettings).Assembly);

    /// <summary>A state that has its answer at once.</summary>
    private sealed class Step(string name, ProcessState answer, List<string> entered)
        : IStateStart, IWelcomeParentsState, IDateOfBirthState, IPrivacyPolicyState, INativeSelectTrueState, INativeSelectFalseState, IEndStage
    {
        public ProcessState State { get; private set; }

        public void Enter()
        {
            entered.Add(name);
            State = answer;
        }
    }

    /// <summary>What the welcome, the question for the age and that for consent come to, and which way each of the three orders goes then.</summary>
    [Theory]
    [InlineData(Allow, Allow, Allow, "age yes", "age policy yes", "age policy yes")]
    [InlineData(Allow, Allow, DoNotAllow, "age yes", "age policy no", "age policy")]
    [InlineData(Allow, Allow, Fail, "age yes", "age policy", "age policy")]
    [InlineData(Allow, DoNotAllow, Allow, "age", "age no", "age")]
    [InlineData(Allow, Fail, Allow, "age", "age", "age")]
    [InlineData(Fail, Allow, Allow, "", "", "")]
    [InlineData(Process, Allow, Allow, null, null, null)]
    public void Only_a_yes_counts_as_one(ProcessState welcome, ProcessState age, ProcessState policy, params string?[] ways)
    {
        for (var order = 0; order < 3; order++)
        {
            var entered = new List<string>();
            Step Make(string name, ProcessState answer = Finish) => new(name, answer, entered);
            Step start = Make("start"), hello = Make("welcome", welcome), birth = Make("age", age), consent = Make("policy", policy), yes = Make("yes"), no = Make("no"), end = Make("end");
            IFactory<AttStateMachine> factory = order switch
            {
                0 => new MVP1Factory(start, yes, hello, birth, end),
                1 => new MVP2Factory(start, consent, no, yes, hello, birth, end),
                _ => new MVP3Factory(start, consent, yes, hello, birth, end),
            };
            var flow = factory.Create();
            var told = new List<IAttState>();
            flow.StateChanged += _ => throw new InvalidOperationException("as the test asks");
            flow.StateChanged += told.Add;
            while (flow.CanMoveNext()) Assert.True(flow.TryMoveNext().Changed);
            Assert.Equal(new(flow.CurrentState, false), flow.TryMoveNext());
            Assert.Equal(ways[order] is { } way ? $"start welcome {way} end".Replace("  ", " ") : "start welcome", string.Join(' ', entered));
            Assert.Equal(entered.Count - 1, told.Count);
        }
    }

    [Theory]
    [InlineData("de-DE", 16)]
    [InlineData("fr-FR", 15)]
    [InlineData("es-ES", 14)]
    [InlineData("en-US", 13)]
    [InlineData("en", 13)]
    public void Each_country_has_an_age_from_which_one_may_agree(string locale, int age)
    {
        Device.Locales = [locale];
        var accepted = new CountryAcceptAge();
        Assert.Equal((false, true), (accepted.Accept(age - 1), accepted.Accept(age)));
    }

    /// <summary>The engine's own service of remote values, which knows a country.</summary>
    private sealed class CountryClient(string country) : IRemoteConfig
    {
        public event Action<IRemoteConfig>? Updated;

        public bool IsInitialized => ProviderState == ProviderState.Initialized;
        public ProviderState ProviderState { get; private set; }
        public Source Source => Source.EngineConfig;
        public void Update() { }

        public void Finish()
        {
            ProviderState = ProviderState.Initialized;
            Updated?.Invoke(this);
        }

        public (string, bool) GetString(AnalyticsKey key, string or, bool cache) => key.ToStringWithoutStore() == "country" ? (country, true) : (or, false);
        public (int, bool) GetInteger(AnalyticsKey key, int or, bool cache) => (or, false);
        public (float, bool) GetFloat(AnalyticsKey key, float or, bool cache) => (or, false);
        public (bool, bool) GetBool(AnalyticsKey key, bool or, bool cache) => (or, false);
        public string[] GetKeys() => [];
    }

    [Theory]
    [InlineData("en", "FR", 15)]
    [InlineData("de-DE", "FR", 16)]
    [InlineData("en", "", 13)]
    public void Where_the_device_names_no_country_the_remote_values_may(string locale, string country, int age)
    {
        Device.Locales = [locale];
        var client = new CountryClient(country);
        RemoteConfigServiceLocator.Register(client);
        RemoteConfigBootstrap.Configure();
        var early = new CountryAcceptAge();
        client.Finish();
        foreach (var accepted in (CountryAcceptAge[])[early, new()])
            Assert.Equal((false, true), (accepted.Accept(age - 1), accepted.Accept(age)));
    }

    /// <summary>What a web service answers, and what stays of it.</summary>
    [Theory]
    [InlineData(200, """{ "ip": "192.0.2.1", "country_code": "DE" }""", "DE")]
    [InlineData(200, """{ "country_code": "XK" }""", null)]
    [InlineData(200, """{ "country_code": "276" }""", null)]
    [InlineData(200, """{ "country": "DE" }""", null)]
    [InlineData(200, "<html>", null)]
    [InlineData(503, """{ "country_code": "DE" }""", null)]
    public void A_country_that_was_found_once_stays_for_good(int status, string answer, string? kept)
    {
        Device.Locales = ["en"];
        var log = new ReportLog();
        LoggerKernel.RegisterTarget(log);
        using var server = new LoopbackServer();
        server.Files["/where"] = [new(status, answer)];
        Asset("settings/CountryServiceSettings.json", $$"""{ "type": "CountryServiceSettings", "Address": "{{server.Address}}where" }""");
        for (var start = 1; start <= 2; start++)
        {
            var accepted = new CountryAcceptAge();
            var asked = kept is null ? start : 1;
            WaitFor(() => log.Entries.Count(e => e.Source == typeof(IpapiCountryCode)) == asked);
            Assert.Equal((kept, kept is null, asked), (LocalPrefs.GetBy("tk_country_ippi"), accepted.Accept(13), server.Requests.Count));
        }
    }
}
