using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Voices;

var words = new Words(args, """
    Speaks all that the game says, in these languages or in all:

    dotnet run --project tools/Voices -- [LANGUAGE…]
      --only WORD  speaks only the files with that word in their name: words/, Tiger, en/lines/MetaIntro
      --list       tells of each how long and how loud it is

    Needs espeak-ng and oggenc (Debian: espeak-ng, vorbis-tools). A recording put in a file's place is left alone.
    """);
var nameFilter = words.Take("--only") ?? "";
var isListing = words.Has("--list");
var languages = words.Choose(DefaultsContainer.AlphabetLanguages);
var folder = Path.Combine(Assets.Root, "voices");
var faults = new List<string>();

foreach (var lang in languages)
{
    var reader = new Reader(lang);
    var sayings = Script.Of(lang);
    foreach (var unused in reader.Unused(sayings)) Console.WriteLine($"{lang}: never asked for: {unused}");
    var wantedSayings = sayings.Where(s => s.File.Contains(nameFilter, StringComparison.OrdinalIgnoreCase)).ToList();
    var recordingCount = 0;
    Parallel.ForEach(wantedSayings, new() { MaxDegreeOfParallelism = 4 }, saying =>
    {
        var file = Path.Combine(folder, saying.File + ".ogg");
        if (Speaker.IsRecording(file))
        {
            Interlocked.Increment(ref recordingCount);
            return;
        }

        var narrator = new Narrator(reader);
        var voice = narrator.Say(saying);
        // Lines are many and long; the rest is heard again and again.
        Speaker.Write(voice, file, quality: saying.Part == Part.Lines ? 0 : 2);
        lock (faults) faults.AddRange(narrator.Faults.Select(fault => $"{saying.File}: {fault}"));
        if (isListing) Console.WriteLine($"{saying.File,-28} {Studio.Seconds(voice):0.00} s  {Studio.TooLoud(voice),4:0.0} dB  {saying.Written} = {narrator.Read}");
    });

    // What this tool once made and the game no longer asks for goes.
    var files = sayings.Select(s => Path.Combine(folder, s.File + ".ogg")).ToHashSet();
    foreach (var part in Enum.GetNames<Part>())
    {
        var partFolder = Path.Combine(folder, $"{lang}", part.ToLowerInvariant());
        if (Directory.Exists(partFolder)) Directory.GetFiles(partFolder).Where(f => !files.Contains(f) && !Speaker.IsRecording(f)).ToList().ForEach(File.Delete);
    }

    Console.WriteLine($"{lang}: {wantedSayings.Count - recordingCount} spoken, {recordingCount} recordings kept");
}

foreach (var fault in faults.Order()) Console.WriteLine(fault);
return faults.Count > 0 ? 1 : 0;
