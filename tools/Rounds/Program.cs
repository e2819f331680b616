using System.Diagnostics;
using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Foundation;
using Pexil.Game;
using Pexil.Testing;
using Pexil.Tools;

// Plays rounds by itself, without a window and as fast as it can, and names those that cannot be finished:
// dotnet run -c Release --project tools/Rounds -- [--language ru] [--mode letters|syllables] [--character Cat] [--size 1024x768] [--pictures FOLDER [--every 0.5]] [--idle 10] [--times 3] [--sounds]
var words = args.ToList();
var language = words.Take("--language");
var onlyMode = words.Take("--mode");
var onlyCharacter = words.Take("--character");
var size = words.Take("--size") ?? "1280x720";
var folder = words.Take("--pictures");
var every = (int)(float.Parse(words.Take("--every") ?? "1", System.Globalization.CultureInfo.InvariantCulture) * 60);
var idle = float.Parse(words.Take("--idle") ?? "0", System.Globalization.CultureInfo.InvariantCulture);
var times = int.Parse(words.Take("--times") ?? "1", System.Globalization.CultureInfo.InvariantCulture);
var listens = words.Remove("--sounds");
if (words.Count > 0)
{
    Console.Error.WriteLine($"'{words[0]}' means nothing here");
    return 1;
}

using var game = new Playthrough(size);

if (listens)
{
    Mixer.Begun += sound => Console.WriteLine($"{Clock.Time,8:0.00} s  {sound.Clip.Address}");
    Mixer.CutShort += sound => Console.WriteLine($"{Clock.Time,8:0.00} s  {sound.Clip.Address} is cut short after {(float)sound.Sample / sound.Clip.Rate:0.00} of {sound.Clip.Length:0.00} s");
}

var (played, failed, silenced) = (0, 0, 0);
var memoryAfterTen = 0L;
var watch = Stopwatch.StartNew();
var modes = Context.Project!.Get<ReadingModeService>();
foreach (var lang in DefaultsContainer.AlphabetLanguages)
{
    if (language is not null && lang.ToString() != language) continue;
    Pexil.Config.AppState.instance!.CurrentLang = lang;
    foreach (var mode in (ModeType[])[ModeType.Letters, ModeType.Syllables])
    {
        if (onlyMode is not null && !mode.ToString().Equals(onlyMode, StringComparison.OrdinalIgnoreCase)) continue;
        modes.CurrentMode = mode;
        if (modes.CurrentMode != mode) continue;
        foreach (var character in Alphabets.levelCharacters.GetLevels().SelectMany(l => l.Characters))
            for (var i = 0; i < times && (onlyCharacter ?? character.ToString()).Equals(character.ToString(), StringComparison.OrdinalIgnoreCase); i++) Play(lang, mode, character);
    }
}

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
