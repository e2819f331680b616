using Newtonsoft.Json.Linq;

namespace Pexil.Sounds;

/// <summary>
/// An animal's voice: pulses of the throat, or its breath, through a mouth that changes its shape. Engines, horns and wings come out of it too.
/// "mouth" is the way from vowel to vowel, "m" a closed one; "size" that of the animal, a person being 1; "rough" between a clear
/// voice at 0 and mere breath at 1; "tremble" so many times a second, "shake" how much.
/// </summary>
internal static class Throat
{
    private static readonly Dictionary<char, float[]> Mouths = new()
    {
        ['a'] = [800, 1250, 2700],
        ['e'] = [480, 1900, 2600],
        ['i'] = [290, 2300, 3100],
        ['o'] = [480, 850, 2600],
        ['u'] = [330, 700, 2400],
        ['m'] = [250, 550, 2200],
    };

    private static readonly float[] Widths = [90, 120, 180], Volumes = [1, 0.6f, 0.3f];

    public static float[] Make(JToken part, float[] pitches, float length, int seed)
    {
        var random = new Random(seed);
        var vowels = ((string?)part["mouth"] ?? "a").Split('>');
        var resonances = Enumerable.Range(0, 3).Select(r => Array.ConvertAll(vowels, v => Mouths[v[0]][r])).ToArray();
        float size = (float?)part["size"] ?? 1, rough = (float?)part["rough"] ?? 0, tremble = (float?)part["tremble"] ?? 0, shake = (float?)part["shake"] ?? 0.4f;
        var (attack, phase, stroke) = ((float?)part["attack"] ?? 0.03f, 0f, 1f);
        var hollows = new Resonance[3];
        var samples = new float[(int)(length * Sound.Rate)];
        for (var i = 0; i < samples.Length; i++)
        {
            var (t, progress) = ((float)i / Sound.Rate, (float)i / samples.Length);
            var wave = tremble == 0 ? 0 : MathF.Sin(2 * MathF.PI * tremble * t) * shake;
            phase += Between(pitches, progress) * (1 + wave * 0.08f) / Sound.Rate;
            if (phase >= 1)
            {
                // No two strokes of a rough throat are alike.
                phase = (phase % 1) + random.NextSingle() * rough * 0.15f;
                stroke = 1 - random.NextSingle() * rough;
            }

            var pulse = (MathF.Pow(1 - Math.Min(phase, 1), 3) - 0.25f) * stroke;
            var breath = (random.NextSingle() * 2 - 1) * (0.3f + Math.Max(0, pulse));
            var air = pulse * (1 - rough) + breath * rough;
            var sum = 0f;
            for (var r = 0; r < 3; r++)
            {
                var pitch = Math.Min(Between(resonances[r], progress) / size, 15000);
                sum += Volumes[r] * hollows[r].Answer(air, pitch, Widths[r] / MathF.Sqrt(size));
            }

            samples[i] = sum * (1 + wave) * Math.Clamp(t / attack, 0, 1) * Math.Clamp((length - t) / Math.Min(0.12f, length / 3), 0, 1);
        }

        // Some shapes of the mouth are louder than others.
        var peak = Math.Max(samples.Max(MathF.Abs), 1e-6f);
        return Array.ConvertAll(samples, v => v / peak);
    }

    private static float Between(float[] points, float progress)
    {
        var at = progress * (points.Length - 1);
        var i = Math.Min((int)at, points.Length - 2);
        return i < 0 ? points[0] : points[i] + (points[i + 1] - points[i]) * (at - i);
    }
}

/// <summary>A hollow in a mouth: it rings at one pitch, and the more purely, the less its width.</summary>
internal struct Resonance
{
    private float last, secondLast;

    public float Answer(float air, float pitch, float width)
    {
        var r = MathF.Exp(-MathF.PI * width / Sound.Rate);
        var next = air * (1 - r) + 2 * r * MathF.Cos(2 * MathF.PI * pitch / Sound.Rate) * last - r * r * secondLast;
        (secondLast, last) = (last, next);
        return next * 4;
    }
}
