using System.Diagnostics;
using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Game;
using Pexil.Testing;
using Pexil.Tools;

// Goes the road of each letter animal, from its card to its final, without a window, and names what is missing on it:
// dotnet run -c Release --project tools/Roads -- [--language ru] [--animal Bear] [--rounds] [--sounds] [--pictures FOLDER] [--size 1280x720]
var words = args.ToList();
var language = words.Take("--language");
var animal = words.Take("--animal");
var folder = words.Take("--pictures");
var size = words.Take("--size") ?? "1280x720";
var playsRounds = words.Remove("--rounds");
var listens = words.Remove("--sounds");
if (words.Count > 0)
{
    Console.Error.WriteLine($"'{words[0]}' means nothing here");
    return 1;
}

using var game = new Playthrough(size);
if (folder is not null) Directory.CreateDirectory(folder);
if (listens) Mixer.Begun += sound => Console.WriteLine($"{Clock.Time,8:0.00} s  {sound.Clip.Address}");

var (gone, failed) = (0, 0);
var memoryAfterThree = 0L;
var watch = Stopwatch.StartNew();
foreach (var lang in DefaultsContainer.AlphabetLanguages)
{
    if (language is not null && lang.ToString() != language) continue;
    Pexil.Config.AppState.instance!.CurrentLang = lang;
    foreach (var letter in Enum.GetValues<LetterCharacter>())
    {
        if (animal is not null && letter.ToString() != animal) continue;
        if (gone++ == 3) memoryAfterThree = Playthrough.MeasureMemory();
        try
        {
            new RoadPlayer(letter) { PlaysRound = playsRounds, Reached = place => TakePicture($"{lang}-{place}-{letter}") }.Play();
        }
        catch (Exception e) when (e is TimeoutException or InvalidOperationException)
        {
            failed++;
            Console.WriteLine($"{lang} {letter}: {e.Message}");
        }
    }
}

if (gone > 3) Console.WriteLine($"Memory in use: {memoryAfterThree} MB after three letters, {Playthrough.MeasureMemory()} MB in the end");
Console.WriteLine($"{gone} roads in {watch.Elapsed.TotalSeconds:0} s, on {failed} of them something is missing");
return failed == 0 ? 0 : 1;

void TakePicture(string name)
{
    if (folder is not null) Screenshot.Save($"{folder}/{name}.png");
}
