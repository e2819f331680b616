namespace Pexil.Voices;

/// <summary>Makes a spoken piece ready for the game, and measures how loud one is.</summary>
public static class Studio
{
    public const int Rate = 22050;

    // What the ear hears as loudness, of a fifth of a second; the loudest moments of all pieces come to the same.
    private const float Loudness = 0.16f;
    private const float Ceiling = 0.85f;

    public static double Seconds(float[] voice) => (double)voice.Length / Rate;

    /// <summary>Takes the silence around a voice away, and its edge.</summary>
    public static float[] Clean(float[] spoken) => Soften(Trim(spoken));

    /// <summary>Makes a voice as loud as all others, without clicks.</summary>
    public static float[] Finish(float[] voice)
    {
        // A short burst such as P can't be as loud as a vowel without breaking up; single peaks may bend.
        var loud = voice.Select(MathF.Abs).Order().ElementAt(voice.Length * 98 / 100);
        var gain = MathF.Min(Loudness / Measure(voice), 0.8f / loud);
        for (var i = 0; i < voice.Length; i++) voice[i] = Limit(voice[i] * gain);
        Fade(voice);
        return voice;
    }

    /// <summary>Makes a voice slower at the same pitch: pieces overlap, each taken from where it best goes on from the last.</summary>
    public static float[] Stretch(float[] voice, double factor)
    {
        const int half = Rate / 80, search = Rate / 120;
        var result = new float[(int)Math.Ceiling(voice.Length * factor)];
        var last = 0;
        for (var to = 0; to < result.Length; to += half)
        {
            var from = to == 0 ? 0 : Closest((int)(to / factor), last + half);
            for (var i = 0; i < 2 * half && to + i < result.Length; i++)
            {
                var weight = to == 0 && i < half ? 1 : 0.5f - 0.5f * MathF.Cos(MathF.PI * i / half);
                result[to + i] += weight * At(from + i);
            }

            last = from;
        }

        return result;

        float At(int i) => i < voice.Length ? voice[i] : 0;

        int Closest(int expected, int next)
        {
            var (best, highest) = (0, float.MinValue);
            // The last pieces are whole ones too, or the voice would break off before its end.
            var latest = Math.Min(expected + search, voice.Length - 2 * half);
            for (var start = Math.Max(latest - 2 * search, 0); start <= latest; start++)
            {
                var similarity = 0f;
                for (var i = 0; i < half; i += 2) similarity += At(start + i) * At(next + i);
                if (similarity > highest) (best, highest) = (start, similarity);
            }

            return best;
        }
    }

    private static float[] Trim(float[] samples)
    {
        var threshold = samples.Max(MathF.Abs) * 0.02f;
        var first = Array.FindIndex(samples, s => MathF.Abs(s) > threshold);
        var last = Array.FindLastIndex(samples, s => MathF.Abs(s) > threshold);
        return first < 0 ? throw new InvalidDataException("Nothing was said") : samples[Math.Max(0, first - Rate / 200)..Math.Min(samples.Length, last + Rate / 100)];
    }

    /// <summary>Takes the rumble below the voice away, and the edge above it.</summary>
    private static float[] Soften(float[] samples)
    {
        var result = new float[samples.Length];
        float low = 0, dull = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            low += (samples[i] - low) * FilterStep(80);
            dull += (samples[i] - low - dull) * FilterStep(4000);
            result[i] = 0.7f * dull + 0.3f * (samples[i] - low);
        }

        return result;
    }

    // The share of the way to a new value that a filter goes in one sample.
    private static float FilterStep(float frequency, int rate = Rate) => 1 - MathF.Exp(-2 * MathF.PI * frequency / rate);

    /// <summary>By how many decibels a voice is louder than all should be.</summary>
    public static double TooLoud(float[] voice, int rate = Rate) => 20 * Math.Log10(Measure(voice, rate) / Loudness);

    /// <summary>By how many decibels a voice's loudest moments are louder than all that it says.</summary>
    public static double Uneven(float[] voice, int rate = Rate) => 20 * Math.Log10(Measure(voice, rate) / Measure(voice, rate, softest: 0.01f));

    // The mean of all moments that have at least this share of the loudest one's power. Deep tones count less and sharp ones more, as they do for the ear.
    private static float Measure(float[] samples, int rate = Rate, float softest = 0.2f)
    {
        var window = rate / 5;
        var powers = new List<float>();
        var weighted = new float[samples.Length];
        float deep = FilterStep(300, rate), sharp = FilterStep(2000, rate), low = 0, dull = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            low += (samples[i] - low) * deep;
            dull += (samples[i] - dull) * sharp;
            weighted[i] = samples[i] - 0.6f * low + 0.6f * (samples[i] - dull);
        }

        for (var start = 0; start == 0 || start + window <= samples.Length; start += window / 4)
            powers.Add(weighted.Skip(start).Take(window).Sum(s => s * s) / window);
        var loudest = powers.Max();
        return MathF.Sqrt(powers.Where(p => p > loudest * softest).Average());
    }

    // Peaks bend instead of breaking.
    private static float Limit(float sample)
    {
        const float knee = 0.6f, rest = Ceiling - knee;
        var size = MathF.Abs(sample);
        return size <= knee ? sample : MathF.CopySign(knee + rest * MathF.Tanh((size - knee) / rest), sample);
    }

    private static void Fade(float[] samples)
    {
        int rise = Math.Min(samples.Length / 4, Rate / 200), fall = Math.Min(samples.Length / 3, Rate / 50);
        for (var i = 0; i < rise; i++) samples[i] *= (float)i / rise;
        for (var i = 0; i < fall; i++) samples[^(i + 1)] *= (float)i / fall;
    }
}
