namespace Pexil.Sounds;

/// <summary>The instruments and noises that recipes name: each gives one mono voice.</summary>
internal static class Voices
{
    private const float FullTurn = 2 * MathF.PI;

    public static float[] Make(string voice, float from, float to, float length, float attack, int seed) => voice switch
    {
        "sine" => Tone(from, to, length, attack, decay: length / 3, p => MathF.Sin(p)),
        "soft" => Tone(from, to, length, attack, decay: length / 2.5f, p => MathF.Sin(p) + 0.2f * MathF.Sin(2 * p) + 0.06f * MathF.Sin(3 * p)),
        "marimba" => Mallet(from, length, [(1, 1, 1), (3.93f, 0.22f, 0.25f), (9.2f, 0.05f, 0.08f)]),
        "bell" => Mallet(from, length, [(1, 1, 1), (2, 0.35f, 0.7f), (3.01f, 0.2f, 0.45f), (5.4f, 0.1f, 0.2f)]),
        "bass" => Tone(from, to, length, Math.Max(attack, 0.008f), decay: length / 2, p => MathF.Sin(p) + 0.3f * MathF.Sin(2 * p) + 0.08f * MathF.Sin(3 * p)),
        "pad" => Pad(from, length),
        "flute" => Flute(from, length, seed),
        "pluck" => Pluck(from, length, seed),
        "noise" => Noise(from, to, length, attack, seed),
        "giggle" => Giggle(from, to, length),
        "purr" => Purr(length, seed),
        _ => throw new ArgumentException($"There is no voice '{voice}'"),
    };

    private static float[] Fill(float length, Func<float, float> at)
    {
        var samples = new float[(int)(length * Sound.Rate)];
        for (var i = 0; i < samples.Length; i++) samples[i] = at((float)i / Sound.Rate);
        return samples;
    }

    private static float[] Tone(float from, float to, float length, float attack, float decay, Func<float, float> wave)
    {
        var phase = 0f;
        return Fill(length, t =>
        {
            phase += FullTurn * from * MathF.Pow(to / from, t / length) / Sound.Rate;
            return wave(phase % FullTurn) * Shape(t, length, attack) * MathF.Exp(-t / decay);
        });
    }

    // Rises in the attack and falls to nothing in the last fiftieth of a second.
    private static float Shape(float t, float length, float attack) =>
        Math.Clamp(t / Math.Max(attack, 0.001f), 0, 1) * Math.Clamp((length - t) / 0.02f, 0, 1);

    private static float[] Mallet(float pitch, float length, (float Ratio, float Volume, float Decay)[] partials)
    {
        var ring = 0.55f * MathF.Sqrt(440 / pitch);
        return Fill(length, t => Shape(t, length, 0.002f) * partials.Sum(p =>
            pitch * p.Ratio > 16000 ? 0 : p.Volume * MathF.Exp(-t / (ring * p.Decay)) * MathF.Sin(FullTurn * pitch * p.Ratio * t)));
    }

    private static float[] Pad(float pitch, float length) => Fill(length, t =>
    {
        var sum = 0f;
        foreach (var detune in (float[])[0.997f, 1, 1.003f])
            sum += MathF.Sin(FullTurn * pitch * detune * t) + 0.25f * MathF.Sin(FullTurn * 2 * pitch * detune * t);
        return sum / 3 * Math.Clamp(t / 0.5f, 0, 1) * Math.Clamp((length - t) / 0.6f, 0, 1);
    });

    private static float[] Flute(float pitch, float length, int seed)
    {
        var random = new Random(seed);
        float phase = 0, breath = 0;
        return Fill(length, t =>
        {
            var vibrato = 1 + 0.004f * MathF.Sin(FullTurn * 5 * t) * Math.Clamp((t - 0.2f) * 4, 0, 1);
            phase += FullTurn * pitch * vibrato / Sound.Rate;
            breath += (random.NextSingle() - 0.5f - breath) * 0.2f;
            return (MathF.Sin(phase) + 0.15f * MathF.Sin(2 * phase) + 0.05f * MathF.Sin(3 * phase) + breath * 0.05f)
                * Math.Clamp(t / 0.05f, 0, 1) * Math.Clamp((length - t) / 0.08f, 0, 1) * 0.8f;
        });
    }

    // A string: a burst of noise that runs round a line as long as one swing, a little duller each time.
    private static float[] Pluck(float pitch, float length, int seed)
    {
        var random = new Random(seed);
        var period = Sound.Rate / pitch - 0.5f;
        var line = new float[(int)period];
        var dull = 0f;
        for (var i = 0; i < line.Length; i++) line[i] = dull += (random.NextSingle() * 2 - 1 - dull) * 0.35f;
        var middle = line.Average();
        for (var i = 0; i < line.Length; i++) line[i] -= middle;
        var samples = new float[(int)(length * Sound.Rate)];
        var tune = period - line.Length;
        float last = 0, filterState = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            var at = i % line.Length;
            var mean = 0.996f * (line[at] * 0.55f + last * 0.45f);
            last = line[at];
            // An all-pass takes the part of a sample that the line cannot.
            var c = (1 - tune) / (1 + tune);
            var next = c * mean + filterState;
            filterState = mean - c * next;
            line[at] = next;
            samples[i] = next * 1.6f * Shape((float)i / Sound.Rate, length, 0.001f);
        }

        return samples;
    }

    // Noise around a pitch that may slide.
    private static float[] Noise(float from, float to, float length, float attack, int seed)
    {
        var random = new Random(seed);
        float low = 0, band = 0;
        return Fill(length, t =>
        {
            var f = 2 * MathF.Sin(MathF.PI * Math.Min(from * MathF.Pow(to / from, t / length), 7000) / Sound.Rate);
            low += f * band;
            band += f * (random.NextSingle() * 2 - 1 - low - 0.7f * band);
            return band * Shape(t, length, attack) * MathF.Exp(-t / (length / 2));
        });
    }

    // A bright little voice: pulses through the mouth's two resonances.
    private static float[] Giggle(float from, float to, float length)
    {
        var (phase, low, high) = (0f, new Resonance(), new Resonance());
        return Fill(length, t =>
        {
            phase += from * MathF.Pow(to / from, t / length) * (1 + 0.01f * MathF.Sin(40 * t)) / Sound.Rate;
            phase %= 1;
            var pulse = MathF.Pow(1 - phase, 3) - 0.25f;
            return (low.Answer(pulse, 950, 120) + 0.6f * high.Answer(pulse, 1900, 160)) * MathF.Pow(MathF.Sin(MathF.PI * Math.Clamp(t / length, 0, 1)), 0.7f);
        });
    }

    private static float[] Purr(float length, int seed)
    {
        var random = new Random(seed);
        var dull = 0f;
        return Fill(length, t =>
        {
            dull += (random.NextSingle() * 2 - 1 - dull) * 0.06f;
            var beat = MathF.Pow(0.5f + 0.5f * MathF.Sin(FullTurn * 24 * t), 2);
            var breath = 0.65f + 0.35f * MathF.Sin(FullTurn * t / 1.1f - 1.2f);
            return (dull * 2.5f + 0.25f * MathF.Sin(FullTurn * 95 * t)) * beat * breath * Math.Clamp(t / 0.15f, 0, 1) * Math.Clamp((length - t) / 0.25f, 0, 1);
        });
    }
}
