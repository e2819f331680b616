using System.Collections.Concurrent;
using System.Security.Cryptography;
using NVorbis;
using Pexil.Voices;

namespace Pexil.Alphabet.Tests;

public class VoicesTests : GameTest
{
    [Fact]
    public void A_missing_voice_is_named_once_and_a_movement_without_a_sound_never()
    {
        ExpectReport("There is no voice");
        var log = ReportLog.Begin();
        foreach (var asked in (string[])["Sounds/Letters/zh/NONE", "Sounds/Letters/en/NONE", "en/None", "en/None", "Sounds/moves/Nod", "Sounds/Snap"])
            Assets.Find<AudioClip>(asked);
        Assert.Equal(["There is no voice 'en/letters/NONE'", "There is no voice 'en/lines/None'"], log.Lines);
    }

    [Fact]
    public void The_main_character_has_every_line_in_every_language()
    {
        var lines = DefaultsContainer.AlphabetLanguages.ToDictionary(lang => lang, lang => Script.Read(lang.ToString()).ToObject<Dictionary<string, string>>()!);
        var clips = lines[OrunAppUILang.en].Keys.ToHashSet();
        Assert.All(lines.Values, own => Assert.Equal(clips, own.Keys.ToHashSet()));
        Assert.All(lines.Values, own => Assert.Equal(own.Count, own.Values.Where(text => text.Trim().Length > 3).Distinct().Count()));
    }

    /// <summary>A letter and a syllable must be over before the next one follows, 0.8 seconds later.</summary>
    [Fact]
    public void All_that_the_game_may_say_can_be_heard()
    {
        var faults = new ConcurrentBag<string>();
        Parallel.ForEach(DefaultsContainer.AlphabetLanguages.SelectMany(Script.Of).Where(s => Assets.File("voices", s.File) is not null), saying =>
        {
            var (voice, rate) = Read(Assets.File("voices", saying.File)!);
            var loud = Studio.TooLoud(voice, rate);
            if (Math.Abs(loud) > 3) faults.Add($"{saying.File} is {Math.Abs(loud):0.0} dB {(loud > 0 ? "louder" : "softer")} than the others: {saying.Written}");
            // A syllable may end in a whisper.
            if (saying.Part is Part.Words or Part.Lines && Studio.Uneven(voice, rate) > 3) faults.Add($"{saying.File} has a sound that drowns the rest: {saying.Written}");
        });
        foreach (var saying in DefaultsContainer.AlphabetLanguages.SelectMany(Script.Of))
        {
            var (shortest, longest) = saying.Part switch { Part.Letters or Part.Syllables => (0.3, 0.81), Part.Words => (0.25, 2.5), _ => (0.5, 15) };
            // Chinese children learn the English letters and words.
            if (saying.Language == OrunAppUILang.en && saying.Part != Part.Lines && Assets.Find<AudioClip>(saying.Address.Replace("/en/", "/zh/")) is null)
                faults.Add($"{saying.Address} is missing in Chinese");
            var length = Assets.Find<AudioClip>(saying.Address)?.Length;
            if (length is null) faults.Add($"{saying.Address} is missing: {saying.Written}");
            else if (length < shortest || length > longest) faults.Add($"{saying.Address} lasts {length:0.00} s: {saying.Written}");
        }

        Assert.Empty(faults);
    }

    private static (float[] Voice, int Rate) Read(string file)
    {
        using var voice = new VorbisReader(file);
        var samples = new float[voice.TotalSamples * voice.Channels];
        for (int at = 0, count; (count = voice.ReadSamples(samples, at, samples.Length - at)) > 0;) at += count;
        // A recording may have two channels.
        return ([.. samples.Chunk(voice.Channels).Select(moment => moment.Average())], voice.SampleRate);
    }

    /// <summary>Whoever speaks hundreds of them may save one under two names.</summary>
    [Fact]
    public void No_word_and_no_line_is_heard_in_place_of_another() =>
        Assert.Empty(DefaultsContainer.AlphabetLanguages.SelectMany(Script.Of)
            .Where(s => s.Part is Part.Words or Part.Lines && Assets.File("voices", s.File) is not null)
            .GroupBy(s => (s.Language, Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(Assets.File("voices", s.File)!)))))
            .Where(same => same.DistinctBy(s => s.Written).Count() > 1)
            .Select(same => string.Join(" = ", same.Select(s => s.File))));

    [Fact]
    public void No_two_voices_share_a_file_where_capitals_do_not_count() =>
        Assert.Empty(DefaultsContainer.AlphabetLanguages.SelectMany(Script.Of).GroupBy(s => s.File.ToLowerInvariant()).Where(same => same.Count() > 1).Select(same => same.Key));
}
