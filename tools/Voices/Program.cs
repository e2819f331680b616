using Pexil.Engine;
using Pexil.Voices;

// Speaks all that the game says: dotnet run --project tools/Voices -- [LANGUAGE…] [--only letters|syllables|words|lines] [--list]
// Needs espeak-ng and oggenc (Debian: espeak-ng, vorbis-tools). A recording put in a file's place is left alone.
const double longestSound = 0.8;
const int fastest = 320, slowest = 80;
var isListing = args.Contains("--list");
Part? only = Array.IndexOf(args, "--only") is var at and >= 0 ? Enum.Parse<Part>(args[at + 1], ignoreCase: true) : null;
var languages = Script.Languages.Where(lang => args.Contains(lang.ToString())).ToList();
var folder = Path.Combine(Assets.Root, "voices");

foreach (var lang in languages.Count > 0 ? languages : Script.Languages)
{
    var reader = new Reader(lang);
    var sayings = Script.Of(lang);
    foreach (var unused in reader.Unused(sayings)) Console.WriteLine($"{lang}: never asked for: {unused}");
    var lengths = new double[4];
    var wanted = sayings.Where(s => only is null || s.Part == only).ToList();
    Parallel.ForEach(wanted, new() { MaxDegreeOfParallelism = 4 }, saying =>
    {
        var file = Path.Combine(folder, saying.File + ".ogg");
        var text = reader.Read(saying);
        if (saying.Part == Part.Lines) text = $"<prosody range='high'>{text}</prosody>";
        if (Speaker.IsRecording(file))
        {
            Console.WriteLine($"{saying.Address} is a recording: kept");
            return;
        }

        // The main character is small and lively; words come slowly, in a calm voice, and single sounds slower still.
        var (speed, pitch, quality) = saying.Part switch { Part.Lines => (135, 72, 0), Part.Words => (110, 58, 2), _ => (105, 58, 2) };
        var voice = Say();
        while (saying.Part < Part.Words && Seconds(voice) > longestSound && speed < fastest)
        {
            speed += 15;
            voice = Say();
        }

        if (saying.Part == Part.Words)
        {
            // A word is what the whole round was for: also a short one takes its time.
            var clear = 0.45 + 0.07 * saying.Written.Length;
            while (Seconds(voice) < clear && speed > slowest)
            {
                speed -= 10;
                voice = Say();
            }

            if (Seconds(voice) < clear) voice = Studio.Stretch(voice, Math.Min(clear / Seconds(voice), 1.4));
        }

        Speaker.Write(voice, file, quality);
        var length = Seconds(voice);
        lock (lengths) lengths[(int)saying.Part] += length;
        if (isListing) Console.WriteLine($"{saying.Address,-40} {length:0.00} s  {speed}  {Studio.Measure(voice):0.000}  {saying.Written} = {text}");

        float[] Say() => Studio.Finish(Speaker.Speak(text, $"{reader.Voice}+f2", speed, pitch));
    });

    // What this tool once made and the game no longer asks for goes.
    var files = sayings.Select(s => Path.Combine(folder, s.File + ".ogg")).ToHashSet();
    foreach (var part in Enum.GetNames<Part>())
    {
        var room = Path.Combine(folder, $"{lang}", part.ToLowerInvariant());
        if (Directory.Exists(room)) Directory.GetFiles(room).Where(f => !files.Contains(f) && !Speaker.IsRecording(f)).ToList().ForEach(File.Delete);
    }

    Console.WriteLine($"{lang}: {wanted.Count} voices; seconds: {string.Join(", ", Enum.GetValues<Part>().Select(p => $"{p} {lengths[(int)p]:0}"))}");
}

static double Seconds(float[] voice) => (double)voice.Length / Studio.Rate;
