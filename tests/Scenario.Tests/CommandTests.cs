namespace Pexil.Scenarios.Tests;

/// <summary>What commands do to objects, sounds and the game.</summary>
public class CommandTests : ScenarioTest
{
    public CommandTests()
    {
        Asset("animations/Rise.json", """{ "length": 1, "objects": { "": { "position.y": [[0, 0, "line"], [1, 100]] } } }""");
        Head.Add<ClipPlayer>();
        Tail.Add<ClipPlayer>();
    }

    private float Time => (float)Clock.Time;

    [Theory]
    [InlineData("anim Rise <../Body/Head>", 1)]
    [InlineData("anim Rise T=2 <../Body/Head>", 2)]
    [InlineData("anim Rise S=2 L=3 <../Body/Head>", 1.5f)]
    [InlineData("anim Rise L=2 P=0.5 <../Body/Head>", 3)]
    [InlineData("anim Rise From=0.5 <../Body/Head>", 0.5f)]
    [InlineData("anim Rise L=3 T1=2 <../Body/Head>", 2)]
    [InlineData("animspeed 4\nanim Rise <../Body/Head>", 0.25f)]
    [InlineData("anim Rise <../Body/Head>\n\t<../Body/Tail>", 1)]
    [InlineData("anim Rise loop <../Body/Head>", 0)]
    [InlineData("anim Rise async <../Body/Head>", 0)]
    [InlineData("anim Rise <../Body>", 0)]
    [InlineData("wait 0.5\nwait 0.5:0.5", 1)]
    public void A_script_waits_as_long_as_a_line_takes(string script, float seconds)
    {
        Run(script);
        Assert.Equal(seconds, Time, 0.09f);
    }

    [Fact]
    public void Animations_move_objects_and_can_hand_their_place_on()
    {
        Run("anim0p Rise L=2 <../Body/Head>");
        Assert.Equal((0, 200), (Head.Transform.LocalPosition.Y, MathF.Round(Body.Transform.Position.Y)));
        Play("anim Rise loop <../Body/Tail>");
        Seconds(1.5);
        Assert.Equal(50, Tail.Transform.LocalPosition.Y, 3f);
        Run("anim Rise stop <../Body/Tail>");
        Assert.False(Tail.Need<ClipPlayer>().IsPlaying);
    }

    [Fact]
    public void Sounds_are_played_awaited_faded_and_stopped()
    {
        var tone = AudioClip.FromSamples("Tone", new float[2000], 1000);
        ScenarioPlayer.SetObjVar("tone", tone, true);
        Run("{tone} sound\nsound {tone} sync=0.5\nprint a");
        Assert.Equal((2, 1f), (AudioController.SoundsCount, MathF.Round(Time, 1)));
        Run("soundstop Tone\nsound {tone} T=1 V=0.5 loop sync=1.5");
        var sound = Audio.FindSound("Tone")!;
        Assert.Equal((2, 0.5f, true), (sound.Pitch, sound.Volume, sound.Loop));
        Assert.Equal(2.5f, Time, 0.1f);
        Run("soundfade Tone -1");
        Seconds(0.5);
        Assert.Equal(0.25f, sound.Volume, 0.02f);
        Run("soundfade Tone 0.5");
        Seconds(0.5);
        Assert.Equal(1, sound.Volume);
        Run("soundvolume 0.1\nvoicevolume 0.2\nmusicvolume 0.3\nmastervolume 0.4");
        Assert.Equal((0.1f, 0.2f, 0.3f, 0.4f), (Audio.SoundVolume, Audio.VoiceVolume, Audio.MusicVolume, AudioListener.Volume));
        Play<ScenarioPlayer>("sound {tone}", "Player REPEATING");
        Frames(2);
        Assert.Equal(1, AudioController.SoundsCount);
    }

    [Fact]
    public void A_copy_takes_the_place_of_another_object_or_goes_under_it()
    {
        Tail.Transform.LocalPosition = new(5, 6, 7);
        Head.Transform.LocalPosition = new(1, 0, 0);
        Run("clone PR <../Body/Head>\n\t{copy} := <../Body/Tail>\nprint at {copy}\nclone P children <../Body/Head/Eye>\n\t<../Body/Head>");
        Frames();
        Assert.Equal("at Root/Body/Head", Output);
        var copy = (SceneObject)ScenarioPlayer.GetObjVar("copy", null, true)!;
        Assert.Equal((new(5, 6, 7), true, 2), (copy.Transform.LocalPosition, Tail.IsDestroyed, Head.Transform.ChildCount));
        Assert.Contains("!'clone' has no object", Run("clone P\n\t<../Body/Head>"));
    }

    [Theory]
    [InlineData(typeof(PictureRenderer))]
    [InlineData(typeof(TextRenderer))]
    public void A_copy_that_follows_shows_itself_with_its_original(Type kind)
    {
        var original = (Renderer)Head.EnsureComponent(kind)!;
        if (original is TextRenderer text) (text.Text, text.FontSize, text.Size) = ("I", 300, new(200, 300));
        original.Color = new(1, 0, 0);
        Body.Transform.LocalPosition = new(0, 0, 10);
        Tail.Transform.LocalPosition = new(300, 0, 0);
        Run("cloneB P <../Body/Head>\n\t<../Body/Tail>");
        var copy = Body.Transform.Children.Last();
        Assert.Equal(("Tail", true), (copy.Name, IsSeen()));
        original.IsEnabled = false;
        Frames();
        Assert.False(IsSeen());
        original.IsEnabled = true;
        Frames();
        Assert.True(IsSeen());
        original.Destroy();
        Frames(2);
        Assert.Null(copy.Get<CloneBDerivativeController>());

        bool IsSeen()
        {
            using var picture = Picture();
            var at = Pixel(copy.Transform.Position);
            return Enumerable.Range((int)at.X - 60, 120).Any(x => picture.GetPixel(x, Screen.Height - (int)at.Y) is { Red: 255, Green: 0 });
        }
    }

    [Fact]
    public void Objects_are_switched_grouped_moved_and_removed()
    {
        Run("components_add PictureRenderer Nonsense <../Body/Head>\nhide <../Body/Head>");
        Assert.False(Head.Need<PictureRenderer>().IsEnabled);
        Run("show B=0 <../Body/Head>\ncomponents_disable ClipPlayer <../Body/Head>\ncomponents_remove PictureRenderer <../Body/Tail>");
        Assert.Equal((true, false), (Head.Need<PictureRenderer>().IsEnabled, Head.Need<ClipPlayer>().IsEnabled));

        Body.Add<SceneObjectGroup>();
        Run("filter name=T|Eye regex=1 <../Body>\nsetactive 0 <../Body>");
        Assert.Equal((true, true, false, true), (Body.IsOn, Head.IsOn, Tail.IsOn, Eye.IsOn));
        Run("setactive <../Body/Tail>\nfilter name=Eye regex=0 children=1 layers=Default <../Body>\nparent <.>\n\t<../Body>");
        Assert.Equal(("Root/Player/Eye", true), (Eye.Path, Tail.IsOn));
        Run("filter name= tag=none inverse=1 children=0 <../Body>\ndestroy <../Body>");
        Assert.Equal((false, true, true), (Body.IsDestroyed, Head.IsDestroyed, Tail.IsDestroyed));
    }

    [Fact]
    public void Messages_reach_those_who_listen()
    {
        var heard = new List<string>();
        Messages.Subscribe("Hello", (string a, string b) => heard.Add(a + b));
        Messages.Subscribe("Look", (string a, EngineObject? o) => heard.Add(a + o?.Name));
        ScenarioStagesEnd.ScenarioEnd += (_, _) => heard.Add("end");
        Run("! Hello a b\n! Nobody a\n!! Look at <../Body/Head>\nend");
        Assert.Equal(["ab", "atHead", "end"], heard);
    }

    [Fact]
    public void A_tap_is_told_to_the_object_that_it_hits()
    {
        var texture = new Texture2D(2, 1) { Filter = TextureFilter.Point };
        texture.SetPixels([new Color(1, 1, 1, 0.3f), Color.White]);
        texture.Apply();
        var picture = Head.Add<PictureRenderer>();
        (picture.Texture, picture.Size) = (texture, new(200, 200));
        Body.Transform.LocalPosition = new(0, 0, 10);
        TrackTouches();
        Play("nested -1\n\ttouch var=any\n\t\tvar=head alpha=0.5 <../Body/Head>\n\t\tvar=below all <../Body>\n\tif [any] = 1\n\t\tprint [any][head][below]");
        Frames(2);
        foreach (var x in (float[])[-50, 50, 500]) Tap(new(x, 0, 0));
        Assert.Equal("101 | 111 | 100", Output);
    }

    [Fact]
    public void Players_that_wait_take_no_memory()
    {
        for (var i = 0; i < 200; i++) Play("wait 1000");
        Frames(10);
        // The time is written down once a frame, for all of them.
        Assert.InRange(MemoryOfFrame(), 0, 500);
    }
}
