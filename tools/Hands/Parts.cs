using System.Numerics;
using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Foundation;
using Pexil.Game;
using Pexil.Testing;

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

    private const long Finger = 1;

    private static readonly string[] Ways = ["roughly over their place", "roughly over what is seen of it", "with the finger on its green"];

    private static SceneObject Picture => Globals.Get<SceneObject>("PEX_Pers")!;

    /// <summary>Each drawing once or several times, in the first language that has it.</summary>
    public static void Play(SmallHand hand, OrunAppUILang[] languages, Func<List<CharacterType>> characters, int times, bool tellsParts)
    {
        var (right, wrong, byPart) = (new Tally("parts let go where they belong, taken"), new Tally("parts let go elsewhere, taken"), new Tally("parts, each by itself"));
        var played = new HashSet<string>();
        foreach (var lang in languages)
        {
            Config.AppState.instance!.CurrentLang = lang;
            foreach (var character in characters())
                if (played.Add(Alphabets.CharactersContainer.GetCharacterData(character)!.GetTemplateName))
                    for (var i = 0; i < times; i++) Play(hand, character, right, wrong, byPart);
        }

        right.Print();
        wrong.Print();
        if (tellsParts) byPart.Print();
    }

    private static void Play(SmallHand hand, CharacterType character, Tally right, Tally wrong, Tally byPart)
    {
        var waiting = RoundPlayer.Begin(character).PlayUntilPartsWait();
        while (waiting.Count > 0)
        {
            var part = hand.One(waiting);
            waiting.Remove(part);
            foreach (var (where, place) in WrongPlaces(hand, HomeOf(part)))
                if (!part.IsDestroyed) LetGo(where, hand.One(Spots(part)), _ => place, isWrong: true);
            if (part.IsDestroyed) continue;

            var home = HomeOf(part);
            var seen = Seen(home);
            var way = seen.Count > 0 ? hand.One([0, 1, 2]) : 0;
            LetGo(Ways[way], hand.One(Spots(part)), grip => way switch
            {
                0 => Flat(home) + hand.Away(0, Roughly),
                1 => Flat(home) + Middle(seen) - Middle(Spots(home)) + hand.Away(0, Roughly),
                _ => hand.One(seen) - grip,
            });
            if (!part.IsDestroyed) LetGo("", Flat(part), _ => Flat(home));

            // Takes the part's middle to a place at once, so that it passes no other one.
            void LetGo(string where, Vector2 finger, Func<Vector2, Vector2> placeFor, bool isWrong = false)
            {
                Touches.Press(Finger, SmallHand.Pixel(finger));
                SmallHand.Frames(12);
                var grip = finger - Flat(part);
                var place = placeFor(grip);
                var isPlain = !isWrong || IsPlainlyWrong(part, place, grip);
                if (isPlain) Touches.Move(Finger, SmallHand.Pixel(place + grip));
                SmallHand.Frames();
                Touches.Release(Finger);
                SmallHand.Frames(45);
                if (!isPlain || where.Length == 0) return;
                (isWrong ? wrong : right).Add(where, part.IsDestroyed);
                byPart.Add($"{character} {part.Name}, {where}", part.IsDestroyed);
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
        Covers(place, spot) && !Picture.GetAllBelow<Renderer>().Any(r => r.IsEnabled && r.Transform.Position.Z < place.Transform.Position.Z && Covers(r.Owner, spot));

    /// <summary>Points on an object, where it is not transparent.</summary>
    private static List<Vector2> Spots(SceneObject o)
    {
        var area = o.Need<Renderer>().Bounds;
        return [.. Enumerable.Range(0, Columns * Columns).Select(i => (area.Min + area.Size * new Vector3(i % Columns + 0.5f, i / Columns + 0.5f, 0) / Columns).To2D()).Where(spot => Covers(o, spot))];
    }

    private static bool Covers(SceneObject o, Vector2 spot)
    {
        if (o.Get<Renderer>() is not { SharedMaterial.MainTexture: { } picture, Bounds: var area }) return false;
        var at = (spot - area.Min.To2D()) / area.Size.To2D();
        return at is { X: > 0 and < 1, Y: > 0 and < 1 } && picture.Sample(at).A > 0.5f;
    }

    private static Vector2 Flat(SceneObject o) => o.Transform.Position.To2D();
}
