namespace Pexil.Foundation.Tests;

public class SerializationTests : GameTest
{
    private readonly string file = Path.Combine(Path.GetTempPath(), $"pexil-{Guid.NewGuid()}.json");

    public sealed class Flags : SerializableDictionaryBase<OrunAppUILang, bool>;

    public sealed class FlagSettings : DataAsset
    {
        public Flags Shown = [];
    }

    private sealed class FlagRecord
    {
        public Flags Shown = [];
    }

    public override void Dispose()
    {
        foreach (var left in Directory.GetFiles(Path.GetTempPath(), Path.GetFileName(file) + "*")) File.Delete(left);
        base.Dispose();
    }

    [Theory]
    [InlineData("""{ "keys": ["X", "Y", "X"], "values": [1, 2, 3] }""", "X3 Y2")]
    [InlineData("""{ "keys": ["X", "Y", "Z"], "values": [1] }""", "X1 Y0 Z0")]
    [InlineData("""{ "keys": ["X"], "values": [1, 2] }""", "X1")]
    [InlineData("""{ "_keys": ["X"], "_values": [1] }""", "X1")]
    [InlineData("""{ "keys": ["X"], "_values": [4], "_keys": ["Y"] }""", "X4")]
    [InlineData("""{ "keys": [], "values": [] }""", "")]
    [InlineData("""{ "keys": ["X"] }""", "A9")]
    [InlineData("{}", "A9")]
    public void Maps_come_back_from_two_lists(string text, string entries)
    {
        var map = new SerializableDictionaryBase<string, int> { ["A"] = 9 };
        Json.FillRecord(text, map);
        Assert.Equal(entries, string.Join(' ', map.Select(e => e.Key + e.Value)));
        var again = Json.ReadRecord<SerializableDictionaryBase<string, int>>(Json.WriteRecord(map))!;
        Assert.Equal(map, again);
    }

    [Fact]
    public void Maps_are_plain_maps_in_settings()
    {
        TypeTable.Register(typeof(FlagSettings).Assembly);
        Asset("settings/flags.json", """{ "type": "FlagSettings", "Shown": { "ru": true, "en": false } }""");
        Assert.Equal([OrunAppUILang.ru, OrunAppUILang.en], Assets.Need<FlagSettings>("flags").Shown.Keys);
        var copy = Json.ReadRecord<FlagRecord>(Json.WriteRecord(new FlagRecord { Shown = Assets.Need<FlagSettings>("flags").Shown }))!;
        Assert.True(copy.Shown[OrunAppUILang.ru]);
    }

    [Fact]
    public void Lists_have_a_text()
    {
        var list = new SerializableList<string>(["a", "b"]);
        Assert.Equal("""{"List":["a","b"]}""", list.ToJson());
        list.FromJson("");
        list.FromJson("""{"List":null}""");
        Assert.Equal(2, list.Count);
        list.FromJson("""{"List":["c"]}""");
        Assert.Equal(["c"], list);
    }

    [Fact]
    public void Texts_by_keys_survive_in_a_file()
    {
        var console = ReportLog.Begin();
        var saved = new StringDictionaryData { data = { ["a"] = "1", ["b"] = "\"\\\r\n☼" } };
        Assert.True(saved.SaveToFile(file));
        Assert.Equal(saved.data, StringDictionaryData.CreateFromFile(file)!.data);
        Assert.Equal("""{"_rawKey":[],"_rawVal":[]}""", new StringDictionaryData().SaveToString().Replace("\n", "").Replace("\r", "").Replace(" ", ""));
        Assert.Equal(2, StringDictionaryData.CreateFromString("""{ "_rawKey": ["a", "b"], "_rawVal": ["1", "2", "3"] }""").data.Count);

        Assert.Throws<ArgumentException>(() => saved.LoadFromString("""{ "_rawKey": ["a", "a"], "_rawVal": ["1", "2"] }"""));
        Assert.Equal("1", saved.data["a"]);
        Assert.Throws<InvalidDataException>(() => saved.LoadFromString("{}"));
        Assert.Empty(console.Reports);

        File.WriteAllText(file, "no JSON");
        Assert.Null(StringDictionaryData.CreateFromFile(file));
        Assert.Equal(4, console.Reports.Count);
        Assert.False(File.Exists(file));
        Assert.False(saved.LoadFromFile(file));
        Assert.Empty(saved.data);
        Assert.Empty(StringDictionaryData.CreateFromString("no JSON").data);
    }

    [Fact]
    public void Times_are_read_as_they_were_written()
    {
        Device.Locales = ["de-DE"];
        SerializableDateTime text = new DateTime(2024, 3, 5, 14, 5, 9);
        Assert.Equal("03/05/2024 14:05:09", text.ToString());
        Assert.Equal(new DateTime(2024, 3, 5, 14, 5, 9), text);
        Assert.Equal(text, Json.ReadRecord<SerializableDateTime[]>(Json.WriteRecord(new[] { text }))![0]);
        Assert.Equal(new DateTime(2024, 3, 15), new SerializableDateTime("15.03.2024"));
        Assert.Equal(DateTime.MinValue, new SerializableDateTime("abc"));
        // What a system may call a language.
        Device.Locales = ["/usr/share/locale/de"];
        Assert.Equal(DateTime.MinValue, new SerializableDateTime("abc"));
    }

    public sealed class Volumes : GlobalSaveableSettings
    {
        public int Music = 1;
    }

    public sealed class Loudness : SaveableSettings<GlobalSaveableSettings.Single>;

    [Fact]
    public void Settings_are_found_by_type_and_key()
    {
        var console = ReportLog.Begin();
        // The game finds what a tool has written.
        Asset(Path.GetRelativePath(Assets.Root, Volumes.GetFullFilePath(typeof(Volumes), GlobalSettingsEnum.global).ToString()), """{ "Music": 3 }""");
        Asset("data/Settings/Loudness_single.json", "");
        Assert.Equal(3, GlobalSaveableSettings.Load<Volumes>()!.Music);
        Assert.Null(Loudness.Load<Loudness>(GlobalSaveableSettings.Single.single));
        Assert.Equal("SaveableSettings: Can not load settings at path: Settings/Loudness_single", Assert.Single(console.Reports).Text);
        Assert.Equal($"at {Assets.Root}/AppConfig/Resources/Settings/Volumes_global.json",
            Volumes.GetFullFilePath(typeof(Volumes), GlobalSettingsEnum.global, new("at ")).ToString());
        Asset("AppConfig/Resources/Settings/Volumes_global.json", "no JSON");
        Assert.ThrowsAny<Newtonsoft.Json.JsonException>(GlobalSaveableSettings.Load<Volumes>);
    }
}
