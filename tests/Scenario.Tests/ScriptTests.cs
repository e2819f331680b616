namespace Pexil.Scenarios.Tests;

/// <summary>The language: each script with what it prints.</summary>
public class ScriptTests : ScenarioTest
{
    [Theory]
    // Lines of an instant run in one frame; only waits, blocks that repeat and threads take more.
    [InlineData("print a\nprint b", "a b")]
    [InlineData("print a\nwait 0\nprint b\nwait 0.5\nprint c", "a | b | c")]
    [InlineData("nested 3\n\tprint a\n\tprint b\nprint c", "a b | a b | a b c")]
    [InlineData("nested 0\n\tprint a", "a")]
    [InlineData("[n] := 0\nnested -1\n\tprint a\n\t[n] := [n] + 1\n\tif [n] = 3\n\t\twait 0 >\nprint c", "a | a | a | c")]
    [InlineData("nested thread=b\n\tprint b\n\twait 0\n\tprint c\nprint a", "a | b | c")]
    // Depth counts tabs and spaces alike, and a line may be much deeper than the one above it.
    [InlineData("nested\n\t\t\tprint a\n  print b\nprint c", "a b c")]
    // Blocks with nothing in them.
    [InlineData("", "")]
    [InlineData("\t\n", "")]
    [InlineData("nested 3\nif 1\nnested -1\nprint a", "a")]
    [InlineData("macro m\nm\nprint a", "a")]
    // Conditions.
    [InlineData("if 2 >= 2\n\tprint a\nif 1 > 2\n\tprint b\nif 1 <> 2\n\tprint c\nif 1.0 = 1\n\tprint d\nif 1.0 == 1\n\tprint e\nif x != y\n\tprint f", "a c d f")]
    [InlineData("if 0\n\tprint a\nif -1\n\tprint b\nif word\n\tprint c\nif 1 ~ 1\n\tprint d\nif\n\tprint e", "b")]
    // Ways out: of a pass, of a block, of the thread.
    [InlineData("nested 2\n\tprint a <\n\tprint b\nprint c", "a | a c")]
    [InlineData("nested 5\n\tif 1\n\t\tprint a >\n\tprint b\nprint c", "a c")]
    [InlineData("nested\n\tprint a ^\n\tprint b\nprint c", "a")]
    // Jumps go into blocks, and from the top if told so.
    [InlineData("goto there\nprint a\nnested\n\tprint b\n\tthere print c\nprint d", "c d")]
    [InlineData("@top\nprint a\nif [n] == 2\n\tprint end ^\n[n] := 2\ngoto @top loop", "a | a end")]
    [InlineData("nested -1\n\tprint a\n\tgoto there\nnested -1\n\tprint b\nthere print c", "a | c")]
    [InlineData("[n] := 0\nnested -1\n\tprint a\n\t@again\n\t[n] := [n] + 1\n\tif [n] = 3\n\t\tprint end ^\n\tgoto @again", "a | end")]
    [InlineData("nested -1 thread=t\n\tprint a\n\tgoto nowhere\nprint b", "b | a")]
    [InlineData("goto part2:2\npart1 print a\npart2 print b", "b")]
    // Sums go from left to right.
    [InlineData("[x] := 2 + 3 * 4\nprint [x]", "20")]
    [InlineData("[x] := 0.1 + 0.2\n[y] := 7 / 2\n[z] := -1 - 1\nprint [x] [y] [z]", "0.3 3.5 -2")]
    [InlineData("[x] := 123456789\nprint [x]", "123456789")]
    [InlineData("[x] := two words\n[y] :==1 + 1\n[z] := 4:4\nprint [x] [y] [z]", "two words 1 + 1 4")]
    // Variables: everybody's, and a thread's own.
    [InlineData("[x] := a\n[x]$ := b\nprint [x]", "b")]
    [InlineData("nested thread=t\n\twait 0\n\tprint [x]\n[x]$ := shared", " | shared")]
    [InlineData(":= 5\nprint a", "line 0? a")]
    // Macros know their parameters and the calling line's object, and nothing else of the caller.
    [InlineData("macro m [a]=2 [b]\n\tprint [a]-[b]\nm 5\nm\nm 1 2", "5- 2- 1-2")]
    [InlineData("macro m\n\tprint [x] {}\n[x]$ := own\nm <../Body/Head>", "[x] Root/Body/Head")]
    [InlineData("macro m\n\tprint a {part}\nm\n\t{part} <../Body/Tail>", "a Root/Body/Tail")]
    [InlineData("macro m [a] [a]\n\tprint a\nm 1 2\nprint b", "!An item with the same key has already been added. Key: [a] (Parameter 'key')")]
    // Objects by variable; a path is looked for below the line's object.
    [InlineData("{o} := <../Body>\n{e} := Head/Eye <../Body>\n{n} := Nose <../Body>\nprint a {o}\nprint b {e}\nprint c {n}", "a Root/Body b Root/Body/Head/Eye c")]
    [InlineData("getparent up <../Body/Head/Eye>\ngetscenario me\nprint a {up}\nprint b {me}", "a Root/Body/Head b Root/Player")]
    // What says nothing.
    [InlineData("@ a\n!a\n  ~b\nprint \"a\"\n<../Body>\nnonsense 5\n#x\nprint b", "line 5? line 6? b")]
    [InlineData("throw_error oh\nprint a", "!oh")]
    [InlineData("nested thread=t\n\tprint a\n\twait 0\n\tprint b\nwait 0\nwait 0\nthrow_error oh", "a | !oh")]
    public void A_script_prints(string script, string expected) => Assert.Equal(expected.Trim(' ', '|'), Run(script));

    [Theory]
    [InlineData("throw_error oh", "line 2, 'throw_error oh': oh")]
    [InlineData("macro hop [times] =2\n\tprint hop\nhop 3", "line 4, 'hop 3': a parameter of 'macro hop [times] =2' has no name: no space may stand beside its '='")]
    [InlineData("macro hop [times]= 2\n\tprint 20\nhop 3", "line 4, 'hop 3': a parameter of 'macro hop [times]= 2' has no name: no space may stand beside its '='")]
    public void An_error_names_its_line(string script, string error)
    {
        Run("print a\nnested\n\t" + script.Replace("\n", "\n\t"));
        Assert.Equal($"Empty: Root/Player (ScenarioPlayer): {error}", Failure);
    }

    [Theory]
    [InlineData("setactive 0 <../Body/Haed>", "there is no object '../Body/Haed'")]
    [InlineData("{o} := <../Bodi>", "there is no object '../Bodi'")]
    [InlineData("macro m\n\tprint a\nm <../Bodi>", "there is no object '../Bodi'", 2)]
    [InlineData("sond Click", "there is no such command")]
    [InlineData("sound Clikc", "there is no sound 'Clikc'")]
    [InlineData("anim Ries <../Body/Head>", "'Root/Body/Head' cannot play 'Ries'")]
    [InlineData("anim Rise", "it names no object that is to move")]
    [InlineData("nested 3\n\twait zwei", "'zwei' is no number", 1)]
    [InlineData("nested twice", "'twice' is no whole number")]
    [InlineData("wait 0\n\twait 1", "it never runs, since it stands further to the right than 'wait'", 1)]
    [InlineData("if [cuont] > 2", "'[cuont]' is no number")]
    [InlineData("if 3>2", "'3>2' is no number")]
    [InlineData("if 3 => 2", "this is no condition")]
    public void A_mistake_is_told_once_with_its_place_and_the_script_goes_on(string script, string mistake, int line = 0)
    {
        Head.Add<ClipPlayer>();
        Assert.EndsWith("on", Run(script + "\nprint on"));
        var text = script.Split('\n')[line].Trim().Split(" <")[0];
        Assert.Equal([$"Empty: Root/Player (ScenarioPlayer): line {line}, '{text}': {mistake}"], Mistakes);
    }

    [Theory]
    [InlineData("goto edn")]
    [InlineData("goto edn loop")]
    public void A_label_that_is_missing_is_a_mistake(string jump)
    {
        Play($"print a\n{jump}\nend print b");
        Seconds(1);
        Assert.Equal([$"Empty: Root/Player (ScenarioPlayer): line 1, '{jump}': there is no label 'edn'"], Mistakes);
    }

    [Theory]
    [InlineData("@ say <../Nobody>\nnested thread=t\n\tanim Rise T=2 L=1:3 async <../Body/Head>\nsoundstop Click")]
    [InlineData("if a == b\n\tprint <../Nobody>\nwait\nnested 2 <\nmacro m\n\tprint {}\nm")]
    public void What_may_be_left_out_is_no_mistake(string script)
    {
        Asset("animations/Rise.json", """{ "length": 1, "objects": { "": { "position.y": [[0, 0], [1, 100]] } } }""");
        Head.Add<ClipPlayer>();
        Run(script);
        Assert.Empty(Mistakes);
    }

    [Fact]
    public void What_calls_itself_ends_with_an_error()
    {
        Assert.Contains("!More than 100 blocks", Run("macro m\n\tm\nm"));
        Assert.Contains("!More than 100 threads", Run("macro t\n\tnested thread=x\n\t\tt\nt"));
        Assert.EndsWith("still here", Run("print still here"));
    }

    [Fact]
    public void A_player_tells_its_start_and_end_and_can_be_stopped()
    {
        var player = Play("print [who]\nnested -1\n\twait 1");
        var told = new List<string>();
        player.OnScenarioStart = _ => told.Add("start");
        player.OnScenarioFinish = _ => told.Add("finish");
        player.LocalValues["[who]"] = "me";
        player.InitOnStart = false;
        Frames();
        Assert.Equal((false, false, "", true, false), (player.IsPlaying(), player.TryStop(), Output, player.TryStart(), player.TryStart()));
        Assert.Equal(("me", 2), (Output, player.ActiveLine));
        Seconds(3);
        Assert.True(player.TryStop() && player.IsPlaying());
        Frames();
        Assert.Equal((false, "start finish"), (player.IsPlaying(), string.Join(' ', told)));
        Assert.True(player.TryStart());
    }

    [Fact]
    public void Scripts_go_by_game_time_unless_they_choose_another()
    {
        Clock.Scale = 0.5f;
        Run("timescale 0.5\nwait 1\nprint [Time.time]\nsyncto realtime\nprint [Time.time]\nsyncto gametime\nprint [Time.time]");
        var times = Output.Split(' ').Select(float.Parse).ToArray();
        Assert.Equal(1, times[0], 0.06f);
        Assert.Equal(2, times[1], 0.06f);
        Assert.Equal(times[0], times[2]);
    }

    [Fact]
    public void A_pack_may_only_move_what_came_with_it()
    {
        Body.Add<SceneObjectGroup>();
        Clock.Scale = 2;
        var player = Play<PackScenarioPlayer>("setactive 0 <../Body>\nsetactive 0 <../Body/Tail>\ntimescale 5\n[x] := 1\nmacro m\n\tm\nprint a\nsend Quit <../Body>\nif 1\n\thide <../Body/Tail>");
        player.Root = Tail;
        Frames(3);
        Assert.Equal("line 2? line 3? line 4? line 6? line 7?", Output);
        Assert.Equal((true, true, false, 2f, null), (Body.IsOn, Head.IsOn, Tail.IsOn, Clock.Scale, ScenarioPlayer.GetVar("[x]")));
    }

    [Fact]
    public void A_pack_brings_its_script_along_but_no_player_that_may_do_everything()
    {
        TypeTable.Register(typeof(ScenarioPlayer).Assembly);
        PackRules.Allow<PackScenarioPlayer>();
        var pack = Pack.Read("pack", Zip(nameof(PackScenarioPlayer))).Result;
        var copy = pack.Find<SceneObject>("farm")!.Copy();
        Frames(2);
        Assert.False(copy.Find("Cow")!.IsOn);
        pack = Pack.Read("bad", Zip(nameof(ScenarioPlayer))).Result;
        Assert.Contains("is not for packs", Assert.Throws<ContentException>(() => pack.Find<SceneObject>("farm")).Message);

        foreach (var line in new[] { "timescale 5", "nested 2 <Cow>\", \"  send Quit <Cow>", "[x] := 1", "macro hide" })
        {
            pack = Pack.Read("bad", Zip(nameof(PackScenarioPlayer), line)).Result;
            Assert.Contains("a script from a pack may not say", Assert.Throws<ContentException>(() => pack.Find<SceneObject>("farm")).Message);
        }

        static byte[] Zip(string player, string line = "@ a cow") => Zipped.Files(("templates/farm.json",
            $$"""{ "name": "farm", "{{player}}": { "Script": ["setactive 0 <Cow>", "{{line}}"] }, "children": [ { "name": "Cow" } ] }"""));
    }
}
