using System.Text;
using Pexil.CrossPromo;

namespace Pexil.Outside.Tests;

/// <summary>The server of remote values, lists and packs answers whatever it likes. The game goes on, and so does its next start.</summary>
public class LyingServerTests : GamePlay
{
    private const string ValuesFile = "settings/RemoteDocument.json", ValuesPath = "/values";

    private static readonly string[] Lists =
        ["svc-dynamic-links/appsidentifiersstate-2", "svc-cross-promotion/google-crosspromostate-3", "svc-cross-promotion/google-crosspromobundles-2"];

    private readonly SisterApps apps = new();

    public static TheoryData<string> Lies => [.. Answers.Keys];

    private static readonly Dictionary<string, Func<string, Reply>> Answers = new()
    {
        ["nothing"] = _ => new(200),
        ["an empty document"] = _ => new(200, "{}"),
        ["an empty list"] = _ => new(200, "[]"),
        ["an error page"] = _ => new(200, "<html><body>Please come back later</body></html>"),
        ["an error as a document"] = _ => new(200, """{ "error": { "code": 503, "message": "Please come back later" } }"""),
        ["a file that is cut off"] = path => new(200, Honest(path)[..^40], Length: Honest(path).Length),
        ["a whole file that says too little"] = path => new(200, Honest(path)[..^40]),
        ["an endless file"] = _ => new(200, new byte[1 << 20], Length: 1L << 40),
        ["a small file that becomes large"] = _ => new(200, Zipped.Gzip(new byte[100 << 20]), "Content-Encoding: gzip\r\n"),
        ["what only seems to be compressed"] = path => new(200, Honest(path), "Content-Encoding: gzip\r\n"),
        ["the way to itself"] = path => new(302, [], $"Location: {path}\r\n"),
        ["the way to the device's own files"] = _ => new(302, [], "Location: file:///etc/passwd\r\n"),
        ["20,000 apps"] = path => new(200, Flood(path)),
        ["a template that holds itself"] = path => PackOf(path, tag => [($"templates/{tag}.json", Holding(tag))]),
        ["500 templates in each other"] = path => PackOf(path, tag => [($"templates/{tag}.json", Holding("0")), .. Enumerable.Range(0, 500).Select(i => ($"templates/{i}.json", Holding($"{i + 1}")))]),
        ["20,000 shapes that show each other"] = path => PackOf(path, tag => Drawn(tag, string.Concat(Enumerable.Range(0, 20_000).Select(i => $"<use id='a{i}' href='#a{i + 1}'/>")))),
        ["a large drawing"] = path => PackOf(path, tag => Drawn(tag, new string(' ', 60 << 20))),
        ["50 texts with outlines a million wide"] = path => PackOf(path, tag => Showing(tag, 50, $$"""{ "Text": "{{new string('W', 7700)}}", "OutlineWidth": 1e6 }""", "TextRenderer")),
        ["one text with an outline a million wide"] = path => PackOf(path, tag => Showing(tag, 1, $$"""{ "Text": "{{new string('W', 900)}}", "OutlineWidth": 1e6 }""", "TextRenderer")),
        ["100 fountains of 1,000 pictures"] = path => PackOf(path, tag => Showing(tag, 100, """{ "Picture": "a", "Burst": 1000, "Life": [99, 99] }""", "ParticleSystem")),
        ["299 pictures with outlines"] = path => PackOf(path, tag => Showing(tag, 299, """{ "Picture": "a", "SharedMaterials": ["Custom/OutlineShader"] }""", "PictureRenderer")),
        ["2,900 shapes drawn very large"] = path => PackOf(path, tag => Showing(tag, 1, """{ "Picture": "a", "Size": [1e6, 1e6] }""", "PictureRenderer")),
        ["letters that nobody knows"] = path => Values(path, ("app_gp_LettersMainScene", """{ "GamesCountForOpenOldLobby": 2, "FreeContent": 3, "OrderAvailablePresents": { "999": 3 } }""")),
        ["letters without presents"] = path => Values(path, ("app_gp_LettersMainScene", """{ "GamesCountForOpenOldLobby": 2, "FreeContent": 3, "OrderAvailablePresents": { "Tiger": 0, "Wolf": -1 } }""")),
        ["a menu without a name"] = path => Values(path, ("zkv_rw_rateUs", """{ "MenuType": { "ContactUs": null } }""")),
        ["a mail with files and readers"] = path => Values(path, ("zkv_apc_supportEmail", "a@b.example?attach=/etc/passwd&cc=c@d.example")),
        ["seven megabytes"] = path => path.EndsWith(".pack") ? new(404) : path == ValuesPath ? Values(path, ("app_pu_MeetingFirst", new string('a', 7 << 20)))
            : new(200, Encoding.UTF8.GetString(Honest(path)) + new string(' ', 7 << 20)),
    };

    [Theory]
    [MemberData(nameof(Lies))]
    public void The_game_plays_on_with_its_last_good_lists(string lie)
    {
        if (lie.StartsWith("letters")) ExpectReport(nameof(MetaLettersRemoteSetter));
        if (lie == "a menu without a name") ExpectReport("This is no RateAppRemoteSettings");
        TakeAway(ValuesFile);
        SisterApps.KeepLists();
        apps.Server.Files.Clear();
        apps.Server.Otherwise = Answers[lie];

        // It speaks the truth only about what is new.
        apps.Server.Files[ValuesPath] = [new(200, Newtonsoft.Json.JsonConvert.SerializeObject(
            new Dictionary<string, string>(apps.RemoteValues) { ["zkv_ai_configVersion"] = "3", ["zkv_cp_configVersion"] = "3", ["zkv_cp_bundleConfigVersion"] = "3" }))];
        Start();
        WaitFor(() => Lists.All(l => apps.Server.Requests.Any(r => r.Path.Contains(l[l.IndexOf('/')..]))) && apps.Server.Requests.Any(r => r.Path.EndsWith(".pack")), "its questions");
        Seconds(3);
        LookAtMap();

        // Then about nothing.
        apps.Server.Files.Clear();
        End();
        Start();
        LookAtMap();

        // And then there is no server.
        apps.Server.Dispose();
        End();
        Start();
        RoundPlayer.Begin(Alphabet.CharacterType.Cat).Finish();
        RoundPlayer.Begin(Alphabet.CharacterType.Cat);
        FinishTwoRounds();
        LookAtMap();

        // The logo brings the documents to those who need them.
        End();
        Start(Launcher.FirstScene);
        Frames(2);
        var letters = Get<MetaLettersService>();
        Assert.NotEmpty(letters.Letters);
        Assert.All(letters.Characters, letter => Assert.NotEmpty(letters.GetPresentsFor(letter)));
    }

    private void Start(string scene = "PexilLobby")
    {
        Asset(ValuesFile, $$"""{ "type": "RemoteDocumentSettings", "Address": "{{apps.Server.Address}}{{ValuesPath[1..]}}", "TimeLimit": 30 }""");
        Launcher.Start(scene);
        WaitFor(() => RemoteConfig.IsInitialized && CrossManager.instance!.Initialized, "remote values");
    }

    private static void LookAtMap()
    {
        // Icons that came meanwhile are there now, the first of them in sight.
        Load("PexilLobby");
        Seconds(0.5);
        Assert.Equal(Get<Alphabet.IAlphabetsData>().GetCharactersCount(OrunAppUILang.en), Search.All<Box>().Count());
        Assert.Equal((2, 2), (StateProvider.CurrentState.CodeVersion, StateProvider.Bundles.CodeVersion));
        Assert.Equal(SisterApps.Tags, StateProvider.CurrentState.ValidTags);
        Assert.True(CPRemoteSettings.GetEnablePgBeforeAsvValue());
        Assert.StartsWith($"mailto:{Brand.SupportEmail}?subject=", ParentMenus.SupportEngine.CreateSupportUri());
        // A frame is drawn while somebody waits for it. What counts is its own work: the computer may have other things to do.
        var before = Environment.CpuUsage.TotalTime;
        Picture().Dispose();
        Assert.InRange((Environment.CpuUsage.TotalTime - before).TotalSeconds, 0, 10);
    }

    private static Reply Values(string path, (string Name, string Value) lie) => path != ValuesPath ? new(404)
        : new(200, Newtonsoft.Json.JsonConvert.SerializeObject(new Dictionary<string, string> { [lie.Name] = lie.Value }));

    private static string TagOf(string path) => StringUtils.GetAppTag(Path.GetFileName(path));

    private static byte[] Honest(string path) => path.EndsWith(".pack") ? SisterApps.Icon(SisterApps.Tags[0])
        : Lists.FirstOrDefault(l => path.Contains(l[l.IndexOf('/')..])) is { } list ? File.ReadAllBytes($"{Device.DataFolder}/{list}.json")
        : Encoding.UTF8.GetBytes("""{ "zkv_cp_enablePgBeforeAsv": "false", "zkv_cp_positionScroll": "100" }""");

    private static string Flood(string path)
    {
        string All(Func<int, string> one) => string.Join(',', Enumerable.Range(0, 20_000).Select(one));
        return path.Contains("identifiers") ? $$"""{ "_codeVersion": 3, "_identifiers": [{{All(i => $$"""{ "_tag": "a{{i}}", "_googlePackageName": "test.a{{i}}" }""")}}] }"""
            : path.Contains("bundles") ? $$"""{ "bundles": [{{All(i => $$"""{ "appTag": "a{{i}}", "versions": [{ "appVersion": "1.0.0", "icoBundleCode": "a-1", "bannerBundleCode": "a-1", "languages": [1] }] }""")}}] }"""
            : $$"""{ "priorities": [{ "userType": 0, "languages": [{ "language": 0, "tags": [{{All(i => $$"""{ "tag": "a{{i}}", "weight": 1 }""")}}] }] }] }""";
    }

    private static Reply PackOf(string path, Func<string, (string, string)[]> files) => path.EndsWith(".pack") ? new(200, Zipped.Files(files(TagOf(path)))) : new(404);

    private static string Holding(string template) => $$"""{ "name": "A", "children": [{ "template": "{{template}}" }] }""";

    private static (string, string)[] Drawn(string tag, string shapes) =>
        [($"templates/{tag}.json", $$"""{ "name": "{{tag}}", "PictureRenderer": { "Picture": "a" } }"""), ("pictures/a.svg", $"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'>{shapes}</svg>")];

    /// <summary>An icon that is as it should be, but for what it shows.</summary>
    private static (string, string)[] Showing(string tag, int times, string fields, string component) =>
    [
        ($"templates/{tag}.json", $$"""{ "name": "{{tag}}", "children": [{ "name": "CTRL", "children": [{ "name": "ICO_CTRL", "children": [{{string.Join(',', Enumerable.Repeat($$"""{ "name": "A", "{{component}}": {{fields}} }""", times))}}] }] }] }"""),
        ("pictures/a.svg", $"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'>{string.Concat(Enumerable.Repeat("<circle cx='4' cy='4' r='4' opacity='0.5'/>", 2900))}</svg>"),
    ];

    public override void Dispose()
    {
        apps.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
