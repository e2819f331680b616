using System.Text;

namespace Pexil.Config.Tests;

public class RemoteDocumentTests : RemoteFilesTest
{
    private const string Name = "appsidentifiersstate-2.json", OnServer = Container + "app-config/release/" + Name;

    private readonly ReportLog log = new();

    private string OnDevice => Path.Combine(Folder, "svc-dynamic-links", Name);

    private static AppsIdentifiersContoller Apps => AppsIdentifiersContoller.instance!;

    private static string Document(int version, string tag) =>
        $$"""{ "_codeVersion": {{version}},   "_identifiers": [{ "_tag": "{{tag}}", "_aliases": ["old-{{tag}}", "", "old-{{tag}}"], "_googlePackageName": "test.{{tag}}" }, {}, null] }""";

    private void StartAnnouncing(int version, string values = "") => StartWith($"\"zkv_ai_configVersion\": \"{version}\"{values}", fromServer: values != "");

    private static bool Knows(string tag) => Apps.TryGetAppInfoByTag(tag, out _);

    [Fact]
    public void The_newest_list_is_fetched_kept_and_outlives_a_server_that_fails()
    {
        // A first start with the game's own list: nothing is asked for.
        Asset("data/svc-dynamic-links/" + Name, Document(1, "built"));
        StartAnnouncing(1);
        Assert.True(Knows("built") && Knows("old-built"));
        Assert.Empty(Server.Requests);

        // Another version is announced. The device keeps the text as it came.
        var farm = Encoding.UTF8.GetBytes('\uFEFF' + Document(3, "farm"));
        Server.Files[OnServer] = [new(200, farm)];
        StartAnnouncing(3);
        WaitFor(() => Knows("farm"));
        Assert.Equal(farm, File.ReadAllBytes(OnDevice));
        Assert.False(Knows("built"));

        // It serves the next start without the server, also when that has promised a newer one.
        Server.Files.Clear();
        StartAnnouncing(3);
        Assert.True(Knows("farm"));
        Assert.Single(Server.Requests);

        // Whatever a server may do: the last good list stays in use and on the device, and the game goes on.
        StartAnnouncing(6);
        LoggerKernel.RegisterTarget(log);
        using var document = new RemoteDocument<AppsIdentifiersState>(AppsIdentifiersState.DocumentName, new ZkvAnalyticsKey("ai", "configVersion"), LogFactory.Create(GetType()));
        foreach (var (reply, complaint) in new (Reply, string)[]
        {
            (new(404), "status: NotFound"),
            (new(500), "status: InternalServerError"),
            (new(200), "empty body"),
            (new(200, "{ broken"), "Can not process"),
            (new(200, """{ "_codeVersion": 6 }"""), "Can not process"),
            (new(200, Document(5, "late")), "(5) is different from the requested one (6)"),
            (new(200, new byte[9999], Length: 1 << 30, MillisecondsPerByte: 1000), "status: 0"),
            (new(200, new byte[100], MillisecondsPerByte: 1000), "status: 0"),
        })
        {
            // The gigabyte is refused at once; only the server that dawdles is cut short.
            Client.ovhClient.TimeLimit = reply.Body.Length == 100 ? 0.5 : 600;
            log.Clear();
            Server.Files[OnServer] = [reply];
            document.HandleRemoteUpdate();
            WaitFor(() => log.Entries.Any(e => e.Text.Contains(complaint)), complaint);
            Assert.True(Knows("farm"));
            Assert.Equal(farm, File.ReadAllBytes(OnDevice));
        }

        // A disk that is full.
        Client.ovhClient.TimeLimit = 600;
        Server.Files[OnServer] = [new(200, Document(6, "puzzle"))];
        if (OperatingSystem.IsLinux())
        {
            File.CreateSymbolicLink(OnDevice + ".new", "/dev/full");
            document.HandleRemoteUpdate();
            WaitFor(() => log.Entries.Any(e => e.Text.Contains("failed to save")));
            Assert.Equal((3, farm.Length), (document.State.CodeVersion, (int)new FileInfo(OnDevice).Length));
            File.Delete(OnDevice + ".new");
        }

        // And all is well again.
        document.HandleRemoteUpdate();
        WaitFor(() => document.State.CodeVersion == 6);

        // A copy that was damaged later is set aside, and the game's own list serves.
        File.WriteAllText(OnDevice, "{ \"_codeVersion\": 6, \"_ident");
        StartAnnouncing(1);
        Assert.True(Knows("built"));
        Assert.True(File.Exists(OnDevice + ".unreadable"));
    }

    [Fact]
    public void A_key_to_the_storage_goes_to_its_server_alone_and_is_never_written_down()
    {
        using var other = new LoopbackServer();
        other.Files["/stolen"] = [new(200, Document(2, "stolen"))];
        Server.Files[OnServer] = [new(302, [], $"Location: {other.Address}stolen\r\n")];
        const string Token = """, "zkv_ss_ovhToken": "open sesame", "zkv_ss_ovhUseToken": """;
        StartAnnouncing(2, Token + "\"true\"");
        WaitFor(() => Server.Requests.Any(r => r.Path == OnServer));
        var response = Answer<RestResponse>(call => FileLoader.GetTextBlob(LoadSet.Default, call, "app-config/release/" + Name));
        Assert.Equal((true, 302), (response.IsError, response.StatusCode));
        Assert.Empty(other.Requests);
        Assert.All(Server.Requests.Where(r => r.Path == OnServer), r => Assert.Equal("open sesame", r.Headers["X-Auth-Token"]));
        Prefs.Save();
        LocalPrefs.Save();
        // Files are written beside the old ones, while the game goes on.
        WaitFor(() => Directory.GetFiles(Folder, "*.new", SearchOption.AllDirectories).Length == 0);
        Assert.True(File.Exists(Path.Combine(Folder, "remote.json")));
        Assert.DoesNotContain(Directory.GetFiles(Folder, "*", SearchOption.AllDirectories), f => File.ReadAllText(f).Contains("sesame"));

        // Without one, the server may point elsewhere.
        StartAnnouncing(2, Token + "\"false\"");
        WaitFor(() => Knows("stolen"));
        Assert.All(other.Requests.Concat(Server.Requests.TakeLast(1)), r => Assert.False(r.Headers.ContainsKey("X-Auth-Token")));
    }

    [Fact]
    public void Apps_are_known_by_all_their_tags_and_in_both_editions()
    {
        Asset("data/svc-dynamic-links/" + Name, """
            { "_codeVersion": 1, "_identifiers": [
              { "_tag": "a", "_aliases": ["b", "", "b", "a"], "_googlePackageName": "test.a" },
              { "_tag": "c", "_aliases": ["b", "d"], "_currentTag": "e", "_googlePackageName": "test.c" },
              { "_tag": "a-paid", "_googlePackageName": "test.a.paid" },
              { "_tag": "paint-bundle", "_googlePackageName": "test.a.paid" },
              { "_tag": "paint-bundle-x" }] }
            """);
        StartAnnouncing(1);
        Device.InstalledApps = new HashSet<string> { "test.a.paid" };
        Assert.Equal(["a: b a", "b: b a", "e: c b d", "c: c b d", "d: c b d"], ((string[])["a", "b", "e", "c", "d"]).Select(tag =>
            Apps.TryGetAppInfoByTag(tag, out var app) && app.AnalyticsTag == tag ? $"{tag}: {string.Join(' ', app.Aliases)}" : tag));
        Assert.Equal((true, false, false, true), (Apps.IsInstalled("a"), Apps.IsInstalled("c"), Apps.IsInstalled("paint-bundle"), Apps.IsInstalled("a-paid")));
        Assert.Equal([StoreItemType.App, StoreItemType.App, StoreItemType.App, StoreItemType.Bundle, StoreItemType.App], Apps.GetAppIdentifiers().Select(a => a.ItemType));
        Assert.Equal(("a-paid", "", "e"), (AppsIdentifiersContoller.GetTagOfPaidVersionOfTheApp("a"), AppsIdentifiersContoller.GetTagOfPaidVersionOfTheApp("a-paid"), Apps.GetAppEntryById("test.c")!.CurrentTag));
        Assert.Equal((false, true), (Apps.HasCurrentPlatformEntry("paint-bundle-x"), Apps.HasCurrentPlatformEntry("b")));
    }
}
