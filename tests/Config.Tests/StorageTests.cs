namespace Pexil.Config.Tests;

public class StorageTests : RemoteFilesTest
{
    private const string Audio = Container + "app-files/release/pexil/google/audio/";

    public sealed class Fruit
    {
        public string Name = "";
    }

    private void Put(string name, string text) => Server.Files[Container + name] = [new(200, text)];

    /// <summary>A gzip file ends with it, and with the content's length.</summary>
    private static uint Checksum(byte[] content) => BitConverter.ToUInt32(Zipped.Gzip(content).AsSpan()[^8..]);

    [Fact]
    public void A_text_comes_as_it_is_or_with_what_went_wrong()
    {
        StartWith();
        Put("plain", "Grüße");
        Put("empty", "");
        static RestResponse Text(string path) => Answer<RestResponse>(call => FileLoader.GetTextBlob(LoadSet.Default, call, path));
        var plain = Text("plain");
        Assert.Equal((false, null, 200, "Grüße", 7), (plain.IsError, plain.ErrorMessage, plain.StatusCode, plain.Content, plain.Size));
        var missing = Text("missing");
        Assert.Equal((true, "Response failed with status: NotFound", 404, "There is nothing here"), (missing.IsError, missing.ErrorMessage, missing.StatusCode, missing.Content));
        Assert.Equal("Response has empty body", Text("empty").ErrorMessage);
        Assert.Equal([], Answer<IRestResponse<byte[]>>(call => FileLoader.GetBlob(LoadSet.Default, call, "/empty")).Data!);
    }

    [Fact]
    public void Json_and_xml_become_objects()
    {
        StartWith();
        Put("apple", """{ "Name": "apple" }""");
        Put("fruits", """[{ "Name": "apple" }, { "Name": "pear" }]""");
        Put("apple.xml", "<Fruit><Name>apple</Name></Fruit>");
        Assert.Equal("apple", Answer<IRestResponse<Fruit>>(call => FileLoader.GetJsonBlob(LoadSet.Default, call, "apple")).Data!.Name);
        Assert.Equal(["apple", "pear"], Answer<IRestResponse<Fruit[]>>(call => FileLoader.GetJsonArrayBlob(LoadSet.Default, call, "fruits")).Data!.Select(f => f.Name));
        Assert.Equal("apple", Answer<IRestResponse<Fruit>>(call => FileLoader.GetXmlBlob(LoadSet.Default, call, "apple.xml")).Data!.Name);
    }

    [Theory]
    [InlineData(200, "Grüße", "Failed to parse object of type: ", "Failed to parse an array of objects")]
    [InlineData(200, "", "Response has empty body", "Response has empty body")]
    [InlineData(404, "There is nothing here", "Failed to parse object of type: ", "Failed to parse an array of objects")]
    [InlineData(403, """{ "Name": "apple" }""", "Response failed with status: Forbidden", "Failed to parse an array of objects")]
    public void Json_that_cannot_be_read_or_was_refused_is_an_error(int status, string text, string one, string many)
    {
        StartWith();
        Server.Files[Container + "fruit"] = [new(status, text)];
        var fruit = Answer<IRestResponse<Fruit>>(call => FileLoader.GetJsonBlob(LoadSet.Default, call, "fruit"));
        Assert.Equal((true, null, text), (fruit.IsError, fruit.Data, fruit.Content));
        Assert.StartsWith(one, fruit.ErrorMessage);
        Assert.StartsWith(many, Answer<IRestResponse<Fruit[]>>(call => FileLoader.GetJsonArrayBlob(LoadSet.Default, call, "fruit")).ErrorMessage);
    }

    [Fact]
    public void Xml_brings_in_no_file_of_this_computer()
    {
        StartWith();
        Put("evil.xml", """<!DOCTYPE r [<!ENTITY e SYSTEM "file:///etc/hostname">]><Fruit><Name>&e;</Name></Fruit>""");
        Assert.True(Answer<IRestResponse<Fruit>>(call => FileLoader.GetXmlBlob(LoadSet.Default, call, "evil.xml")).IsError);
    }

    [Fact]
    public void Only_a_picture_becomes_a_texture_and_only_a_sound_a_clip()
    {
        StartWith();
        Put("plain", "Grüße");
        using (var picture = new SkiaSharp.SKBitmap(3, 2)) Server.Files[Container + "dot.png"] = [new(200, picture.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100).ToArray())];
        Assert.Equal(3, Answer<IRestResponse<Texture2D>>(call => FileLoader.GetImageBlob(LoadSet.Default, call, "dot.png")).Data!.Width);
        Assert.True(Answer<IRestResponse<Texture2D>>(call => FileLoader.GetImageBlob(LoadSet.Default, call, "plain")).IsError);
        Assert.True(Answer<IRestResponse<AudioClip>>(call => FileLoader.GetAudioBlob(LoadSet.Default, call, "plain")).IsError);
    }

    [Fact]
    public void A_file_is_written_and_deleted_in_its_folder()
    {
        StartWith();
        Server.Files[Container + "notes/a.txt"] = [new(201)];
        Assert.False(Answer<RestResponse>(call => Client.ovhStorageService.PutTextBlob(call, "ä", "notes", "../x/a.txt", "text/plain")).IsError);
        Assert.False(Answer<RestResponse>(call => Client.ovhStorageService.DeleteBlob(call, "notes", "a.txt")).IsError);
        Assert.Equal([("PUT", "ä"), ("DELETE", "")], Server.Requests.TakeLast(2).Select(r => (r.Verb, r.Body)));
    }

    [Theory]
    [InlineData("a/b", "a/b")]
    [InlineData("a?x=1#y", "a%3Fx%3D1%23y")]
    [InlineData("a%2e%2e/%2F..%2f b", "a%252e%252e/%252F..%252f%20b")]
    [InlineData(@"..\..\b", "..%5C..%5Cb")]
    [InlineData("@evil.example/b", "%40evil.example/b")]
    [InlineData("../b", null)]
    [InlineData("a/./../../b", null)]
    public void A_name_from_outside_stays_in_the_container(string path, string? asked)
    {
        StartWith();
        var response = Answer<RestResponse>(call => FileLoader.GetTextBlob(LoadSet.Default, call, path));
        Assert.Equal(asked is null ? 0 : 404, response.StatusCode);
        Assert.Equal(asked is null ? [] : [Container + asked], Server.Requests.Select(r => r.Path));
    }

    [Fact]
    public void Sounds_come_in_the_version_of_this_game()
    {
        const string Versions = """
            { "VersionOfFile": 2, "VersionsInfo": [
              { "AppVersion": "0.9.0", "BundleVersions": [{ "Name": "old", "Version": 1 }] },
              { "AppVersion": "1.0.0", "BundleVersions": [{ "Name": "voice", "Version": 3 }] },
              { "AppVersion": "2.1.0", "BundleVersions": [{ "Name": "music", "Version": 5 }, { "Name": "late", "Version": 1 }] }] }
            """;
        var sound = Zipped.Files(("templates/box.json", """{ "name": "Box" }"""));
        Server.Files[Audio + "versioncontrol.json"] = [new(200, "saved by an editor: " + Versions.Replace("0.9.0", "1.0"))];
        StartWith("\"zkv_al_configVersion\": \"2\"");
        WaitFor(() => AudioLoader.GetBundleVersion("voice") == 3);
        foreach (var (app, pack, version) in new[] { ("2.3.0", "music", 5), ("2.1.0", "music", 5), ("2.3.0", "voice", 3), ("2.3.0", "none", -1), ("0.9.0", "voice", -1) })
            Assert.Equal(version, AudioLoader.GetHighestSupportedBundleVersion(new(app), pack));
        Assert.Null(AudioLoader.GetAssetPack("music", 1, 0));

        // The next start knows it without asking.
        Server.Requests.Clear();
        StartWith("\"zkv_al_configVersion\": \"2\"");
        Assert.Equal((true, 3), (AudioLoader.isUpdated, AudioLoader.GetBundleVersion("voice")));
        Assert.Empty(Server.Requests);

        // The server stumbles once. Who asks meanwhile gets the same download.
        Server.Files[Audio + "voice_3"] = [new(500), new(200, sound)];
        var log = "";
        var download = AudioLoader.GetAssetPack("voice", 3, 0.1f)!;
        download.OnRetry += _ => log += "retry ";
        download.OnComplited += d => log += $"{d.responseCode} after {d.AttemptsPast}";
        Assert.Same(download, AudioLoader.GetAssetPack("voice", 1, 0));
        WaitFor(() => download.isDone);
        Assert.Equal(("retry 200 after 2", 100, false), (log, download.ConnectionQuality, download.isLoadedFromCache));
        Assert.Equal("Box", download.result!.Find<SceneObject>("box")!.Name);
        WaitFor(() => PackCache.Holds("voice_3", "00000001000000010000000100000001"));
        Assert.Same(download.result, AudioLoader.GetAssetPack("voice", 1, 0)!.result);

        // A pack that was unloaded comes again.
        download.result.Destroy();
        download = AudioLoader.GetAssetPack("voice", 1, 0)!;
        WaitFor(() => download.isDone);
        Assert.NotNull(download.result!.Find<SceneObject>("box"));

        // In the next run the pack is on the device.
        Server.Files.Clear();
        StartWith();
        download = AudioLoader.GetAssetPack("voice", 1, 0)!;
        WaitFor(() => download.isDone);
        Assert.Equal((true, 200), (download.isLoadedFromCache, download.responseCode));
        Assert.NotNull(download.result);

        // A file with a fault is refused: what is in use stays.
        Server.Files[Audio + "versioncontrol.json"] = [new(200, Versions.Replace(": 2,", ": 7,").Replace("2.1.0", "1.0.0"))];
        StartWith("\"zkv_al_configVersion\": \"7\"");
        WaitFor(() => Server.Requests.Any(r => r.Path.EndsWith("control.json")));
        Answer<RestResponse>(call => FileLoader.GetTextBlob(LoadSet.Default, call, "later"));
        Assert.Equal(3, AudioLoader.GetBundleVersion("voice"));
    }

    [Theory]
    [InlineData("", "Empty version info!!!")]
    [InlineData("null", "Empty version field!")]
    [InlineData("""{ "AppVersion": "0.9" }""", "Version '0.9' is not correct!")]
    [InlineData("""{ "AppVersion": "1.0" }""", "Empty bundle version information for version: 1.0")]
    [InlineData("""{ "AppVersion": "1.0", "BundleVersions": [null] }""", "Empty bundle name!")]
    [InlineData("""{ "AppVersion": "1.0", "BundleVersions": [{ "Name": "a/b" }] }""", "'str' Name must contain only letters, numbers and '_'")]
    [InlineData("""{ "AppVersion": "1.0", "BundleVersions": [{ "Name": "a" }, { "Name": "a" }] }""", "Bundle with name 'a' has copy!")]
    [InlineData("""{ "AppVersion": "1.0", "BundleVersions": [{ "Name": "a" }] }""", "")]
    public void A_version_file_says_what_is_wrong_with_it(string entries, string problem) =>
        Assert.Equal(problem, Json.ReadRecord<AudioVersions_r1>($$"""{ "VersionsInfo": [{{entries}}] }""")!.ErrorCheck());

    private sealed class Row
    {
        public string id = "", createdAt = "2024-01-02T03:04:05.6Z", version = "AAB=", name = "apple";
        public bool deleted = false;
        public int count = 2;
    }

    [Fact]
    public void Records_are_sent_without_what_the_server_fills_in()
    {
        Assert.Equal("""{"name":"apple","count":2}""", JsonHelper.ToJsonExcludingSystemProperties(new Row()));
        Assert.Equal((true, false, false), (ReflectionHelper.HasField(new Row(), "name"), ReflectionHelper.HasField(new Row(), "Name"), ReflectionHelper.HasProperty(new Row(), "name")));
        Assert.Contains("VEMO", XmlHelper.LoadAsset("settings/PrjSettings", ".json"));
    }

    [Fact]
    public void A_download_ends_once_whatever_happens()
    {
        StartWith();
        var identity = new BundleVersion("pack", null, null, 0);
        Assert.Equal(("", (UInt128)0), (identity.Subpath, identity.GetHash128()));
        DownloadingProgress Begin(string name, int attempts, uint crc = 0)
        {
            PackRequest Request() => FileLoader.GetAssetPackRequest(LoadSet.CROSS_PROMO, name, 1, crc);
            return new(Request(), identity, Request, attempts, -1);
        }

        var good = Zipped.Files(("templates/box.json", "{}"));
        Server.Files[Container + "down"] = [new(503)];
        Server.Files[Container + "broken"] = [new(200, good[..^9])];
        Server.Files[Container + "pack"] = [new(200, good)];
        Device.IsOnline = false;
        foreach (var (name, attempts, crc, code, past, quality) in new[]
        {
            ("missing", 5, 0u, 404, 1, 100), ("down", 3, 0u, 503, 3, 0), ("broken", 0, 0u, 200, 1, 0), ("pack", 1, 7u, 200, 1, 0),
        })
        {
            var ends = 0;
            var download = Begin(name, attempts, crc);
            download.OnComplited += _ => ends++;
            WaitFor(() => download.isDone);
            Frames(5);
            Assert.Equal((1, code, past, quality, null), (ends, download.responseCode, download.AttemptsPast, download.ConnectionQuality, download.result));
        }

        // The checksum as other programs work it out.
        var checkedPack = Begin("pack", 1, Checksum(good));
        WaitFor(() => checkedPack.isDone);
        Assert.NotNull(checkedPack.result);

        var stopped = Begin("down", 3);
        stopped.StopAndDispose();
        var asked = Server.Requests.Count;
        Answer<RestResponse>(call => FileLoader.GetTextBlob(LoadSet.Default, call, "later"));
        Assert.Equal((false, 0), (stopped.isDone, stopped.AttemptsPast));
        Assert.InRange(Server.Requests.Count, asked, asked + 2);
    }
}
