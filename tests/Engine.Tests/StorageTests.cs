using System.Diagnostics;
using System.Runtime.CompilerServices;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine.Tests;

public class StorageTests : GameTest
{
    private const string SaverVariable = "PEXIL_SAVE_WITHOUT_END";
    private string Copy => ValuesFile + ".before";
    private string ValuesFile => Path.Combine(DataFolder, "values.json");

    private static string Printed(Action action)
    {
        var output = Console.Out;
        using var printed = new StringWriter();
        Console.SetOut(printed);
        try
        {
            action();
        }
        finally
        {
            Console.SetOut(output);
        }

        return printed.ToString().Trim();
    }

    [Fact]
    public void Values_are_saved_with_their_frame_and_keep_their_kind()
    {
        Prefs.Set("int", -7);
        Prefs.Set("float", 2f);
        Prefs.Set("text", "2026-12-23T00:00:00");
        Assert.False(File.Exists(ValuesFile));
        Frames();
        Statics.Reset();
        Assert.Equal((-7, 2f, "2026-12-23T00:00:00"), (Prefs.Get("int", 0), Prefs.Get("float", 0f), Prefs.Get("text", "")));
        Assert.Equal((5, 1f, "or"), (Prefs.Get("text", 5), Prefs.Get("int", 1f), Prefs.Get("none", "or")));
    }

    /// <summary>What is left of the values a, b, c and d, alone and with a copy in which all were still 11 in place of 22.</summary>
    [Theory]
    [InlineData("its last byte is gone", "2222", "2221")]
    [InlineData("its last number is cut off", "222-", "2221")]
    [InlineData("its second half is gone", "2---", "2111")]
    [InlineData("a text never ends", "2-22", "2122")]
    [InlineData("a line is full of zeros", "-222", "1222")]
    [InlineData("a digit is another", "?222", "1222")]
    [InlineData("a letter of a text is another", "2?22", "2122")]
    [InlineData("a name is another", "2-22", "2122")]
    [InlineData("a name is that of another value", "2-22", "2122")]
    [InlineData("a name is another, and so is what stands before the sums", "2-22", "2122")]
    [InlineData("its brace is gone", "2222", "2222")]
    [InlineData("it is full of zeros", "----", "1111")]
    [InlineData("it is empty", "----", "1111")]
    [InlineData("it is a list", "----", "1111")]
    [InlineData("it stands on one line and is cut off", "22--", "2211")]
    [InlineData("it is gone", "----", "1111")]
    public void Of_a_damaged_file_counts_what_can_be_read_and_its_copy_fills_the_gaps(string damage, string alone, string filled)
    {
        foreach (var (hasCopy, expected) in new[] { (false, alone), (true, filled) })
        {
            var older = "";
            foreach (var value in new[] { 11, 22 })
            {
                if (File.Exists(ValuesFile)) older = File.ReadAllText(ValuesFile);
                Prefs.Set("a", value);
                Prefs.Set("b", $"{value}");
                Prefs.Set("c", value);
                Prefs.Set("d", value);
                HideWindow();
            }

            // The game starts, a letter is finished, and it starts again.
            Statics.Reset();
            var damaged = Damaged(File.ReadAllText(ValuesFile).ReplaceLineEndings("\n"));
            if (damaged is null) File.Delete(ValuesFile);
            else File.WriteAllText(ValuesFile, damaged);
            File.Delete(Copy);
            if (hasCopy) File.WriteAllText(Copy, older);
            Assert.Equal(expected, Left());
            Prefs.Set("letter", 1);
            Frames();
            Statics.Reset();
            Assert.Equal((expected, 1), (Left(), Prefs.Get("letter", 0)));
            if (damaged is not null) Assert.Equal(damaged, File.ReadAllText(ValuesFile + ".unreadable"));
            Statics.Reset();
            Directory.Delete(DataFolder, recursive: true);
        }

        string? Damaged(string whole) => damage switch
        {
            "its last byte is gone" => whole[..^1],
            "its last number is cut off" => whole[..(whole.IndexOf('}') - 2)],
            "its second half is gone" => whole[..(whole.IndexOf('}') / 2)],
            "its brace is gone" => whole.Replace("\n}", "\n"),
            "a text never ends" => whole.Replace("\"22\"", "\"22"),
            "a line is full of zeros" => whole.Replace("\"a\": 22,", new string('\0', 8)),
            "a digit is another" => whole.Replace("\"a\": 22", "\"a\": 23"),
            "a letter of a text is another" => whole.Replace("\"22\"", "\"72\""),
            "a name is another" => whole.Replace("\"b\"", "\"B\""),
            "a name is another, and so is what stands before the sums" => whole.Replace("\"b\"", "\"B\"").Replace("These", "Those"),
            "a name is that of another value" => whole.Replace("\"b\"", "\"c\""),
            "it is full of zeros" => new string('\0', whole.Length),
            "it is empty" => "",
            "it is a list" => "[1]",
            "it stands on one line and is cut off" => """{ "a": 22, "b": "22", "c": 2""",
            _ => null,
        };

        static string Left() => string.Concat(new[] { Prefs.Get("a", 0), int.Parse(Prefs.Get("b", "0")), Prefs.Get("c", 0), Prefs.Get("d", 0) }
            .Select(value => value switch { 22 => '2', 11 => '1', 0 => '-', _ => '?' }));
    }

    [Fact]
    public void What_somebody_changes_by_hand_counts_without_the_sums_or_where_the_copy_lacks_it()
    {
        Prefs.Set("stars", 5);
        HideWindow();
        Statics.Reset();
        var whole = File.ReadAllText(ValuesFile);
        File.WriteAllText(ValuesFile, whole.Replace("5", "6")[..whole.IndexOf("//")]);
        Assert.Equal(6, Prefs.Get("stars", 0));
        Statics.Reset();
        File.WriteAllText(ValuesFile, whole.Replace("{", "{ \"moons\": 7,"));
        Assert.Equal((5, 7), (Prefs.Get("stars", 0), Prefs.Get("moons", 0)));
    }

    [Fact]
    public void What_only_a_later_version_understands_stays_until_it_is_set()
    {
        const string Odd = """
              "big": 5000000000,
              "huge": 1E+300,
              "fine": 0.12345678901234568,
              "none": null,
              "flag": true,
              "deep": {
                "a": [
                  1
                ]
              },
            """;
        string Now() => File.ReadAllText(ValuesFile).ReplaceLineEndings("\n").Split("\n//")[0];
        Directory.CreateDirectory(DataFolder);
        File.WriteAllText(ValuesFile, $"{{\n{Odd}\n  \"stars\": 5\n}}");
        foreach (var key in new[] { "big", "huge", "none", "flag", "deep" })
            Assert.Equal((false, 3, 0.5f, "or"), (Prefs.Has(key), Prefs.Get(key, 3), Prefs.Get(key, 0.5f), Prefs.Get(key, "or")));
        Prefs.Set("stars", Prefs.Get("stars", 0) + 1);
        HideWindow();
        Assert.Equal($"{{\n{Odd}\n  \"stars\": 6\n}}", Now());
        Prefs.Set("deep", 1);
        HideWindow();
        Assert.Contains("\"deep\": 1,", Now());
    }

    [Fact]
    public void A_file_that_another_program_holds_at_the_start_is_joined_when_it_lets_go()
    {
        foreach (var hasCopy in new[] { false, true })
        {
            Prefs.Set("stars", 5);
            Prefs.Set("letters", "abcde");
            HideWindow();
            Statics.Reset();
            if (!hasCopy) File.Delete(Copy);
            using (var file = new FileStream(ValuesFile, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            {
                Assert.Equal(hasCopy ? 5 : 0, Prefs.Get("stars", 0));
                Prefs.JoinBy("letters", (earlier, begun, now) => earlier + now[begun.Length..]);
                Prefs.Set("letters", Prefs.Get("letters", "") + "f");
                HideWindow();
                Assert.False(Prefs.Save());
                // It holds something else than its copy.
                file.Write("""{ "stars": 6, "letters": "abcde" }                  """u8);
                file.SetLength(file.Position);
            }

            WaitFor(() => Prefs.Get("stars", 0) == 6);
            Assert.Equal("abcdef", Prefs.Get("letters", ""));
            HideWindow();
            Statics.Reset();
            Assert.Equal((6, "abcdef"), (Prefs.Get("stars", 0), Prefs.Get("letters", "")));
            Statics.Reset();
            Directory.Delete(DataFolder, recursive: true);
        }
    }

    [Theory]
    [InlineData("the file itself", true)]
    [InlineData("a folder that comes with all that it holds", false)]
    [InlineData("nothing but its copy", true)]
    public void What_comes_from_another_computer_during_play_is_joined_and_not_written_over(string what, bool hasBegun)
    {
        Prefs.Set("stars", 5);
        Prefs.Set("moons", 1);
        Prefs.Set("letters", "abc");
        HideWindow();
        Statics.Reset();
        var theirs = File.ReadAllText(ValuesFile);
        Directory.Delete(DataFolder, recursive: true);

        Prefs.JoinBy("letters", (earlier, begun, now) => earlier + now[begun.Length..]);
        if (hasBegun)
        {
            Prefs.Set("moons", 2);
            HideWindow();
        }

        Prefs.Set("letters", "x");
        Directory.CreateDirectory(DataFolder);
        if (what.Contains("copy")) File.Delete(ValuesFile);
        else File.WriteAllText(ValuesFile, theirs);
        if (!what.Contains("itself")) File.WriteAllText(Copy, theirs);
        HideWindow();
        Statics.Reset();
        Assert.Equal((5, 1, "abcx"), (Prefs.Get("stars", 0), Prefs.Get("moons", 0), Prefs.Get("letters", "")));
    }

    [Theory]
    [InlineData("")]
    [InlineData(".new")]
    public void A_copy_that_cannot_be_written_is_told_once_and_all_is_saved(string ending)
    {
        var reports = ReportLog.Begin();
        Directory.CreateDirectory(Copy + ending);
        for (var i = 1; i < 4; i++)
        {
            Prefs.Set("stars", i);
            HideWindow();
        }

        Stage.Quit();
        Assert.False(Saving.IsFailing);
        Assert.StartsWith("All is saved, but not its copy", Assert.Single(reports.Lines));
        Statics.Reset();
        Assert.Equal(3, Prefs.Get("stars", 0));
    }

    [Fact]
    public void The_last_save_waits_for_a_file_that_another_program_holds()
    {
        Prefs.Set("stars", 5);
        HideWindow();
        Statics.Reset();
        var holder = new FileStream(ValuesFile, FileMode.Open, FileAccess.Read, FileShare.None);
        Prefs.Set("moons", 1);
        HideWindow();
        Task.Delay(300).ContinueWith(_ => holder.Dispose());
        Assert.Equal("All is saved now", Printed(Stage.Quit));
        Assert.False(Saving.IsFailing);
        Statics.Reset();
        Assert.Equal((5, 1), (Prefs.Get("stars", 0), Prefs.Get("moons", 0)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_file_that_never_opens_or_is_damaged_beside_such_a_copy_is_put_aside_at_the_end(bool isDamaged)
    {
        Prefs.Set("stars", 5);
        HideWindow();
        Statics.Reset();
        if (isDamaged) File.WriteAllText(ValuesFile, File.ReadAllText(ValuesFile)[..^1]);
        var closed = isDamaged ? Copy : ValuesFile;
        File.Delete(closed);
        File.CreateSymbolicLink(closed, closed);
        Assert.Equal(5, Prefs.Get("stars", 0));
        Prefs.Set("stars", 6);
        Stage.Quit();
        Assert.False(Saving.IsFailing);
        Statics.Reset();
        File.Delete(Copy);
        Assert.Equal(6, Prefs.Get("stars", 0));
    }

    [Fact]
    public void A_folder_that_cannot_be_written_lets_the_game_play_and_is_named_each_time_that_begins()
    {
        var reports = ReportLog.Begin();
        for (var times = 1; times < 3; times++)
        {
            if (Directory.Exists(DataFolder)) Directory.Delete(DataFolder, recursive: true);
            File.WriteAllText(DataFolder, "a file where the folder should be");
            Prefs.Set("a", times);
            for (var i = 0; i < 3; i++) HideWindow();
            Assert.Equal((false, times), (Prefs.Save(), Prefs.Get("a", 0)));
            Assert.Contains($"{DataFolder}, but --data ", Assert.Single(reports.Lines));
            File.Delete(DataFolder);
            Assert.Equal("All is saved now", Printed(() =>
            {
                WaitFor(Prefs.Save);
                Frames();
            }));
            reports.Clear();
        }

        Statics.Reset();
        Assert.Equal(2, Prefs.Get("a", 0));
    }

    [Fact]
    public void No_frame_waits_for_the_disk_or_takes_memory_for_it()
    {
        // Whoever opens a pipe to write waits until somebody reads it.
        Directory.CreateDirectory(DataFolder);
        var slow = ValuesFile + ".new";
        Process.Start("mkfifo", [slow]).WaitForExit();
        Prefs.Set("stars", 1);
        Frames(100);
        Assert.True(Prefs.Save());
        Prefs.Set("stars", 2);
        Frames(100);
        Assert.Equal(0, MemoryOfFrame());
        Assert.Equal(2, Prefs.Get("stars", 0));
        Assert.False(File.Exists(ValuesFile));
        using (new FileStream(slow, FileMode.Open, FileAccess.Read)) File.Delete(slow);
    }

    [Fact]
    public void No_file_waits_until_another_is_saved()
    {
        var form = new SlowForm();
        var otherFile = Path.Combine(DataFolder, "others.json");
        foreach (var values in new[] { new SavedValues(ValuesFile, form), new SavedValues(otherFile, new JsonForm()) })
        {
            values.Set("stars", 1);
            values.Save();
        }

        var isOtherSaved = SpinWait.SpinUntil(() => File.Exists(otherFile), TimeSpan.FromSeconds(30));
        form.MayWrite.Set();
        Assert.True(isOtherSaved);
    }

    [Fact]
    public void Whoever_saves_while_the_disk_is_busy_or_another_computer_writes_need_not_ask_again()
    {
        var form = new SlowForm();
        var values = new SavedValues(ValuesFile, form);
        Save(1);
        Save(2);
        form.MayWrite.Set();
        // The next frame may take long.
        Assert.True(SpinWait.SpinUntil(() => Kept("stars") == 2, TimeSpan.FromSeconds(30)));

        File.WriteAllText(ValuesFile, """{ "moons": 3 }""");
        File.SetLastWriteTimeUtc(ValuesFile, DateTime.UnixEpoch);
        Save(4);
        WaitFor(() => (Kept("stars"), Kept("moons")) == (4, 3));

        void Save(int stars)
        {
            values.Set("stars", stars);
            Assert.True(values.Save());
        }

        int? Kept(string key) => (int?)values.GetCopy(key);
    }

    [Fact]
    public void What_fails_while_the_window_is_being_hidden_is_saved_anew()
    {
        var form = new SlowForm { FailsOnce = true };
        var values = new SavedValues(ValuesFile, form);
        values.Set("stars", 1);
        Assert.True(values.Save());
        form.MayWrite.Set();
        HideWindow();
        Assert.Equal(1, (int?)values.GetCopy("stars"));
    }

    private sealed class SlowForm : ValueForm
    {
        private readonly JsonForm form = new();

        public ManualResetEventSlim MayWrite { get; } = new();
        public bool FailsOnce { get; set; }

        public override string Write(IReadOnlyDictionary<string, JToken> values)
        {
            MayWrite.Wait();
            if (FailsOnce)
            {
                FailsOnce = false;
                throw new IOException("The disk is busy");
            }

            return form.Write(values);
        }

        public override bool Read(string text, Dictionary<string, JToken> found, Dictionary<string, JToken> doubtful) => form.Read(text, found, doubtful);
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
            HideWindow();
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
        public List<string>? Words { get; set; }
    }

    [Fact]
    public void Records_become_text_in_their_three_forms()
    {
        Assert.Equal("""{"Number":5,"Text":null,"Colour":1,"List":[9],"hidden":0.5}""", Json.WriteRecord(new Record { Colour = Colour.Blue }));
        Assert.Equal("""{"Number":5,"Text":null,"Colour":0,"List":[9],"Map":{"a":1},"Property":4,"Hidden":0.5}""", Json.WriteSaved(new Record()));
        Assert.Contains("\"Colour\":\"Blue\"", Json.WriteRemote(new Record { Colour = Colour.Blue }));

        var read = Json.ReadRecord<Record>("""{ "List": [1, 2], "Unknown": 3, "hidden": 2, "Text": "2026-01-01" }""")!;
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
        // What comes from outside takes nothing away, and its faults do not fill the log.
        foreach (var hole in (string[])["""{ "Changeable": null }""", """{ "Words": ["a", null] }""", $$"""{ "Changeable": "{{new string('a', 9000)}}" }""", new string(' ', 2 << 20)])
            Assert.InRange(Assert.ThrowsAny<Exception>(() => Json.ReadRemote<Lists>(hole)).Message.Length, 20, 300);
        Assert.Null(Json.ReadRemote<Lists>("""{ "Changeable": [1], "Words": null }""")!.Words);
    }
}
