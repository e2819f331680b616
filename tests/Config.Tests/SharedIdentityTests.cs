namespace Pexil.Config.Tests;

public class SharedIdentityTests : ConfigTest
{
    private const string UserId = VemoAnalyticsId.UserIdSaveString, Pexil = "com.vemotorlani.pexil", Farm = "com.vemotorlani.my_farm";
    private const string Key = "0123456789abcdefghijklmnopqrstuv", Enciphered = "UI+JVhQOONTHx8Zu+ZHqsTbeu8koT0vigdUUf6TH58w=";

    /// <summary>Another app of the maker, or this one again, is started.</summary>
    private AndroidShareService StartApp(string id)
    {
        LocalPrefs.Save();
        Restart();
        Device.AppId = id;
        return new();
    }

    [Fact]
    public void Apps_on_one_device_share_the_newest_value()
    {
        var prefs = StartApp(Farm);
        Assert.Null(prefs.GetBy(UserId));
        prefs.Set(UserId, "first");
        prefs.Set("own_" + Farm, "mine");
        Assert.Equal("first", prefs.GetBy(UserId));

        prefs = StartApp(Pexil);
        Assert.Equal("first", prefs.GetBy(UserId));
        Assert.Equal("1\nfirst", AndroidInfoShare.GetInfo(UserId));
        prefs.Set(UserId, "second\nline");
        prefs.Set("own_" + Farm, "not mine");
        Assert.Equal("mine", prefs.GetBy("own_" + Farm));

        prefs = StartApp(Farm);
        Assert.Equal("second\nline", prefs.GetBy(UserId));
        prefs.DeleteKey(UserId);
        Assert.Null(prefs.GetBy(UserId));
        prefs.DeleteKey("own_" + Farm);

        prefs = StartApp(Pexil);
        Assert.Equal(("", null), (prefs.GetBy(UserId), prefs.GetBy("own_" + Farm)));
        Assert.Equal("3\n", AndroidInfoShare.GetInfo(UserId));
        foreach (var invalid in new[] { "a.b_c", "_a.b", "a_" }) prefs.Set(invalid, "x");
        Assert.Equal([UserId, "a_"], AndroidInfoShare.GetInfoCategories(Pexil)!);
    }

    [Theory]
    [InlineData(null, 0, null)]
    [InlineData("no number", 0, "no number")]
    [InlineData("\nvalue", 0, "\nvalue")]
    [InlineData("12\n", 12, "")]
    [InlineData("-1\na\nb", 0, "a\nb")]
    public void A_shared_text_tells_its_version(string? text, int version, string? value)
    {
        var prefs = StartApp(Pexil);
        AndroidInfoShare.SetInfo("key", text);
        Assert.Equal(value, prefs.GetBy("key"));
        prefs.Set("key", "next");
        Assert.Equal($"{version + 1}\nnext", AndroidInfoShare.GetInfo("key"));
    }

    /// <summary>Holds messages and notes what it is told.</summary>
    private sealed class Plugin : IInfoSharePlugin
    {
        public List<string> Log { get; } = [];
        public string[] Messages = [];

        public string GetApplicationId() => Pexil;
        public IReadOnlyList<string> FindRecipients() => ["a", "b"];
        public void Broadcast(IReadOnlyList<string> recipients, string kind, IReadOnlyList<string>? messages) =>
            Log.Add($"{kind} {string.Join(',', recipients)} {string.Join(',', messages ?? [])}");
        public IReadOnlyList<string> GetMessages() => Messages;
        public void RemoveMessages(int index, int count) => Log.Add($"remove {index} {count}");
        public IReadOnlyList<string> GetCachedInfoNames(bool all) => all ? ["a", "b"] : ["b"];
        public string? GetInfo(string? packageName, string category) => packageName is null ? "x;y" : "y;" + packageName;
        public void SetInfo(string category, string? data) => Log.Add($"{category}={data}");
        public IReadOnlyList<string> GetInfoCategories(string packageName) => [];
        public void RemoveCachedInfos(IReadOnlyList<string> packageNames) { }
    }

    [Fact]
    public void Apps_tell_each_other_things()
    {
        var plugin = new Plugin();
        AndroidInfoShare.CreatePlugin = () => plugin;
        _ = new AndroidShareService();
        _ = new AndroidShareService();
        AndroidInfoShare.SendMessages("hello", ["b"]);
        Assert.Equal(["INFOGET a ", "MESSAGE b hello"], plugin.Log);

        plugin.Log.Clear();
        plugin.Messages = ["2024-01-02 03:04:05\tx\thello\tyou", "someday\thello", "hello", "", "5"];
        Assert.Equal([(new DateTime(2024, 1, 2, 3, 4, 5), "x", "hello\tyou"), (default, "", "hello"), (default, "", "hello"), (default, "", ""), (default, "", "5")],
            AndroidInfoShare.GetMessages()!);
        AndroidInfoShare.ClipMessages(size: 1000, count: 2);
        AndroidInfoShare.ClipMessages(size: 5, count: 9);
        AndroidInfoShare.ClipMessages(size: 1000, count: 5);
        Assert.Equal(["x", "y", "a", "b"], AndroidInfoShare.GetInfoElements("any", ";")!);
        AndroidInfoShare.AddInfoElement("any", "y;z", ";");
        AndroidInfoShare.AddInfoElement("any", "y", ";");
        Assert.Equal(["remove 0 2", "remove 0 2", "any=x;y;z"], plugin.Log);
    }

    [Fact]
    public void A_device_has_one_name_once_the_parent_allows_it()
    {
        CopySettings();
        Start();
        Frames(5);
        Assert.False(File.Exists(Path.Combine(Folder, "SharedPrefs.json")));

        StartApp(Farm);
        var name = new VemoAnalyticsId().AnalyticsId;
        Assert.Matches("^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$", name);
        StartApp(Pexil);
        LocalPrefs.SetInt(CloudAnalyticsClient.CollectionKey, 1);
        Start();
        Frames(5);
        Assert.Equal(name, new VemoAnalyticsId().AnalyticsId);
        Assert.Contains(name, AndroidInfoShare.GetInfo(UserId));

        // An older version kept it to itself. Without any plug-in it still has one.
        File.Delete(Path.Combine(Folder, "SharedPrefs.json"));
        StartApp(Pexil);
        LocalPrefs.SetBy(UserId, "older");
        AndroidInfoShare.CreatePlugin = () => throw new InvalidOperationException("as the test asks");
        Assert.Equal(("older", "older"), (new VemoAnalyticsId().AnalyticsId, SharedPrefsInject.CRUTCH_SingletonInstance.GetBy(UserId)));
    }

    [Fact]
    public void Stores_of_other_systems_are_refused()
    {
        ISharedPrefs simulated = new SimulatedShareService();
        foreach (var call in new Action[] { () => simulated.Set("a", "b"), () => simulated.GetBy("a"), () => simulated.DeleteKey("a"), () => Keychain.GetValue("a"), () => Keychain.SetSharedValue("a", "b") })
            Assert.Throws<NotSupportedException>(call);
    }

    [Fact]
    public void On_a_desktop_apps_share_a_file()
    {
        // Only there can the user's folder be moved for a test.
        if (!OperatingSystem.IsLinux()) return;
        var usual = Environment.GetEnvironmentVariable("XDG_DATA_HOME");
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", Folder);
        try
        {
            Assert.Empty(SimulatedShareService.Load().data);
            SimulatedShareService.Save(new() { data = { ["a"] = "ä" } });
            Assert.True(File.Exists(Path.Combine(Folder, "Vemo", "SharedPrefs.json")));
            Assert.Equal("ä", SimulatedShareService.Load().data["a"]);
        }
        finally
        {
            Environment.SetEnvironmentVariable("XDG_DATA_HOME", usual);
        }
    }

    // Expected texts come from openssl: enc -aes-256-cbc, enc -aes-128-cbc, md5, dgst -sha256 -hmac.
    [Fact]
    public void Ciphers_and_checksums_are_those_of_other_programs()
    {
        const string Secret = "the client key ä";
        Assert.Equal(Enciphered, AesOperation.EncryptString(Key, Secret));
        Assert.Equal("KjZvj+wX6VKjjp27GOi2CCzZwm3xjgDpx/OvfuImadk=", AesOperation.EncryptString(Key[..16], "sixteen letters!"));
        Assert.Equal(Secret, AesOperation.DecryptString(Key, Enciphered));
        Assert.Equal("a", AesOperation.DecryptString(Key, AesOperation.EncryptString(Key, "\uFEFFa")));
        Assert.ThrowsAny<System.Security.Cryptography.CryptographicException>(() => AesOperation.EncryptString("short", Secret));
        Assert.Equal("49C5F675B49037B6044B803AC9D1A6D7", "Grüße".CreateMD5());
        Assert.Equal("ysXcdYHnh054PH4H9oWt0ErkQRzpIqV2/i+64/cBRDs=", SignatureHelper.Sign("key"u8.ToArray(), "Grüße"));
    }

    [Fact]
    public void Values_are_summed_up_with_the_key_that_the_owner_has_entered()
    {
        ExpectReport("Analytics/SelfHostedCryptoKey");
        Assert.Throws<FileNotFoundException>(() => new DefaultSelfHostedAnalyticsCryptography());
        Asset("settings/Analytics/SelfHostedCryptoKey.json", $$"""{ "type": "SelfHostedAnalyticsCryptographyKey", "Key": "{{Enciphered}}", "CipherKey": "{{Key}}" }""");
        var cryptography = new DefaultSelfHostedAnalyticsCryptography();
        Assert.Equal("5D89998CCF555308F6C3EF4E05453376", cryptography.CreateChecksum(new() { ["b"] = "2", ["a"] = "1" }));
        Assert.Equal("33B4AE9CE0511DF7354208879BF58BF9", cryptography.CreateChecksum([]));
    }
}
