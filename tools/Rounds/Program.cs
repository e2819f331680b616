using System.Diagnostics;
using Pexil.Alphabet;
using Pexil.Foundation;
using Pexil.Game;
using Pexil.Testing;

var words = new Words(args, """
    Plays rounds by itself, without a window and as fast as it can, and names those that cannot be finished:

    dotnet run -c Release --project tools/Rounds --
      --language ru      only in this language
      --mode syllables   only by syllables, or by letters
      --character Cat    only this character, by its name in CharacterType.cs, or its number if it has none there
      --times N          each of them N times (1)
      --idle N           touches nothing for N seconds first (0)
      --sounds           writes down what is heard
      --pictures FOLDER  takes pictures on the way
      --every N          a picture each N seconds (1)
      --size 1280x720
    """);
var languages = words.Choose("--language", DefaultsContainer.AlphabetLanguages);
var modes = words.Choose("--mode", [ModeType.Letters, ModeType.Syllables]);
var characters = words.Choose("--character", [.. DefaultsContainer.GetCharacterDefaults().Select(c => c.CharacterType)]);
var times = words.Take("--times", int.Parse, 1);
var idle = words.Take("--idle", float.Parse, 0);
var listens = words.Has("--sounds");
var folder = words.Take("--pictures");
var every = (int)(words.Take("--every", float.Parse, 1) * 60);
var size = words.Size();
words.End();

using var game = new Playthrough(size, listens);
var (played, failed, silenced) = (0, 0, 0);
var memoryAfterTen = 0L;
var watch = Stopwatch.StartNew();
foreach (var (lang, mode, character) in Playthrough.Words(languages, modes, characters))
    for (var i = 0; i < times; i++) Play(lang, mode, character);

if (played > 10) Console.WriteLine($"Memory in use: {memoryAfterTen} MB after ten rounds, {Playthrough.MeasureMemory()} MB in the end");
Console.WriteLine($"{played} rounds in {watch.Elapsed.TotalSeconds:0} s, {failed} could not be finished, {silenced} touched letters were silenced");
return failed + silenced == 0 ? 0 : 1;

void Play(OrunAppUILang lang, ModeType mode, CharacterType character)
{
    if (played++ == 10) memoryAfterTen = Playthrough.MeasureMemory();
    if (played % 100 == 0) Console.WriteLine($"After {played} rounds {Playthrough.MeasureMemory()} MB, {GC.GetTotalMemory(true) / 1_000_000} of them managed");
    try
    {
        var player = RoundPlayer.Begin(character);
        player.Idle(idle);
        player.SwapsParts = true;
        var name = Alphabets.CharactersContainer.GetTranslatedName(character);
        if (folder is not null) TakePictures(player, $"{folder}/{lang}-{mode}-{character}");
        var isDone = player.Play();
        silenced += player.Silenced.Count;
        foreach (var letter in player.Silenced) Console.WriteLine($"{lang} {mode} {character} ({name}): the touched letter {letter} was silenced");
        if (isDone) return;
        failed++;
        Console.WriteLine($"{lang} {mode} {character} ({name}): stays in '{RoundPlayer.Director?.State}'");
    }
    catch (Exception e)
    {
        failed++;
        Console.WriteLine($"{lang} {mode} {character}: {e}");
    }
}

void TakePictures(RoundPlayer player, string name)
{
    Directory.CreateDirectory(folder!);
    for (var picture = 0; picture < 200 && !player.IsFinished && !player.IsClosed; picture++)
    {
        for (var frame = 0; frame < every && !player.IsFinished && !player.IsClosed; frame++) player.Step();
        Screenshot.Save($"{name}-{picture:000}.png");
    }
}
