using System.Numerics;
using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Testing;
using static Pexil.Testing.GameTest;

namespace Pexil.Tools;

/// <summary>A finger catches a running letter, and the ball of the hand comes down below it in the same moment or soon after.</summary>
internal static class WholeHands
{
    // In pixels of a window 1280 wide, as for the hand.
    private const float Nearest = 100, Farthest = 250, ToTheSide = 100;

    public static void Play(SmallHand hand, Tally tally, CharacterType character)
    {
        RoundPlayer.Begin(character);
        Frames(600);
        foreach (var (isAtOnce, touches) in (ReadOnlySpan<(bool, int)>)[(true, 1), (false, 1), (true, 2), (false, 2)])
        {
            var letter = Letters.NextRunner();
            var place = SmallHand.MiddleOf(letter);
            Touches.Press(SmallHand.Finger, place);
            if (!isAtOnce) Frames((int)hand.Between(2, 10));
            for (var ball = 1; ball <= touches; ball++)
                Touches.Press(SmallHand.Finger + ball, SmallHand.InPicture(place + new Vector2(hand.Between(-ToTheSide, ToTheSide), -hand.Between(Nearest, Farthest))));
            Frames(4);
            tally.Add("letters caught by a whole hand", $"with {touches} more {(isAtOnce ? "at once" : "soon after")}", $"{character}", letter.State == "Drag");
            Touches.CancelAll();
            Frames(60);
        }
    }
}
