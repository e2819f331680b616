using System.Numerics;
using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Foundation;
using Pexil.Game;
using Pexil.Testing;
using static Pexil.Testing.GameTest;

namespace Pexil.Tools;

/// <summary>
/// Parts are caught anywhere on what is seen of them. Each is let go at three wrong places, and then about where it belongs.
/// If it is refused there, too, it is carried home.
/// </summary>
internal static class Parts
{
    // In units of the world: 60 pixels of a window 1280 wide.
    private const float Roughly = 128;

    // Of the points at which a part is looked at, so many lie side by side.
    private const int Columns = 24;

    private static SceneObject Picture => Globals.Get<SceneObject>("PEX_Pers")!;

    public static void Play(SmallHand hand, Tally tally, CharacterType character)
    {
        var waiting = RoundPlayer.Begin(character).PlayUntilPartsWait();
        while (waiting.Count > 0)
        {
            var part = hand.One(waiting);
            waiting.Remove(part);
            foreach (var (where, place) in WrongPlaces(hand, HomeOf(part)))
            {
                if (part.IsDestroyed) break;
                LetGo(where, hand.One(Spots(part)), _ => place, isWrong: true);
            }

            if (part.IsDestroyed) continue;
            var home = HomeOf(part);
            var seen = Seen(home);
            switch (seen.Count > 0 ? hand.One([0, 1, 2]) : 0)
            {
                case 0:
                    LetGo("roughly over their place", hand.One(Spots(part)), _ => Flat(home) + hand.Away(0, Roughly));
                    break;
                case 1:
                    LetGo("roughly over what is seen of it", hand.One(Spots(part)), _ => Flat(home) + Middle(seen) - Middle(Spots(home)) + hand.Away(0, Roughly));
                    break;
                default:
                    LetGo("with the finger on its green", hand.One(Spots(part)), grip => hand.One(seen) - grip);
                    break;
            }

            if (!part.IsDestroyed) LetGo("", Flat(part), _ => Flat(home));

            // Takes the part's middle to a place at once, so that it passes no other one.
            void LetGo(string where, Vector2 finger, Func<Vector2, Vector2> placeFor, bool isWrong = false)
            {
                Touches.Press(SmallHand.Finger, Pixel(new(finger, 0)));
                Frames(12);
                var grip = finger - Flat(part);
                var place = placeFor(grip);
                var counts = where.Length > 0 && (!isWrong || IsPlainlyWrong(part, place, grip));
                if (counts || !isWrong) Touches.Move(SmallHand.Finger, Pixel(new(place + grip, 0)));
                Frames();
                Touches.Release(SmallHand.Finger);
                Frames(45);
                if (counts) tally.Add(isWrong ? "parts let go elsewhere, taken" : "parts let go where they belong, taken", where, $"{character} {part.Name}", part.IsDestroyed);
            }
        }
    }

    private static IEnumerable<(string Where, Vector2 Place)> WrongPlaces(SmallHand hand, SceneObject home)
    {
        var others = Picture.Walk().Where(o => o != home && !o.IsDestroyed && o.Name.EndsWith(RoundNames.Copy, StringComparison.Ordinal)).ToList();
        if (others.Count > 0 && Seen(hand.One(others)) is { Count: > 0 } spots) yield return ("on another part's place", hand.One(spots));
        var picture = GetBoundsSize.GetBounds(Picture);
        var side = Flat(home).X < picture.Center.X ? 1 : -1;
        yield return ("on the picture's far side", new(picture.Center.X + side * hand.Between(0.5f, 1) * picture.Extents.X, hand.Between(picture.Min.Y, picture.Max.Y)));
        yield return ("beside the picture", new(picture.Center.X + side * (picture.Extents.X + hand.Between(150, 300)), hand.Between(picture.Min.Y, picture.Max.Y)));
    }

    /// <summary>Of none of the places that blink for it would it hide a quarter of the green, nor would the finger lie there.</summary>
    private static bool IsPlainlyWrong(SceneObject part, Vector2 place, Vector2 grip) => Picture.GetAllBelow<HighlightingDetail>().Select(h => h.Owner).All(green =>
    {
        var seen = Seen(green);
        return Vector2.Distance(Flat(green), place) > Roughly && !IsSeen(green, place + grip) && seen.Count(s => Covers(part, s - place + Flat(part))) <= seen.Count / 4;
    });

    private static Vector2 Middle(List<Vector2> spots) => spots.Aggregate((a, b) => a + b) / spots.Count;

    private static SceneObject HomeOf(SceneObject part) => Picture.FindChild(part.Name + RoundNames.Copy)!;

    /// <summary>Points on a place that nothing covers.</summary>
    private static List<Vector2> Seen(SceneObject place) => Spots(place).FindAll(spot => IsSeen(place, spot));

    private static bool IsSeen(SceneObject place, Vector2 spot) =>
        Covers(place, spot) && !Picture.GetAllBelow<Renderer>().Any(r => r.Transform.Position.Z < place.Transform.Position.Z && Covers(r.Owner, spot));

    private static List<Vector2> Spots(SceneObject o) => Outline.SpotsIn(o.Need<Renderer>(), Columns).ConvertAll(spot => spot.To2D());

    private static bool Covers(SceneObject o, Vector2 spot) => Outline.Holds(o.Need<Renderer>(), new(spot, 0));

    private static Vector2 Flat(SceneObject o) => o.Transform.Position.To2D();
}
