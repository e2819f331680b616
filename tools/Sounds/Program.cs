using Newtonsoft.Json.Linq;
using Pexil.Sounds;

var words = new Words(args, """
    Makes the game's sounds and music from recipes.json, and the characters' own from characters.json: those that are named, or all.

    dotnet run --project tools/Sounds -- [NAME…]

    Needs oggenc (Debian: vorbis-tools). A recording of the same name may replace any of the files.
    """);
var root = AppContext.BaseDirectory;
while (!File.Exists(Path.Combine(root, "Pexil.slnx"))) root = Path.GetDirectoryName(root) ?? throw new DirectoryNotFoundException("Run it inside the repository");
var recipes = ReadRecipes("recipes").Concat(ReadRecipes("characters")).ToDictionary();
var target = Path.Combine(root, "assets/sounds");

foreach (var name in words.Choose([.. recipes.Keys]))
{
    Sound sound;
    try
    {
        sound = Recipe.Render(recipes[name]);
    }
    catch (Exception e)
    {
        Console.Error.WriteLine($"{name}: {e.Message}");
        return 1;
    }

    var file = Path.Combine(target, name + ".ogg");
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    var wave = Path.GetTempFileName();
    sound.WriteWave(wave);
    var encoder = Programs.Start(new("oggenc", ["-Q", "-q", sound.IsStereo ? "2" : "3", "-s", "1", "-o", file, wave]));
    encoder.WaitForExit();
    File.Delete(wave);
    if (encoder.ExitCode != 0) throw new IOException($"oggenc could not write {file}");
    Console.WriteLine($"{name,-28} {sound.Seconds,6:0.00} s   peak {sound.Peak,5:0.00}   loudness {sound.Loudness,5:0.0} dB");
}

return 0;

// What stands under "all" holds for each recipe of a file that says nothing else.
IEnumerable<(string Name, JObject Recipe)> ReadRecipes(string file)
{
    var content = JObject.Parse(File.ReadAllText(Path.Combine(root, $"tools/Sounds/{file}.json")));
    foreach (var (name, recipe) in content)
    {
        if (name is "about" or "all") continue;
        var merged = (JObject?)content["all"]?.DeepClone() ?? [];
        merged.Merge(recipe);
        yield return (name, merged);
    }
}
