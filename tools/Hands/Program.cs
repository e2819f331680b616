using Pexil.Alphabet;
using Pexil.Game;
using Pexil.Testing;

var words = new Words(args, """
    Plays with a small, careless hand, without a window, and counts what the game takes:

    dotnet run -c Release --project tools/Hands -- letters     let go over wrong boxes and over their own
                                                   parts       let go at wrong places and at their own
                                                   presses     on cards, boxes and buttons
                                                   hands       a finger on a letter, and the ball of the hand below it
      --language de      only in this language
      --mode syllables   only by syllables, or by letters
      --character Cat    only this character
      --aim "box"        only these presses
      --times N          each N times (1)
      --seed N           another hand (1)
      --each             tells of each word or part, too
    """);
var languages = words.Choose("--language", DefaultsContainer.AlphabetLanguages);
var modes = words.Choose("--mode", [ModeType.Letters, ModeType.Syllables]);
var characters = words.Choose("--character", [.. DefaultsContainer.GetCharacterDefaults().Select(c => c.CharacterType)]);
var aims = words.Choose("--aim", Presses.Names);
var times = words.Take("--times", int.Parse, 1);
var hand = new SmallHand(words.Take("--seed", int.Parse, 1));
var tally = new Tally(tellsEach: words.Has("--each"));
var what = words.Next("What is to be played");
words.End();

using var game = new Playthrough((1280, 720), writesSounds: false);
switch (what)
{
    case "letters":
        PlayRounds(Letters.Play, eachWord: true);
        break;
    case "parts":
        PlayRounds(Parts.Play, eachWord: false);
        break;
    case "hands":
        PlayRounds(WholeHands.Play, eachWord: false);
        break;
    case "presses":
        foreach (var aim in aims)
            for (var i = 0; i < times; i++) Presses.Play(hand, tally, aim);
        break;
    default:
        words.Refuse($"'{what}' means nothing here.");
        break;
}

tally.Print();

// All words in all languages and modes, or each drawing only in the first word that has it.
void PlayRounds(Action<SmallHand, Tally, CharacterType> play, bool eachWord)
{
    var drawings = new HashSet<string>();
    foreach (var (_, _, character) in Playthrough.Words(languages, modes, characters))
    {
        if (!drawings.Add(Alphabets.CharactersContainer.GetCharacterData(character)!.GetTemplateName) && !eachWord) continue;
        for (var i = 0; i < times; i++) play(hand, tally, character);
    }
}
