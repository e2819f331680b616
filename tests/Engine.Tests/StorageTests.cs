using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Pexil.Engine.Tests;

public class StorageTests : GameTest
{
    private const string SaverVariable = "PEXIL_SAVE_WITHOUT_END";
    private string ValuesFile => Path.Combine(DataFolder, "values.json");

    [Fact]
    public void Values_survive_a_restart_and_keep_their_kind()
    {
        Prefs.Set("int", -7);
        Prefs.Set("float", 2f);
        Prefs.Set("text", "2026-12-23T00:00:00");
        Assert.False(File.Exists(ValuesFile));
        Seconds(1.1);
        Statics.Reset();
        Assert.Equal((-7, 2f, "2026-12-23T00:00:00"), (Prefs.Get("int", 0), Prefs.Get("float", 0f), Prefs.Get("text", "")));
        Assert.Equal((5, 1f, "or"), (Prefs.Get("text", 5), Prefs.Get("int", 1f), Prefs.Get("none", "or")));
    }

    [Fact]
    public void A_damaged_file_is_set_aside_and_never_lost()
    {
        Directory.CreateDirectory(DataFolder);
        foreach (var (damaged, kept) in new[] { ("{ \"a\": 1, ", ".unreadable"), ("[]", ".unreadable2"), ("", ".unreadable3") })
        {
            File.WriteAllText(ValuesFile, damaged);
            Assert.Equal(3, Prefs.Get("a", 3));
            Prefs.Set("a", 4);
            Assert.True(Prefs.Save());
            Assert.Equal(damaged, File.ReadAllText(ValuesFile + kept));
            Statics.Reset();
        }
    }

    [Fact]
    public void A_file_that_another_program_holds_is_neither_lost_nor_replaced()
    {
        Prefs.Set("stars", 5);
        Prefs.Save();
        Statics.Reset();
        using (new FileStream(ValuesFile, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Assert.Equal(0, Prefs.Get("stars", 0));
            Prefs.Set("moons", 1);
            Assert.False(Prefs.Save());
        }

        Seconds(1.1);
        Statics.Reset();
        Assert.Equal((5, 1), (Prefs.Get("stars", 0), Prefs.Get("moons", 0)));
        Assert.Equal([ValuesFile], Directory.GetFiles(DataFolder));
    }

    [Fact]
    public void A_folder_that_cannot_be_written_lets_the_game_play_and_is_named_once()
    {
        var reports = new Reports();
        Report.Handler = reports;
        File.WriteAllText(DataFolder, "a file where the folder should be");
        Prefs.Set("a", 5);
        for (var i = 0; i < 3; i++) Assert.False(Prefs.Save());
        Assert.Equal(5, Prefs.Get("a", 0));
        Assert.Single(reports.Texts);

        File.Delete(DataFolder);
        Seconds(1.1);
        Statics.Reset();
        Assert.Equal(5, Prefs.Get("a", 0));
    }

    [Fact]
    public void A_home_that_is_not_there_stops_nothing()
    {
        var before = new[] { "PEXIL_DATA", "XDG_DATA_HOME", "HOME" }.Select(name => (name, Environment.GetEnvironmentVariable(name))).ToArray();
        try
        {
            Environment.SetEnvironmentVariable("PEXIL_DATA", null);
            Environment.SetEnvironmentVariable("XDG_DATA_HOME", "/proc/none");
            Environment.SetEnvironmentVariable("HOME", "/proc/none");
            Statics.Reset();
            Assert.True(Path.IsPathRooted(Device.DataFolder));
            Assert.Equal(3, Prefs.Get("stars", 3));
        }
        finally
        {
            foreach (var (name, value) in before) Environment.SetEnvironmentVariable(name, value);
        }
    }

    private class Reports : IReportHandler
    {
        public readonly List<string> Texts = [];
        public void Message(ReportKind kind, object? context, string format, object?[] arguments) => Texts.Add(format);
        public void Exception(Exception exception, object? context) => Texts.Add(exception.Message);
    }

    // The killed program is this one, started again with a variable that makes it save until it is stopped.
    [ModuleInitializer]
    internal static void SaveWithoutEnd()
    {
        if (Environment.GetEnvironmentVariable(SaverVariable) is not { } folder) return;
        Device.DataFolder = folder;
        for (var i = Prefs.Get("count", 0) + 1; ; i++)
        {
            Prefs.Set("count", i);
            Prefs.Set("text", new string('x', i % 5000));
            Prefs.Save();
            if (i % 10 == 0) Console.WriteLine(i);
        }
    }

    [Fact]
    public void Killing_the_game_a_hundred_times_while_it_saves_loses_nothing_that_was_saved()
    {
        Parallel.For(0, 10, new() { MaxDegreeOfParallelism = Environment.ProcessorCount }, player =>
        {
            var random = new Random(player);
            var folder = Path.Combine(DataFolder, $"{player}");
            for (var i = 0; i < 10; i++)
            {
                using var saver = Process.Start(new ProcessStartInfo(Environment.ProcessPath!)
                {
                    RedirectStandardOutput = true,
                    Environment = { [SaverVariable] = folder },
                })!;
                var saved = int.Parse(saver.StandardOutput.ReadLine()!);
                Thread.Sleep(random.Next(30));
                saver.Kill();
                saver.WaitForExit();
                var kept = Json.ReadSaved<Dictionary<string, object>>(File.ReadAllText(Path.Combine(folder, "values.json")))!;
                Assert.InRange((long)kept["count"], saved, int.MaxValue);
            }
        });
    }

    private enum Colour { Red, Blue }

    private class Record
    {
        public int Number = 5;
        public string? Text = null;
        public Colour Colour;
        public List<int> List = [9];
        public Dictionary<string, int> Map = new() { ["a"] = 1 };
        [Stored] private float hidden = 0.5f;
        private int secret = 3;
        public int Property { get; set; } = 4;
        public float Hidden => hidden + secret - 3;
    }

    private class Lists
    {
        public List<int> Changeable { get; set; } = [9];
        public List<int> Fixed { get; } = [];
    }

    [Fact]
    public void Records_become_text_in_their_three_forms()
    {
        Assert.Equal("""{"Number":5,"Text":null,"Colour":1,"List":[9],"hidden":0.5}""", Json.WriteRecord(new Record { Colour = Colour.Blue }));
        Assert.Equal("""{"Number":5,"Text":null,"Colour":0,"List":[9],"Map":{"a":1},"Property":4,"Hidden":0.5}""", Json.WriteSaved(new Record()));
        Assert.Contains("\"Colour\":\"Blue\"", Json.WriteRemote(new Record { Colour = Colour.Blue }));

        var read = Json.ReadRecord<Record>("""{ "List": [1, 2], "Unknown": 3, "hidden": 2, "Text": "2026-01-01" } and more""".Replace(" and more", ""))!;
        Assert.Equal([1, 2], read.List);
        Assert.Equal((5, 2f, "2026-01-01"), (read.Number, read.Hidden, read.Text));
        Json.FillRecord("""{ "Number": 6 } and more""", read);
        Assert.Equal((6, "2026-01-01"), (read.Number, read.Text));
        Assert.Equal(Colour.Blue, Json.ReadRemote<Dictionary<Colour, Colour>>("""{ "Red": "Blue" }""")![Colour.Red]);
        Assert.Null(Json.ReadSaved<Record>(""));
        Assert.Equal((5, 0.5f, true, Colour.Blue), (Json.ReadSaved<int>("5"), Json.ReadSaved<float>("0.5"), Json.ReadSaved<bool>("true"), Json.ReadSaved<Colour>("1")));
        var filled = Json.ReadSaved<Lists>("""{ "Changeable": [1], "Fixed": [2] }""")!;
        Assert.Equal([1], filled.Changeable);
        Assert.Equal([2], filled.Fixed);
        Assert.ThrowsAny<Exception>(() => Json.FillRecord("", read));
        Assert.ThrowsAny<Exception>(() => Json.ReadRemote<Record>("""{ "Colour": "Green" }"""));
    }

    [Fact]
    public void Messages_links_and_texts_reach_whom_they_are_for()
    {
        var heard = "";
        Action<string> listener = text => heard += text;
        Messages.Subscribe("hello", (Action<string>)(_ => throw new InvalidOperationException("as the test asks")));
        Messages.Subscribe("hello", listener);
        Messages.Subscribe("hello", (Action<int>)(number => heard += number));
        Messages.Send("hello", "a");
        Messages.Send("hello", 5);
        Messages.Unsubscribe("hello", listener);
        Messages.Send("hello", "b");
        Assert.Equal("a5", heard);

        var opened = new List<string>();
        Links.Opener = address => { opened.Add(address); return true; };
        Links.StorePage = "https://store.example/app";
        Assert.Equal([true, false, false, true], new[] { "https://a.example/b", "file:///etc/passwd", "sh -c x", "market://details?id=a.b" }.Select(Links.Open));
        Assert.Equal("https://store.example/app?id=a.b", opened[1]);

        Asset("texts/ui/answers/en.json", """{ "yes": "Yes", "no": "No" }""");
        Asset("texts/ui/answers/zh-CN.json", """{ "yes": "是" }""");
        Asset("texts/ui/colours/zh.json", """{ "red": "红" }""");
        Texts.Language = "zh-CN";
        Assert.Equal(["是", "红", "No", "none"], new[] { "yes", "red", "no", "none" }.Select(Texts.Get));
        Assert.Equal("Chinese (Simplified)", Texts.LanguageName);
    }
}
