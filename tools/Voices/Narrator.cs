using System.Text.RegularExpressions;

namespace Pexil.Voices;

/// <summary>Speaks one saying the way the game wants to hear it, and notes what still falls short.</summary>
internal sealed partial class Narrator(Reader reader)
{
    // The main character is small and lively; words and sounds come in a calm voice.
    private const int Lively = 72, Calm = 58;

    // A child tells two sounds apart only if they last; and none may hold up a letter that runs about.
    private const double ShortestSound = 0.3, LongestSound = 0.8;
    private const int Fastest = 320, Slowest = 80;
    private const double MostStretch = 1.4;

    // In decibels: a difference that nobody notices.
    private const double Unheard = 1.5;

    private readonly List<string> spokenTexts = [];

    /// <summary>What falls short of what a child needs.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>What the speech program was given.</summary>
    public string Read => string.Join(" | ", spokenTexts);

    public float[] Say(Saying saying) => saying.Part switch
    {
        Part.Lines => SayLine(saying.Written),
        // A word is what the whole round was for: also a short one takes its time.
        Part.Words => Speak(reader.Read(Part.Words, saying.Written), 110, Calm, 0.45 + 0.07 * saying.Written.Length),
        _ => SaySound(saying.Part, saying.Written, Calm),
    };

    /// <summary>A letter's sound, written [B], is spoken by itself: between words the speech program swallows it.</summary>
    private float[] SayLine(string line)
    {
        var voice = new List<float>();
        foreach (Match piece in Pieces().Matches(line))
        {
            var written = piece.Value.TrimEnd(' ', '\u00a0', '¡');
            var letter = piece.Groups[1].Value;
            var isLast = piece.Index + piece.Length == line.Length;
            var pauseSeconds = written[^1] switch { '!' or '?' or '.' => 0.45, ',' => 0.2, _ => 0.1 };
            if (letter != "") voice.AddRange(SaySound(Part.Letters, letter.ToUpperInvariant(), Lively));
            // Without a comma, words that lead up to a sound would end as if all were said.
            else voice.AddRange(Words(isLast || pauseSeconds > 0.1 ? written : written + ","));
            if (!isLast) voice.AddRange(new float[(int)(Studio.Rate * pauseSeconds)]);
        }

        return [.. voice];

        float[] Words(string text) => Speak($"<prosody range='high'>{reader.Read(Part.Lines, text)}</prosody>", 135, Lively);
    }

    private float[] SaySound(Part part, string written, int pitch)
    {
        var voice = Speak(reader.Read(part, written), 105, pitch, ShortestSound, LongestSound);
        if (Studio.Seconds(voice) < ShortestSound) Faults.Add($"{written} lasts only {Studio.Seconds(voice):0.00} s");
        return voice;
    }

    /// <summary>Speaks slower or faster until the voice lasts as long as it should.</summary>
    private float[] Speak(string text, int speed, int pitch, double shortest = 0, double longest = double.MaxValue)
    {
        spokenTexts.Add(text);
        var voice = Say();
        while (Studio.Seconds(voice) > longest && speed < Fastest)
        {
            speed += 15;
            voice = Say();
        }

        while (Studio.Seconds(voice) < shortest && speed > Slowest)
        {
            speed -= 10;
            voice = Say();
        }

        if (Studio.Seconds(voice) < shortest) voice = Studio.Stretch(voice, Math.Min(shortest / Studio.Seconds(voice), MostStretch));
        voice = Studio.Finish(voice);
        var louder = Studio.TooLoud(voice);
        if (Math.Abs(louder) > Unheard) Faults.Add($"{text} is {Math.Abs(louder):0.0} dB {(louder > 0 ? "louder" : "softer")} than the others");
        return voice;

        float[] Say() => Studio.Clean(Speaker.Speak(text, $"{reader.Voice}+f2", speed, pitch));
    }

    // A letter's sound with the signs after it, or the words up to the next sound.
    [GeneratedRegex(@"\[(\w)\][^\w\[]*|[^\[]+")]
    private static partial Regex Pieces();
}
