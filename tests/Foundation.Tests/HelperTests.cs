using System.Globalization;

namespace Pexil.Foundation.Tests;

public class HelperTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("pexil-files").FullName;

    private enum Order { B = 2, A = 1 }

    private enum Signs { Minus = -1, One = 1 }

    private enum Huge : ulong { Top = ulong.MaxValue }

    public override void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Lists_are_searched_and_cut()
    {
        int[] sorted = [10, 20, 30];
        static int Compare(int key, int item) => key.CompareTo(item);
        foreach (var (key, found, place) in new[] { (5, -1, 0), (10, 0, 0), (15, -1, 1), (20, 1, 1), (25, -1, 2), (30, 2, 2), (35, -1, 3) })
            Assert.Equal((found, place), (sorted.BinarySearch(key, Compare), sorted.InsertionSearch(key, Compare)));
        Assert.Equal((-1, 0), (Array.Empty<int>().BinarySearch(1, Compare), Array.Empty<int>().InsertionSearch(1, Compare)));
        Assert.Equal(-1, sorted.BinarySearch(10, Compare, 1));

        float[] hills = [5, 3, 4, 3, 6, 1];
        static float Height(float h) => h;
        Assert.Equal((3, 3f), hills.FindMinimum(2, Height));
        Assert.Equal((1, 3f), hills.FindMinimum(-4, Height));
        Assert.Equal((5, 1f), hills.FindMinimum(99, Height));
        Assert.Equal((5, 1f), hills.FindMinimum(Height, 0, 99, global: true));
        Assert.Equal((2, 1f), new[] { 2, float.NaN, 1 }.FindMinimum(Height, 0, 2));
        Assert.Equal((-1, float.NaN), Array.Empty<float>().FindMinimum(0, Height));

        IList<int> list = [1, 2, 3, 4];
        list.Fill(0, -2, 3);
        Assert.Equal([1, 2, 0, 4], list);
        Assert.Equal([2, 0, 4], CollectionExtensions.Slice([.. list], 1, 99));
        Assert.Empty(sorted.Slice(2, 1));
        Assert.True(((int[]?)null).IsNullOrEmpty() && new List<int>().None() && sorted.None(n => n > 30));
    }

    [Fact]
    public void Texts_are_cut()
    {
        Assert.Equal(["ef", "", "abcdef", ""], [.. new[] { (-2, 6), (4, 2), (-99, 99), (6, 9) }.Select(r => "abcdef".Slice(r.Item1, r.Item2))]);
        Assert.Equal(["a", "b", "", "c"], "a\n\rb\r\n\nc".SplitLines());
        Assert.Equal("none", "".ToAnalyticsValue());
    }

    [Fact]
    public void Times_are_read_and_written()
    {
        Clock.SetNow(() => new(2024, 3, 15, 14, 5, 9, DateTimeKind.Utc));
        Assert.Equal(new DateTimeOffset(2023, 1, 2, 3, 4, 5, 6, TimeSpan.Zero), "2023.01.02 03:04:05.006".ToUtcDateTime());
        Assert.Equal(new DateTimeOffset(2024, 3, 15, 14, 5, 9, TimeSpan.Zero), "2023-01-02".ToUtcDateTime());
        Device.Locales = ["en-US"];
        Assert.Equal(Clock.Now.ToString("yyyy.MM.dd HH:mm:ss.fff") + ": x", "x".WithTime());
    }

    [Fact]
    public void Maps_answer_with_defaults()
    {
        var console = ReportLog.Begin();
        var map = new Dictionary<string, int> { ["a"] = 1 };
        Assert.Equal((1, 7, 1), (map.Get("a"), map.Get("b", 7), map.GetWithDefaultKey("b", "a")));
        Assert.Empty(console.Reports);
        Assert.Equal(0, map.GetWithDefaultKey("b", "c"));
        Assert.EndsWith("Unexpected error: instance Dictionary`2 doesn't contain default key: c", console.Reports.Single().Text);
        Assert.False(DictionaryExtensions.TryAdd(map, "a", 2));
        Assert.Equal([1, 3], map.Update(new Dictionary<string, int> { ["a"] = 2, ["b"] = 3 }, overwrite: false).Values);
        Assert.Equal([2, 3], map.Update(new Dictionary<string, int> { ["a"] = 2 }).Values);
    }

    [Theory]
    [InlineData(OrunAppUILang.none, "en", "uni", OrunAppUILang.en)]
    [InlineData(OrunAppUILang.zh, "zh-CN", "zh", OrunAppUILang.zh)]
    [InlineData(OrunAppUILang.zhTW, "zh-TW", "zhTW", OrunAppUILang.zhTW)]
    [InlineData(OrunAppUILang.enGB, "en-GB", "enGB", OrunAppUILang.enGB)]
    [InlineData(OrunAppUILang.ru, "ru", "ru", OrunAppUILang.ru)]
    public void Languages_have_tags(OrunAppUILang language, string tag, string iso, OrunAppUILang back)
    {
        Assert.Equal((tag, iso), (language.ToBCP47Tag(), language.ToISO639_1()));
        Assert.Equal(tag.Replace('-', '_'), language.ToXCodeLocalIdentifier());
        Assert.Equal(back, tag.ConvertBCP47TagToOrunAppLanguage(OrunAppUILang.fr));
    }

    [Fact]
    public void Enumerations_are_read_leniently()
    {
        var console = ReportLog.Begin();
        foreach (var tag in new[] { null, "", "en-gb" }) Assert.Equal(OrunAppUILang.fr, tag.ConvertBCP47TagToOrunAppLanguage(OrunAppUILang.fr));
        Assert.StartsWith("Can not convert 'engb' to Pexil.Foundation.OrunAppUILang Message:", console.Reports.Single().Text);
        Assert.Equal((OrunAppCountryCode.DE, OrunAppCountryCode.US), ("DE".ConvertToEnum(OrunAppCountryCode.UN), "840".ConvertToEnum<OrunAppCountryCode>()));
        Assert.Throws<ArgumentException>(() => "XK".ConvertToEnum<OrunAppCountryCode>());
        Assert.Null(((OrunAppStore)0).ConvertToString());
        Assert.Equal((OrunAppPlatform.android, "google"), (EnumExtensions.Platform, OrunAppStore.std.AutoDetect().ConvertToString()));

        string[] cultures = ["be-BY", "zh-TW", "zh-Hans-CN", "pt-BR", "hi-IN", "sv-SE", ""];
        Assert.Equal([OrunAppUILang.ru, OrunAppUILang.zhTW, OrunAppUILang.zh, OrunAppUILang.pt, OrunAppUILang.none, OrunAppUILang.none, OrunAppUILang.none],
            cultures.Select(name => new CultureInfo(name).ToOrunAppUILang()));
    }

    [Theory]
    [InlineData("a/b/c", "a/b/d/e", "../d/e")]
    [InlineData("x/y", "a/b", "a/b")]
    [InlineData("a/b", "a/b", "")]
    [InlineData("a/b/", "a/c", "../c")]
    [InlineData("", "a", "a")]
    public void A_relative_path_leads_from_one_place_to_another(string from, string to, string way) => Assert.Equal(way, FileUtils.GetRelativePath(from, to));

    [Theory]
    [InlineData("a\\b/file.tar.gz", "a/b/", "file.tar", ".gz")]
    [InlineData("file", "", "file", "")]
    [InlineData("a.b/", "a.b/", "", "")]
    [InlineData(null, "", "", "")]
    public void Paths_come_apart(string? path, string directory, string file, string extension)
    {
        FileUtils.SplitPath(path, out var d, out var f, out string e);
        Assert.Equal((directory, file, extension), (d, f, e));
        FileUtils.SplitPath(path, out _, out var whole, addExt: true);
        Assert.Equal(file + extension, whole);
        Assert.Equal(directory + file, FileUtils.StripExtension(path));
    }

    [Fact]
    public void Folders_are_made_copied_and_emptied()
    {
        string a = Path.Combine(folder, "a"), b = Path.Combine(folder, "b");
        DirectoryUtilities.EnsureDirectory(a + "/deep/file.txt", ignoreAfterSlash: true);
        DirectoryUtilities.EnsureDirectory(b + "//", ignoreAfterSlash: true);
        File.WriteAllText(a + "/deep/file.txt", "new");
        DirectoryUtilities.CopyDirectory(a, b);
        Assert.Equal("new", File.ReadAllText(b + "/deep/file.txt"));
        Assert.Throws<IOException>(() => DirectoryUtilities.CopyDirectory(a, b));
        DirectoryUtilities.ClearDirectory(b);
        Assert.True(Directory.Exists(b) && !Directory.EnumerateFileSystemEntries(b).Any());
        DirectoryUtilities.ClearDirectory(b + "/none");
    }

    [Fact]
    public void Types_and_members_are_found_by_name()
    {
        var name = typeof(OrunAppStore).FullName!;
        Assert.Equal(typeof(OrunAppStore), ReflectionUtils.FindType(name, t => t.IsEnum));
        Assert.Null(ReflectionUtils.FindType(name.ToUpperInvariant()));
        Assert.Equal(typeof(OrunAppStore), ReflectionUtils.FindType(name.ToUpperInvariant(), ignoreCase: true));
        Assert.Null(ReflectionUtils.FindType(name, t => !t.IsEnum));
        Assert.Null(ReflectionUtils.FindType(nameof(OrunAppStore)));
        Assert.Equal([("A", 1L), ("B", 2L)], ReflectionUtils.GetEnumItems(typeof(Order)));
        Assert.Equal([("One", 1L), ("Minus", -1L)], ReflectionUtils.GetEnumItems(typeof(Signs)));
        Assert.Throws<OverflowException>(() => ReflectionUtils.GetEnumItems(typeof(Huge)));
        Assert.Equal("Dictionary<String, List<Int32>>", ReflectionUtils.GetReadableName(typeof(Dictionary<string, List<int>>)));
        Assert.Contains(typeof(HelperTests), ReflectionUtils.GetSubclasses<GameTest>());
        Assert.DoesNotContain(typeof(GameTest), ReflectionUtils.GetSubclasses<GameTest>());

        Assert.Equal(3, ReflectionUtils.GetDelegate<Func<int>>(new List<int> { 1, 2, 3 }, "get_count", ignoreCase: true)!());
        Assert.Equal(2, ReflectionUtils.GetDelegate<Func<string, int>>(typeof(string), "get_Length")!("ab"));
        Assert.Null(ReflectionUtils.GetDelegate<Func<int>>(this, "Missing"));
        Assert.Null(ReflectionUtils.GetDelegate<Func<int>>(this, nameof(Types_and_members_are_found_by_name)));
    }
}
