namespace Pexil.Presentation.Tests;

public sealed class AudioTests : GameTest
{
    private static readonly AudioClip Tone = Clip("Tone", 4);

    public AudioTests() => new SceneObject("Ear").Add<AudioListener>();

    private static AudioClip Clip(string name, double seconds)
    {
        var samples = new float[(int)(seconds * 1000)];
        Array.Fill(samples, 0.5f);
        return AudioClip.FromSamples(name, samples, 1000);
    }

    /// <summary>How loud the one playing sound reaches the ear.</summary>
    private static float Loudness => Assert.Single(Mixer.Playing).Volume;

    [Fact]
    public void Volumes_of_sound_and_group_multiply_and_a_group_can_be_muted()
    {
        var sound = Audio.PlaySound(Tone, volume: 0.5f)!;
        Audio.SoundVolume = 0.5f;
        Assert.Equal(0.25f, Loudness);
        AudioController.GetGroup("sfx").Enabled = false;
        Seconds(1);
        Assert.Equal(0, Loudness);
        AudioController.GetGroup("sfx").Enabled = true;
        Assert.Equal((0.25f, true), (Loudness, (bool)sound));
        Assert.Equal(1, sound.Time, 0.02f);
        Assert.Same(sound, Audio.FindSound("Tone"));
        Audio.AbortSound(Tone);
        Frames();
        Assert.Equal((0, false), (AudioController.SoundsCount, (bool)sound));
    }

    [Fact]
    public void Speed_may_be_a_time_or_negative_and_a_sound_goes_when_it_is_over()
    {
        Assert.Equal(2, Audio.PlaySound(Tone, speed: 2, speedIsTime: true)!.Pitch);
        Assert.Equal(1.5f, Audio.PlaySound(Tone, timeStart: 1.5f)!.Time);
        Audio.AbortAllSounds();

        var back = Audio.PlaySound(Tone, speed: -1)!;
        Assert.Equal((3.999f, -4), (back.Time, back.PlayLength));
        Seconds(1);
        Assert.Equal(3, back.Time, 0.02f);
        back.PlayLength = -1;
        Seconds(0.8);
        Assert.Equal((false, 0), (back.IsPlaying, AudioController.SoundsCount));
    }

    [Fact]
    public void Fades_reach_their_volume_in_game_time_and_a_negative_one_ends_the_sound()
    {
        var sound = Audio.PlaySound(Tone, groupName: "music")!;
        sound.Fade(1, 0.2f);
        Seconds(0.5);
        Assert.Equal(0.6f, Loudness, 0.02f);
        Seconds(0.6);
        Assert.Equal(0.2f, Loudness, 0.001f);
        sound.Fade(0, 0.5f);
        Frames();
        Assert.Equal(0.2f, sound.Volume, 0.001f);

        var group = AudioController.GetGroup("music");
        group.Fade(0.5f, -1);
        Seconds(0.6);
        Assert.Equal((0, 1), (group.Volume, group.SoundsCount));
        sound.Fade(0.001f, -1);
        Frames(2);
        Assert.Equal(0, group.SoundsCount);
    }

    [Fact]
    public void A_sound_on_an_object_fades_and_ends_also_if_it_is_the_first_of_all()
    {
        var sound = AudioController.Play("sfx", new SceneObject("Bell"), Tone)!;
        sound.Fade(1, -1);
        Seconds(0.5);
        Assert.Equal(0.5f, Loudness, 0.02f);
        Seconds(0.6);
        Assert.Equal((false, 0), (sound, AudioController.SoundsCount));
    }

    [Fact]
    public void A_paused_sound_keeps_its_place_even_at_the_very_start()
    {
        var sound = Audio.PlaySound(Tone)!;
        sound.Paused = true;
        Seconds(1);
        Assert.Equal((true, false, 1), (sound.Paused, sound.Stopped, AudioController.SoundsCount));
        sound.Paused = false;
        Seconds(1);
        Assert.Equal(1, sound.Time, 0.02f);
    }

    public class Greeting : Component
    {
        public Sound? Sound;
        protected override void Wake() => Sound = Audio.PlaySound(Tone);
    }

    [Fact]
    public void Sounds_end_with_the_scene_that_hears_them_unless_they_are_to_stay()
    {
        Asset("scenes/Next.json", """[ { "name": "Ear", "AudioListener": {}, "Greeting": {} } ]""");
        Frames();
        var gone = Audio.PlaySound(Tone)!;
        var fading = Audio.PlaySound(Tone)!;
        fading.UnloadFade = 1;
        var staying = AudioController.Play("music", Tone, dontDestroy: true)!;
        Frames();
        Scenes.Load("Next");
        Frames(2);
        Assert.Equal((false, true, true, true), (gone, fading, staying, Search.First<Greeting>()!.Sound!));
        Seconds(0.5);
        Assert.Equal(0.5f, fading.Volume, 0.05f);
        Seconds(0.6);
        Audio.AbortAllSounds();
        Assert.Equal((false, true), (fading, staying));
        AudioController.GetGroup("music").StopAll(true);
        Assert.Equal(0, AudioController.SoundsCount);
    }

    [Fact]
    public void Taps_in_a_row_make_one_click_and_a_later_one_another()
    {
        var heard = NoteSounds();
        Audio.PlayClick();
        Frames();
        Audio.PlayClick();
        Assert.Single(heard);
        StepUntil(() => !Audio.ClickSound);
        Audio.PlayClick(0.5f);
        Assert.Equal(["UI/SingleClick", "UI/SingleClick"], heard);
        Assert.NotNull(Audio.PlaySound("Snap"));
        Assert.Null(Audio.PlaySound("no such sound"));
    }

    [Fact]
    public void A_clip_may_have_a_mixer_group_of_its_own()
    {
        Asset("settings/AudioMixers/AudioMixerGroupSettings.json", """
            { "audioGroups": [ { "groupName": "VoiceMain", "clips": ["Snap"] }, { "groupName": "Music", "clips": ["Snap"] } ] }
            """);
        Directory.CreateDirectory(Path.Combine(Assets.Root, "sounds"));
        File.Copy(RealAssets.Sound("Snap.ogg"), Path.Combine(Assets.Root, "sounds/Snap.ogg"));
        Assets.Root = Assets.Root;
        TypeTable.Register(typeof(Audio).Assembly);
        Audio.PlaySound("Snap");
        Audio.PlaySound(Tone);
        Assert.Equal(["VoiceMain", ""], Mixer.Playing.Select(s => s.Group));

        Assert.True(OrunAudioMixer.SetFloat("Sfx", 0, true) && OrunAudioMixer.GetFloat("Sfx", out var silent) && silent == -144);
        OrunAudioMixer.SetFloat("Sfx", -6);
        OrunAudioMixer.GetFloat("Sfx", out var half, true);
        Assert.Equal(0.501f, half, 0.001f);
        Assert.False(OrunAudioMixer.GetFloat("sfx", out _));
    }
}
