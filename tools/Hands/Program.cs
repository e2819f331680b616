using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Game;
using Pexil.Testing;

var words = new Words(args, """
    Plays with a small, careless hand, without a window, and counts how much of what it does right is taken:

    dotnet run -c Release --project tools/Hands -- letters     let go over their own boxes
    dotnet run -c Release --project tools/Hands -- parts       let go at their own places, and at wrong ones
    dotnet run -c Release --project tools/Hands -- presses     on cards, boxes and buttons
    dotnet run -c Release --project tools/Hands -- hands       a finger on a letter, and the ball of the hand below it
      --language de      only in this language
      --mode syllables   only by syllables, or by letters
      --character Cat    only this character
      --aim "box"        only these presses
      --times N          each N times (1)
      --seed N           another hand (1)
      --words            tells of each word, too
    """);
var languages = words.Choose("--language", DefaultsContainer.AlphabetLanguages);
var modes = words.Choose("--mode", [ModeType.Letters, ModeType.Syllables]);
var characters = words.Choose("--character", [.. DefaultsContainer.GetCharacterDefaults().Select(c => c.CharacterType)]);
var aims = words.Choose("--aim", Presses.Names);
var times = words.Take("--times", int.Parse, 1);
var hand = new SmallHand(words.Take("--seed", int.Parse, 1));
var tellsWords = words.Has("--words");
var what = words.Next("What is to be played");
words.End();

using var game = new Playthrough((1280, 720), writesSounds: false);
if (what == "parts")
{
    Parts.Play(hand, languages, characters, times, tellsWords);
    return;
}

if (what == "presses")
{
    var (right, wrong) = (new Tally("presses that did what was aimed at"), new Tally("presses that did something else"));
    foreach (var aim in aims) Presses.Play(hand, aim, times, right, wrong);
    right.Print();
    wrong.Print();
    return;
}

if (what == "hands")
{
    var caught = new Tally("letters caught by a whole hand");
    foreach (var character in characters) WholeHands.Play(hand, character, times, caught);
    caught.Print();
    return;
}

var letters = new Letters(hand);
var reading = Context.Project!.Get<ReadingModeService>();
foreach (var lang in languages)
{
    Pexil.Config.AppState.instance!.CurrentLang = lang;
    foreach (var mode in modes)
    {
        reading.CurrentMode = mode;
        if (reading.CurrentMode != mode) continue;
        foreach (var character in Alphabets.levelCharacters.GetLevels().SelectMany(l => l.Characters).Where(characters.Contains))
            for (var i = 0; i < times; i++) letters.Play(character, $"{mode}");
    }
}

letters.Print(tellsWords);
