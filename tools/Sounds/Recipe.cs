using Newtonsoft.Json.Linq;

namespace Pexil.Sounds;

/// <summary>
/// Turns a recipe into a sound. A sound is a list of parts: a voice with a pitch that may slide, at a time.
/// A piece of music has a tempo and tracks: notes as "C4:2" (name, octave, beats), "-" for silence, "|" as it pleases;
/// or chords with a pattern of steps that is played over each of them.
/// </summary>
internal static class Recipe
{
    public static Sound Render(JObject recipe)
    {
        var isMusic = recipe["tracks"] is not null;
        var isLoop = isMusic || (bool?)recipe["loop"] == true;
        var notes = isMusic ? ReadMusic(recipe) : [.. recipe["parts"]!.SelectMany(ReadPart)];
        var length = (double?)recipe["length"] ?? (isMusic ? notes.Max(n => n.End) : notes.Max(n => n.At + n.Length) + 0.3);
        var sound = new Sound(length, isMusic);
        var seed = 1;
        foreach (var n in notes)
            sound.Add(n.Make(seed++), n.At, n.Volume, n.Pan, isLoop);
        sound.Reverberate((float?)recipe["room"] ?? 0.15f, isLoop);
        sound.Level((float?)recipe["peak"] ?? 0.5f, (float?)recipe["loudness"] ?? 0);
        if (!isLoop) sound.Trim();
        return sound;
    }

    private readonly record struct Note(Func<int, float[]> Make, double At, double Length, float Volume, float Pan, double End = 0);

    private static IEnumerable<Note> ReadPart(JToken part)
    {
        var voice = (string)part["voice"]!;
        var at = (double?)part["at"] ?? 0;
        var step = (double?)part["step"] ?? 0;
        var length = (float?)part["length"] ?? 0.3f;
        // Several pitches follow each other, a step apart, as many times as told.
        var pitches = ((string?)part["pitch"] ?? "A4").Split(' ');
        foreach (var pitch in Enumerable.Repeat(pitches, (int?)part["times"] ?? 1).SelectMany(p => p))
        {
            var pitchCurve = Array.ConvertAll(pitch.Split('>'), Pitch);
            yield return new(Sing, at, length, (float?)part["volume"] ?? 1, 0);
            at += step;

            float[] Sing(int seed) => voice == "throat"
                ? Throat.Make(part, pitchCurve, length, seed)
                : Voices.Make(voice, pitchCurve[0], pitchCurve[^1], length, (float?)part["attack"] ?? 0.003f, seed);
        }
    }

    private static List<Note> ReadMusic(JObject recipe)
    {
        var beat = 60.0 / (double)recipe["tempo"]!;
        var notes = new List<Note>();
        foreach (var track in recipe["tracks"]!)
        {
            var voice = (string)track["voice"]!;
            var volume = (float?)track["volume"] ?? 0.5f;
            var pan = (float?)track["pan"] ?? 0;
            var ring = (double?)track["ring"] ?? 1;
            var at = (double?)track["from"] * beat ?? 0;
            foreach (var (pitches, beats, accent) in track["chords"] is null ? ReadNotes((string)track["notes"]!) : Accompany(track))
            {
                foreach (var pitch in pitches)
                    Add(pitch, Math.Max(beats * beat * ring, 0.05), volume * accent, at + beats * beat);
                at += beats * beat;
                if (pitches.Length == 0) Add(440, 0.01, 0, at);
            }

            void Add(float pitch, double length, float noteVolume, double end) =>
                notes.Add(new(seed => Voices.Make(voice, pitch, pitch, (float)length, 0.003f, seed), at, length, noteVolume, pan, end));
        }

        return notes;
    }

    private static IEnumerable<(float[] Pitches, double Beats, float Accent)> ReadNotes(string notes)
    {
        foreach (var word in notes.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word == "|") continue;
            var parts = word.Split(':');
            var beats = parts.Length > 1 ? double.Parse(parts[1], System.Globalization.CultureInfo.InvariantCulture) : 1;
            yield return (parts[0] == "-" ? [] : [.. parts[0].Split('+').Select(Pitch)], beats, 1);
        }
    }

    // A step of a pattern is a tone of the chord: 1 its root, 2 and 3 the next ones, 4 the root an octave up; "-" is silence.
    private static IEnumerable<(float[] Pitches, double Beats, float Accent)> Accompany(JToken track)
    {
        var pattern = ((string)track["pattern"]!).Split(' ');
        var octave = (int?)track["octave"] ?? 3;
        var perChord = (double?)track["beats"] ?? 4;
        foreach (var chord in ((string)track["chords"]!).Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (chord == "|") continue;
            var isMinor = chord.EndsWith('m');
            var root = Key((isMinor ? chord[..^1] : chord) + octave);
            int[] tones = [0, isMinor ? 3 : 4, 7, 12, isMinor ? 15 : 16, 19];
            for (var i = 0; i < pattern.Length; i++)
            {
                float[] pitches = pattern[i] == "-" ? [] : [.. pattern[i].Split('+').Select(s => Frequency(root + tones[int.Parse(s) - 1]))];
                yield return (pitches, perChord / pattern.Length, i == 0 ? 1 : 0.8f);
            }
        }
    }

    private static float Pitch(string name) =>
        float.TryParse(name, System.Globalization.CultureInfo.InvariantCulture, out var hertz) ? hertz : Frequency(Key(name));

    private static float Frequency(int key) => 440 * MathF.Pow(2, (key - 69) / 12f);

    private static int Key(string name)
    {
        var key = "C D EF G A B".IndexOf(name[0]);
        var octave = name[^1] - '0';
        if (key < 0 || octave is < 0 or > 9) throw new FormatException($"there is no note '{name}'");
        return 12 * (octave + 1) + key + (name.Contains('#') ? 1 : name.Contains('b') ? -1 : 0);
    }
}
