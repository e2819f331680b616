using System.Diagnostics;
using Newtonsoft.Json.Linq;
using Pexil.Sounds;

// Makes the game's sounds and music from recipes.json: dotnet run --project tools/Sounds -- [NAME…]
// Needs oggenc (Debian: vorbis-tools). A recording of the same name may replace any of the files.
var here = AppContext.BaseDirectory;
while (!File.Exists(Path.Combine(here, "Pexil.slnx"))) here = Path.GetDirectoryName(here) ?? throw new DirectoryNotFoundException("Run it inside the repository");
var recipes = JObject.Parse(File.ReadAllText(Path.Combine(here, "tools/Sounds/recipes.json")));
var target = Path.Combine(here, "assets/sounds");

foreach (var (name, recipe) in recipes)
{
    if (name == "about" || args.Length > 0 && !args.Contains(name)) continue;
    var sound = Recipe.Render((JObject)recipe!);
    var file = Path.Combine(target, name + ".ogg");
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    var wave = Path.GetTempFileName();
    sound.WriteWave(wave);
    var encoder = Process.Start("oggenc", ["-Q", "-q", sound.IsStereo ? "2" : "3", "-s", "1", "-o", file, wave])!;
    encoder.WaitForExit();
    File.Delete(wave);
    if (encoder.ExitCode != 0) throw new IOException($"oggenc could not write {file}");
    Console.WriteLine($"{name,-28} {sound.Seconds,6:0.00} s   peak {sound.Peak,5:0.00}   loudness {sound.Loudness,5:0.0} dB");
}
