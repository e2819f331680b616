using System.Numerics;
using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Testing;

namespace Pexil.Tools;

/// <summary>A finger catches a running letter, and the ball of the hand comes down below it in the same moment or soon after.</summary>
internal static class WholeHands
{
    private const long Finger = 1;

    // In pixels of a window 1280 wide, as for the hand.
    private const float Nearest = 100, Farthest = 250, ToTheSide = 100;

    public static void Play(SmallHand hand, List<CharacterType> characters, int times)
    {
        var caught = new Tally("letters caught by a whole hand");
        foreach (var character in Alphabets.levelCharacters.GetLevels().SelectMany(l => l.Characters).Where(characters.Contains).ToList()) Play(hand, character, times, caught);
        caught.Print();
    }

    private static void Play(SmallHand hand, CharacterType character, int times, Tally tally)
    {
        RoundPlayer.Begin(character);
        SmallHand.Frames(600);
        for (var i = 0; i < times; i++)
        {
            var letter = NextRunner();
            var (delay, touches) = (i % 2 * (int)hand.Between(2, 10), 1 + i / 2 % 2);
            var place = SmallHand.MiddleOf(letter);
            Touches.Press(Finger, place);
            SmallHand.Frames(delay);
            for (var ball = 1; ball <= touches; ball++) Touches.Press(Finger + ball, SmallHand.InPicture(place + new Vector2(hand.Between(-ToTheSide, ToTheSide), -hand.Between(Nearest, Farthest))));
            SmallHand.Frames(4);
            tally.Add($"with {touches} more {(delay == 0 ? "at once" : "soon after")}", letter.State == "Drag");
            Touches.CancelAll();
            SmallHand.Frames(60);
        }
    }

    private static StateMachine NextRunner()
    {
        for (var i = 0; i < 3000; i++)
        {
            var room = Camera.Main!.HalfSize.X - 150;
            if (Search.Named("/Letters")!.GetAllBelow<StateMachine>().FirstOrDefault(m => m.State == "Walk" && Math.Abs(m.Transform.Position.X) < room) is { } letter) return letter;
            SmallHand.Frames();
        }

        throw new TimeoutException("No letter runs about");
    }
}
