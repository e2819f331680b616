using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Foundation;
using Pexil.Game;
using Pexil.Testing;

namespace Pexil.Tools;

/// <summary>Letters are caught anywhere, and let go with the finger anywhere over their own box. Those that are refused are then carried home.</summary>
internal static class Letters
{
    public static void Play(SmallHand hand, CharacterType character, string mode, Tally tally, Tally words)
    {
        RoundPlayer.Begin(character);
        SmallHand.Frames(600);
        var size = Runners().Count switch { <= 3 => "1 to 3", <= 5 => "4 and 5", <= 8 => "6 to 8", _ => "9 and more" };
        for (var tries = 0; tries < 3000 && Runners() is { Count: > 0 } all; tries++)
        {
            var room = Camera.Main!.HalfSize;
            if (all.Find(m => m.State == "Walk" && Math.Abs(m.Transform.Position.X) < room.X - 150) is not { } letter)
            {
                SmallHand.Frames();
                continue;
            }

            var shadow = Globals.Get<SceneObject>("PEX_Row")!.Walk().First(o => o.Name == RoundNames.Shadow + RoundNames.Key(letter.Owner.Name) && !o.IsDestroyed);
            var (touched, home) = (Flat(letter.Owner.Need<BoxCollider>().Bounds), Flat(BoxOf(shadow)));
            SmallHand.Carry(hand.Within(touched), hand.Within(home));
            var isTaken = letter.State is "Snap" or "Stick" or "Placed";
            tally.Add($"{mode}, {size} letters", isTaken);
            words.Add($"{mode} {character}", isTaken);
            if (isTaken) continue;
            StepUntilIdle(letter);
            SmallHand.Carry(letter.Transform.Position.To2D(), shadow.Transform.Position.To2D());
        }
    }

    private static Bounds BoxOf(SceneObject shadow) => shadow.Transform.Parent!.Parent!.Parent!.Children[0].Need<Renderer>().Bounds;

    private static Rect Flat(Bounds box) => Rect.Around(box.Center.To2D(), box.Size.To2D());

    private static List<StateMachine> Runners() => [.. Search.Named("/Letters")!.GetAllBelow<StateMachine>().Where(m => m.State is "Hop" or "Run" or "Walk" or "Return")];

    private static void StepUntilIdle(StateMachine letter)
    {
        for (var i = 0; i < 600 && (letter.State != "Walk" || Math.Abs(letter.Transform.Position.X) > Camera.Main!.HalfSize.X - 150); i++) SmallHand.Frames();
    }
}
