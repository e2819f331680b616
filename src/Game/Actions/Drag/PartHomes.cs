namespace Pexil.Game;

/// <summary>Whether two parts of a picture look so much alike that nobody can tell which of them goes where.</summary>
internal static class PartLikeness
{
    private const int Points = 8;
    private const float SameSize = 0.95f, SameShape = 0.8f, OtherColour = 0.08f;

    public static bool Between(SceneObject a, SceneObject b)
    {
        if (TextureOf(a) is not var (first, size) || TextureOf(b) is not var (second, otherSize)) return false;
        if (first == second) return true;
        if (Ratio(size.X, otherSize.X) < SameSize || Ratio(size.Y, otherSize.Y) < SameSize) return false;

        var (common, covered, difference) = (0, 0, 0f);
        for (var i = 0; i < Points * Points; i++)
        {
            var place = new Vector2(i % Points + 0.5f, i / Points + 0.5f) / Points;
            var (firstColour, secondColour) = (first.Sample(place), second.Sample(place));
            if (firstColour.A < 0.5f && secondColour.A < 0.5f) continue;
            covered++;
            if (firstColour.A < 0.5f || secondColour.A < 0.5f) continue;
            common++;
            difference += (Math.Abs(firstColour.R - secondColour.R) + Math.Abs(firstColour.G - secondColour.G) + Math.Abs(firstColour.B - secondColour.B)) / 3;
        }

        return common >= covered * SameShape && difference < common * OtherColour;
    }

    private static float Ratio(float a, float b) => Math.Min(a, b) / Math.Max(a, b);

    private static (Texture, Vector3)? TextureOf(SceneObject part) =>
        part.Get<MeshRenderer>()?.SharedMaterial?.MainTexture is { } picture && part.Get<MeshFilter>()?.Mesh is { } mesh ? (picture, mesh.Bounds.Size) : null;
}

/// <summary>While a part is dragged, all places that it fits blink green, and the nearest of them is its home.</summary>
public sealed class FindPartHome : GameAction
{
    private readonly List<(SceneObject Place, Renderer Renderer, Material? Look)> places = [];

    public In<SceneObject> Pers = new();
    public Out<SceneObject> Home = new();

    public override void OnEnter()
    {
        places.Clear();
        if (Object is not { } part || Pers.Value is not { } picture) return;
        foreach (var place in picture.Walk().Where(o => o.Name.EndsWith(RoundNames.Copy, StringComparison.Ordinal) && !o.IsDestroyed).ToArray())
        {
            if (!PartLikeness.Between(part, place)) continue;
            // The place may blink already, for a part that another finger drags.
            var renderer = place.Need<Renderer>();
            places.Add((place, renderer, place.Get<HighlightingDetail>() is null ? renderer.SharedMaterial : null));
            place.GetOrAdd<HighlightingDetail>();
        }

        OnUpdate();
    }

    public override void OnUpdate()
    {
        if (Object is { } part) Home.Value = places.Where(p => !p.Place.IsDestroyed).MinBy(p => RoundNames.FlatDistance(p.Place.Transform, part.Transform)).Place;
    }

    public override void OnExit()
    {
        foreach (var (place, renderer, look) in places)
        {
            if (place.IsDestroyed || look is null) continue;
            place.Get<HighlightingDetail>()?.Destroy();
            renderer.SharedMaterial = look;
        }
    }
}

/// <summary>A part that has come to the place of one that looks like it changes names with it: each now belongs where the other did.</summary>
public sealed class TakePartHome : GameAction
{
    public In<SceneObject> Pers = new(), Home = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } part || Home.Value is not { } home || Pers.Value?.Transform.Parent is not { } character) return;
        var name = home.Name[..^RoundNames.Copy.Length];
        if (part.Name == name) return;
        // The other one waits beside the picture, or still in a box.
        var others = part.Transform.Parent!.Children.Concat(RoundNames.PartsOf(character).Walk());
        if (others.FirstOrDefault(o => o.Name == name) is { } other) other.Name = part.Name;
        part.Name = name;
    }
}

/// <summary>
/// A part that was let go is home if the finger, or the part's middle, lies on the green that is seen of a place that it fits, or if it hides half of
/// the nearest one, though others may lie before that.
/// </summary>
public sealed class FindPlaceBelow : GameAction
{
    private const int Columns = 16;

    public In<SceneObject> Pers = new();
    public Out<SceneObject> Home = new();
    public MachineEvent Then;

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } part || Pers.Value is not { } picture || MainCamera is not { } camera) return;
        if ((PlaceAt(InputMT.PointerIn(camera)) ?? PlaceAt(part.Transform.Position) ?? HalfHidden(Home.Value)) is not { } home) return;
        Home.Value = home;
        Raise(Then);

        SceneObject? PlaceAt(Vector3 spot) =>
            picture.GetAllBelow<Renderer>().Where(r => Outline.Holds(r, spot)).MinBy(r => r.Transform.Position.Z)?.Owner is { } seen
            && seen.Name.EndsWith(RoundNames.Copy, StringComparison.Ordinal) && PartLikeness.Between(part, seen) ? seen : null;

        SceneObject? HalfHidden(SceneObject? place) =>
            place?.Get<Renderer>() is { } green && Outline.SpotsIn(green, Columns) is var spots
            && spots.Count(s => Outline.Holds(part.Need<Renderer>(), s)) > spots.Count / 2 ? place : null;
    }
}

/// <summary>Where a part or its place is seen, and not transparent, as long as nothing lies before it.</summary>
public static class Outline
{
    public static bool Holds(Renderer renderer, Vector3 spot)
    {
        if (renderer is not { IsEnabled: true, SharedMaterial.MainTexture: { } picture, Bounds: var area }) return false;
        var at = (spot - area.Min).To2D() / area.Size.To2D();
        return at is { X: > 0 and < 1, Y: > 0 and < 1 } && picture.Sample(at).A > 0.5f;
    }

    /// <summary>Spots spread evenly over it, so many side by side at the most.</summary>
    public static List<Vector3> SpotsIn(Renderer renderer, int columns)
    {
        var (corner, step) = (renderer.Bounds.Min, renderer.Bounds.Size / columns);
        return [.. Enumerable.Range(0, columns * columns).Select(i => corner + step * new Vector3(i % columns + 0.5f, i / columns + 0.5f, 0)).Where(s => Holds(renderer, s))];
    }
}
