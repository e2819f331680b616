using System.Numerics;
using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Foundation;
using Pexil.Game;
using Pexil.Testing;
using static Pexil.Testing.GameTest;

namespace Pexil.Tools;

/// <summary>
/// Letters are caught anywhere, and let go with the finger anywhere over a box: first over a wrong one, then over their own. Those that are refused
/// there are carried home.
/// </summary>
internal static class Letters
{
    // In units of the world, a frame.
    private const float Speed = 60;

    private static IEnumerable<StateMachine> Running => Search.Named("/Letters")!.GetAllBelow<StateMachine>().Where(m => m.State is "Hop" or "Run" or "Walk" or "Return" or "Drag");

    public static void Play(SmallHand hand, Tally tally, CharacterType character)
    {
        RoundPlayer.Begin(character);
        Frames(600);
        var size = Running.Count() switch { <= 3 => "1 to 3", <= 5 => "4 and 5", <= 8 => "6 to 8", _ => "9 and more" };
        var group = $"{Context.Project!.Get<ReadingModeService>().CurrentMode}, {size} letters";
        var tried = new Dictionary<StateMachine, int>();
        while (Running.Any())
        {
            Frames(30);
            var finger = hand.Within(Flat(NextRunner().Owner.Need<BoxCollider>().Bounds));
            Touches.Press(SmallHand.Finger, Pixel(new(finger, 0)));
            Frames(3);
            // What lies on top is caught, which may be another one.
            if (Running.FirstOrDefault(m => m.State == "Drag") is not { } letter)
            {
                LetGo(finger, finger);
                continue;
            }

            var (own, others, home) = BoxesFor(letter);
            var tries = tried[letter] = Math.Max(tried.GetValueOrDefault(letter) + 1, others.Length > 0 ? 1 : 2);
            LetGo(finger, tries switch { 1 => hand.Within(hand.One(others)), 2 => hand.Within(own), _ => home });
            if (tries <= 2) tally.Add($"letters let go over {(tries == 1 ? "a wrong" : "their own")} box, taken", group, $"{character}", letter.State is "Snap" or "Stick" or "Placed");
        }
    }

    /// <summary>Waits until a letter runs about in the picture.</summary>
    public static StateMachine NextRunner()
    {
        StateMachine? letter = null;
        StepUntil(() => (letter = Running.FirstOrDefault(m => m.State == "Walk" && Math.Abs(m.Transform.Position.X) < Camera.Main!.HalfSize.X - 150)) is not null, 50);
        return letter!;
    }

    private static (Rect Own, Rect[] Others, Vector2 Home) BoxesFor(StateMachine letter)
    {
        var row = Globals.Get<SceneObject>("PEX_Row")!;
        var places = RoundNames.ShadowsOf(letter.Transform.Parent!.Owner, row).Where(s => !s.IsDestroyed).ToList();
        var boxes = row.Transform.Children.Select(RoundNames.BoxDrawingOf).OfType<SceneObject>().Select(box => Flat(box.Need<Renderer>().Bounds));
        return (Flat(RoundNames.BoxAreaOf(places[0])), [.. boxes.Where(b => !places.Exists(p => b.Contains(p.Transform.Position.To2D())))], places[0].Transform.Position.To2D());
    }

    /// <summary>Drags quickly to a place of the world, and lets go there.</summary>
    private static void LetGo(Vector2 from, Vector2 at)
    {
        var steps = MathF.Ceiling(Vector2.Distance(from, at) / Speed);
        for (var i = 1; i <= steps; i++)
        {
            Touches.Move(SmallHand.Finger, Pixel(new(Vector2.Lerp(from, at, i / steps), 0)));
            Frames();
        }

        Touches.Release(SmallHand.Finger);
        Frames(3);
    }

    private static Rect Flat(Bounds box) => Rect.Around(box.Center.To2D(), box.Size.To2D());
}
