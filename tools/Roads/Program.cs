using System.Diagnostics;
using Pexil.Alphabet;
using Pexil.Game;
using Pexil.Testing;

var words = new Words(args, """
    Goes the road of each letter animal, from its card to its final, without a window, and names what is missing on it:

    dotnet run -c Release --project tools/Roads --
      --language ru      only in this language
      --animal Bear      only this animal's
      --rounds           plays the rounds, too
      --sounds           writes down what is heard
      --pictures FOLDER  takes pictures on the way
      --size 1280x720
    """);
var languages = words.Choose("--language", DefaultsContainer.AlphabetLanguages);
var animals = words.Choose("--animal", Enum.GetValues<LetterCharacter>());
var playsRounds = words.Has("--rounds");
var listens = words.Has("--sounds");
var folder = words.Take("--pictures");
var size = words.Size();
words.End();

using var game = new Playthrough(size, listens);
if (folder is not null) Directory.CreateDirectory(folder);

var (played, failed) = (0, 0);
var memoryAfterThree = 0L;
var watch = Stopwatch.StartNew();
foreach (var lang in languages)
{
    Pexil.Config.AppState.instance!.CurrentLang = lang;
    foreach (var letter in animals)
    {
        if (played++ == 3) memoryAfterThree = Playthrough.MeasureMemory();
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

if (played > 3) Console.WriteLine($"Memory in use: {memoryAfterThree} MB after three letters, {Playthrough.MeasureMemory()} MB in the end");
Console.WriteLine($"{played} roads in {watch.Elapsed.TotalSeconds:0} s, on {failed} of them something is missing");
return failed == 0 ? 0 : 1;

void TakePicture(string name)
{
    if (folder is not null) Screenshot.Save($"{folder}/{name}.png");
}
