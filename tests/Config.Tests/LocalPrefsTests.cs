using System.Text;

namespace Pexil.Config.Tests;

public class LocalPrefsTests : ConfigTest
{
    private void Write(string name, string json) => File.WriteAllText(Path.Combine(Folder, name), Convert.ToBase64String(Encoding.UTF8.GetBytes(json)));

    private static bool Save()
    {
        HideWindow();
        return LocalPrefs.Save();
    }

    [Fact]
    public void Older_files_add_what_the_main_file_lacks_and_a_damaged_one_adds_nothing()
    {
        Write("ovlocalprefs.bytes", """{"_rawKey":["a"],"_rawVal":["main"]}""");
        Write("vemo.legacy.localprefs.localprefs.bytes", """{"_rawKey":["a","b"],"_rawVal":["old","legacy"]}""");
        Write("vemo.toolkit.preferences.local.localprefs.bytes", """{"_rawKey":["b","c"],"_rawVal":["toolkit","toolkit"]}""");
        File.WriteAllText(Path.Combine(Folder, "ovlocalprefs.bytes "), "no base 64");
        Assert.Equal(["main", "legacy", "toolkit"], new[] { "a", "b", "c" }.Select(LocalPrefs.GetBy));

        // Merged values reach the main file with the next change.
        Assert.True(Save());
        Assert.DoesNotContain("c", Encoding.UTF8.GetString(Convert.FromBase64String(File.ReadAllText(Path.Combine(Folder, "ovlocalprefs.bytes")))).Split("_rawVal")[0]);
        LocalPrefs.SetInt("d", 42);
        Assert.True(Save());
        Restart();
        foreach (var old in Directory.GetFiles(Folder, "vemo*")) File.Delete(old);
        Assert.Equal(("toolkit", 42), (LocalPrefs.GetBy("c"), LocalPrefs.GetInt("d")));
    }

    [Theory]
    [InlineData(-1, "2 2")]
    [InlineData(-12, "2 1")]
    [InlineData(60, "1 1")]
    [InlineData(0, "1 1")]
    public void Of_a_damaged_file_counts_what_can_be_read_and_its_copy_fills_the_gaps(int end, string left)
    {
        var (main, older) = (Path.Combine(Folder, "ovlocalprefs.bytes"), "");
        foreach (var value in new[] { 1, 2 })
        {
            if (value == 2) older = File.ReadAllText(main);
            LocalPrefs.SetInt("a", value);
            LocalPrefs.SetInt("b", value);
            Assert.True(Save());
        }

        Restart();
        var damaged = File.ReadAllText(main)[..(end < 0 ? ^-end : end)];
        File.WriteAllText(main, damaged);
        File.WriteAllText(main + ".before", older);
        Assert.Equal(left, $"{LocalPrefs.GetInt("a")} {LocalPrefs.GetInt("b")}");
        LocalPrefs.SetInt("c", 3);
        Assert.True(Save());
        Restart();
        Assert.Equal(left + " 3", $"{LocalPrefs.GetInt("a")} {LocalPrefs.GetInt("b")} {LocalPrefs.GetInt("c")}");
        Assert.Equal(damaged, File.ReadAllText(main + ".unreadable"));
    }

    [Fact]
    public void What_is_no_text_counts_as_absent_and_stays()
    {
        Write("ovlocalprefs.bytes", """{"_rawKey":["a","b","c"],"_rawVal":[null,{"d":[1]},"3"]}""");
        Assert.Equal(["c"], LocalPrefs.Keys());
        Assert.Equal((false, 5, 3), (LocalPrefs.HasKey("a"), LocalPrefs.GetInt("b", 5), LocalPrefs.GetInt("c")));
        LocalPrefs.SetInt("c", 4);
        Assert.True(Save());
        var text = Encoding.UTF8.GetString(Convert.FromBase64String(File.ReadAllText(Path.Combine(Folder, "ovlocalprefs.bytes"))));
        Assert.Equal("""{"_rawKey":["a","b","c"],"_rawVal":[null,{"d":[1]},"4"]}""", string.Concat(text.Where(c => !char.IsWhiteSpace(c))));
    }

    [Fact]
    public void A_file_that_another_program_holds_is_neither_lost_nor_replaced()
    {
        var main = Path.Combine(Folder, "ovlocalprefs.bytes");
        Write("ovlocalprefs.bytes", """{"_rawKey":["a"],"_rawVal":["1"]}""");
        using (new FileStream(main, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            LocalPrefs.SetInt("b", 2);
            Assert.False(Save());
        }

        Assert.True(Save());
        Restart();
        Assert.Equal((1, 2), (LocalPrefs.GetInt("a"), LocalPrefs.GetInt("b")));
    }

    [Fact]
    public void Values_are_texts_in_the_invariant_form()
    {
        LocalPrefs.SetFloat("f", 0.1f);
        LocalPrefs.SetValue("flag", true);
        LocalPrefs.SetBy("spaced", " 42 ");
        LocalPrefs.SetBy("exponent", "1e3");
        LocalPrefs.SetBy("", "nothing");
        Assert.Equal(("0.1", "True", 42, 1000f), (LocalPrefs.GetBy("f"), LocalPrefs.GetBy("flag"), LocalPrefs.GetInt("spaced"), LocalPrefs.GetFloat("exponent")));
        Assert.Equal((7, null), (LocalPrefs.GetInt("f", 7), LocalPrefs.GetBy("")));
        var flag = false;
        Assert.True(LocalPrefs.GetValue("flag", ref flag) && flag);
        Assert.False(LocalPrefs.GetValue("spaced", ref flag));
    }

    [Fact]
    public void A_full_disk_keeps_the_values_for_a_later_save()
    {
        var main = Path.Combine(Folder, "ovlocalprefs.bytes");
        LocalPrefs.SetInt("a", 1);
        Directory.CreateDirectory(main + ".new");
        Assert.False(Save());
        Directory.Delete(main + ".new");
        Assert.True(Save());
        File.Delete(main);
        LocalPrefs.SetInt("a", 1);
        Assert.True(Save());
        Assert.False(File.Exists(main));
        LocalPrefs.SetValue("a", 1);
        Save();
        Assert.True(File.Exists(main));
    }
}
