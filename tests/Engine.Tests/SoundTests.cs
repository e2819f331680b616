namespace Pexil.Engine.Tests;

public class SoundTests : GameTest
{
    /// <summary>Counts up by a thousandth a sample, so that every sample tells its place.</summary>
    private static AudioClip Ramp(int samples = 800, int rate = Mixer.Rate) =>
        AudioClip.FromSamples("ramp", [.. Enumerable.Range(0, samples).Select(i => i / 1000f)], rate);

    private static AudioSource Source(AudioClip clip)
    {
        var source = new SceneObject("speaker").Add<AudioSource>();
        source.Clip = clip;
        return source;
    }

    private static float[] Left => [.. Mixer.Output.ToArray().Where((_, i) => i % 2 == 0)];

    private static AudioClip Sweep()
    {
        var file = Path.Combine(AppContext.BaseDirectory, "Files", "sweep.ogg");
        return AudioClip.FromVorbis("sweep", File.ReadAllBytes(file));
    }

    [Fact]
    public void A_source_plays_its_samples_exactly_and_then_stands_at_the_start()
    {
        var (source, heard) = (Source(Ramp()), NoteSounds());
        source.Play();
        Frames(1, 600.0 / Mixer.Rate);
        Assert.Equal((true, 600), (source.IsPlaying, source.Sample));
        Assert.Equal(0.599f, Left[^1], 4);
        Frames(1, 300.0 / Mixer.Rate);
        Assert.Equal((false, 0), (source.IsPlaying, source.Sample));
        Assert.Equal(0, Left[^1]);
        Assert.Equal(["ramp"], heard);
        Assert.Empty(Mixer.Playing);
    }

    [Fact]
    public void A_negative_speed_plays_from_the_last_sample_to_the_first()
    {
        var source = Source(Ramp());
        source.Pitch = -2;
        source.Play();
        Assert.Equal(799, source.Sample);
        Frames(1, 100.0 / Mixer.Rate);
        Assert.Equal(599, source.Sample);
        Assert.Equal([0.799f, 0.797f], Left[..2].Select(s => MathF.Round(s, 3)));
        Frames(1, 300.0 / Mixer.Rate);
        Assert.False(source.IsPlaying);

        source.Play();
        source.Pitch = float.PositiveInfinity;
        Assert.Equal((false, 0), (source.IsPlaying, source.Sample));
    }

    [Fact]
    public void A_paused_source_keeps_its_place_and_a_looping_one_goes_round()
    {
        var source = Source(Ramp());
        source.Play();
        Frames(1, 500.0 / Mixer.Rate);
        source.Pause();
        Frames(10);
        Assert.Equal((false, true, 500), (source.IsPlaying, source.IsPaused, source.Sample));
        source.Resume();
        source.Loop = true;
        Frames(1, 400.0 / Mixer.Rate);
        Assert.Equal((true, 100), (source.IsPlaying, source.Sample));
        source.Play();
        Assert.Equal(0, source.Sample);
        source.Time = 700f / Mixer.Rate;
        Assert.Equal(700, source.Sample);
        source.Loop = false;
        Frames(1);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void Volumes_multiply_read_back_as_written_and_never_crack()
    {
        var source = Source(AudioClip.FromSamples("one", Enumerable.Repeat(0.5f, 48000).ToArray(), Mixer.Rate));
        source.GroupName = "Music";
        source.Volume = 0.5f;
        MixerGroups.Find("Music")!.Volume = 0.3f;
        Assert.Equal(0.3f, MixerGroups.Find("Music")!.Volume);
        source.Play();
        var heard = new List<float>();
        void Listen()
        {
            Frames();
            heard.AddRange(Left);
        }

        Listen();
        Assert.Equal(0.075f, Left[^1], 4);
        MixerGroups.Find("Music")!.Volume = 0;
        Listen();
        Assert.Equal(0, Left[^1]);
        MixerGroups.Find("Music")!.Volume = 1;
        Listen();
        Assert.Equal(0.25f, Left[^1], 4);
        source.Pause();
        Listen();
        Assert.Equal(0, Left[^1]);
        source.Resume();
        source.Sample = 20000;
        Listen();
        Assert.Equal(0.25f, Left[^1], 4);
        source.Owner.Destroy();
        Assert.False(source.IsPlaying);
        Listen();
        Assert.Equal(0, Left[^1]);
        Assert.True(heard.Zip(heard.Skip(1), (a, b) => Math.Abs(a - b)).Max() < 0.01f);
    }

    [Fact]
    public void Many_sounds_at_once_are_no_louder_than_a_speaker_can_be()
    {
        var clip = AudioClip.FromSamples("waves", Enumerable.Range(0, 48000).Select(i => i % 200 < 100 ? 0.5f : -0.5f).ToArray(), Mixer.Rate);
        for (var i = 0; i < 20; i++) Mixer.PlayOnce(clip);
        Frames();
        Assert.InRange(Left.Max(), 0.9f, 1f);
        Assert.InRange(Left.Min(), -1f, -0.9f);
    }

    [Fact]
    public void What_is_stopped_a_breath_before_its_end_is_heard_whole()
    {
        var source = Source(AudioClip.FromSamples("one", Enumerable.Repeat(0.5f, 9600).ToArray(), Mixer.Rate));
        source.Play();
        Frames(1, 7600.0 / Mixer.Rate);
        source.Owner.Destroy();
        Assert.False(source.IsPlaying);
        Frames(1, 2400.0 / Mixer.Rate);
        Assert.Equal(2000, Left.Count(sample => sample == 0.5f));
    }

    [Fact]
    public void A_file_sounds_the_same_from_wherever_it_begins()
    {
        var clip = Sweep();
        Assert.Equal((1, 44100, 3f), (clip.Channels, clip.Rate, clip.Length));
        var source = Source(clip);
        source.Pitch = (float)Mixer.Rate / clip.Rate;
        source.Play();
        Frames(1, 3.1);
        var whole = Left;
        Assert.False(source.IsPlaying);
        Assert.InRange(whole.Max(), 0.4f, 0.7f);
        Assert.InRange(whole.Take(clip.Samples).Zip(whole.Skip(1), (a, b) => Math.Abs(a - b)).SkipLast(1).Max(), 0.1f, 0.25f);

        // Far from what is decoded, backwards over the pieces, and after everything was let go.
        foreach (var start in (int[])[100_000, 40_000, 70_000, 10])
        {
            Statics.Reset();
            source = Source(clip);
            source.Pitch = (float)Mixer.Rate / clip.Rate;
            source.Sample = start;
            source.Play();
            Frames(1, 0.3);
            for (var i = 300; i < 14_000; i += 97) Assert.Equal(whole[start + i], Left[i], 0.002f);
        }
    }

    [Fact]
    public void Mixing_allocates_nothing()
    {
        var clip = Ramp(48000);
        for (var i = 0; i < 10; i++) Source(clip).Play();
        var buffer = new float[2048];
        Assert.Equal(0, MemoryOf(() => Mixer.Mix(buffer)));
    }

    [Fact]
    public void A_wave_file_gives_its_samples_and_one_that_is_cut_off_an_error()
    {
        // Two channels, 8000 samples a second, with a part that means nothing here and a length that was left open.
        byte[] file = [.. "RIFF\0\0\0\0WAVEnote\u0003\0\0\0abc\0fmt \u0010\0\0\0\u0001\0\u0002\0\u0040\u001f\0\0\0}\0\0\u0004\0\u0010\0data"u8, 255, 255, 255, 255, 0, 64, 0, 192, 0, 0, 0, 32];
        var clip = AudioClip.FromWave("wave", file);
        Assert.Equal((2, 8000, 2), (clip.Channels, clip.Rate, clip.Samples));
        var wave = Source(clip);
        wave.Pitch = (float)Mixer.Rate / clip.Rate;
        wave.Play();
        Frames();
        Assert.Equal([0.5f, -0.5f, 0, 0.25f], Mixer.Output[..4].ToArray());
        for (var cut = 0; cut < file.Length - 8; cut += 3) Assert.Throws<InvalidDataException>(() => AudioClip.FromWave("cut", file.AsSpan(0, cut)));
    }

    [Fact]
    public void What_is_hidden_or_has_its_clip_thrown_away_falls_silent()
    {
        var source = Source(Ramp(48000));
        source.Play();
        Frames();
        source.Owner.IsOn = false;
        Assert.Empty(Mixer.Playing);
        source.Play();
        Assert.Empty(Mixer.Playing);
        source.Owner.IsOn = true;
        source.Play();
        Frames();
        source.Clip!.Destroy();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void What_is_no_sound_is_named()
    {
        Asset("sounds/broken.ogg", "not a sound, though long enough to be looked at by whoever reads heads");
        var error = Assert.Throws<InvalidDataException>(() => Assets.Find<AudioClip>("broken"));
        Assert.Contains("broken", error.Message);
        Assert.Null(Assets.Find<AudioClip>("absent"));
    }
}
