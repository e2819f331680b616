using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Foundation;
using Pexil.Game;
using Pexil.Testing;

namespace Pexil.Tools;

/// <summary>
/// Letters are caught anywhere, and let go with the finger anywhere over a box: first over a wrong one, then over their own. Those that are refused
/// there are carried home.
/// </summary>
internal static class Letters
{
    private static readonly Tally Wrong = new("letters let go over a wrong box, taken"), Right = new("letters let go over their own box, taken"), Each = new("letters, by words");

    private static SceneObject Row => Globals.Get<SceneObject>("PEX_Row")!;

    private static IEnumerable<StateMachine> Running => Search.Named("/Letters")!.GetAllBelow<StateMachine>().Where(m => m.State is "Hop" or "Run" or "Walk" or "Return" or "Drag");

    public static void Play(SmallHand hand, OrunAppUILang[] languages, ModeType[] modes, Func<List<CharacterType>> characters, int times, bool tellsEach)
    {
        var reading = Context.Project!.Get<ReadingModeService>();
        foreach (var lang in languages)
        {
            Config.AppState.instance!.CurrentLang = lang;
            foreach (var mode in modes)
            {
                reading.CurrentMode = mode;
                if (reading.CurrentMode != mode) continue;
                foreach (var character in characters())
                    for (var i = 0; i < times; i++) Play(hand, character, $"{mode}");
            }
        }

        Wrong.Print();
        Right.Print();
        if (tellsEach) Each.Print();
    }

    private static void Play(SmallHand hand, CharacterType character, string mode)
    {
        RoundPlayer.Begin(character);
        SmallHand.Frames(600);
        var size = Running.Count() switch { <= 3 => "1 to 3", <= 5 => "4 and 5", <= 8 => "6 to 8", _ => "9 and more" };
        var tried = new Dictionary<StateMachine, int>();
        while (Running.Any())
        {
            SmallHand.Frames(30);
            if (Running.FirstOrDefault(m => m.State == "Walk" && Math.Abs(m.Transform.Position.X) < Camera.Main!.HalfSize.X - 150) is not { } aim) continue;
            // What lies on top is caught, which may be another one.
            StateMachine? letter = null;
            var tries = 0;
            SmallHand.Carry(hand.Within(Flat(aim.Owner.Need<BoxCollider>().Bounds)), () =>
            {
                letter = Running.FirstOrDefault(m => m.State == "Drag");
                if (letter is null) return null;
                var (places, boxes) = (PlacesOf(letter), Row.Walk().Where(o => o.Name == RoundNames.Box && o.Transform.ChildCount > 0).Select(box => Flat(box.Transform.Children[0].Need<Renderer>().Bounds)).ToArray());
                tries = tried[letter] = tried.GetValueOrDefault(letter) + 1;
                if (tries == 1 && boxes.Where(b => !places.Exists(p => b.Contains(p.Transform.Position.To2D()))).ToArray() is { Length: > 0 } others) return hand.Within(hand.One(others));
                tries = Math.Max(tries, 2);
                return tries == 2 ? hand.Within(boxes.First(b => b.Contains(places[0].Transform.Position.To2D()))) : places[0].Transform.Position.To2D();
            });
            if (letter is null || tries > 2) continue;
            var isTaken = letter.State is "Snap" or "Stick" or "Placed";
            (tries == 1 ? Wrong : Right).Add($"{mode}, {size} letters", isTaken);
            if (tries == 2) Each.Add($"{mode} {character}", isTaken);
        }
    }

    private static List<SceneObject> PlacesOf(StateMachine letter) => [.. RoundNames.ShadowsOf(letter.Transform.Parent!.Owner, Row).Where(s => !s.IsDestroyed)];

    private static Rect Flat(Bounds box) => Rect.Around(box.Center.To2D(), box.Size.To2D());
}
