namespace Pexil.Game;

/// <summary>
/// Moves a part's waiting place to where it covers least: neither other parts that wait, nor the picture, nor the button in the corner.
/// Large parts wait small. Otherwise legs lie on faces, and a child doesn't see what there is.
/// </summary>
public sealed class FindPartRoom : GameAction
{
    private const int Columns = 48, Rows = 24;
    private const float Margin = 20, Gap = 40, Corner = 290, PictureWeight = 0.7f, CornerWeight = 3, FreeEnough = 0.005f;

    // So small that the distance decides only between places that cover equally much.
    private const float DistanceWeight = 0.000001f;

    // The sizes in which a part may wait, as shares of the window's width. If no place is free for one, the next is tried.
    private static readonly float[] Shares = [0.17f, 0.14f, 0.11f, 0.09f];

    /// <summary>The variable in which each part keeps its waiting place.</summary>
    public string Place = "place";

    public In<SceneObject> Pers = new();

    /// <summary>The scale in which the part waits.</summary>
    public Out<Vector3> Small = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { Transform.Parent: { } parent } part || MainCamera is not { } camera || Machines.On(part) is not { } machine) return;
        camera.Owner.Get<WidestView>()?.Keep();
        var preferred = machine.Get<Vector3>(Place);
        var half = camera.HalfSize;

        List<(Rect Area, float Weight)> takenAreas = [(new(half.X - Corner, half.Y - Corner, Corner, Corner), CornerWeight)];
        foreach (var renderer in Pers.Value?.GetAllBelow<Renderer>() ?? []) takenAreas.Add((Around(renderer.Bounds.Center, renderer.Bounds.Size.To2D()), PictureWeight));
        foreach (var other in parent.Children)
            if (other != part && Machines.On(other) is { } machineOfOther && machineOfOther.Get<Vector3>(Place) is var place && place != Vector3.Zero)
                takenAreas.Add((Around(place, SizeOf(other)), 1));

        var fullSize = SizeOf(part);
        var (best, lowestCost, small) = (preferred, float.MaxValue, Vector3.One);
        foreach (var share in Shares)
        {
            var scale = Math.Min(1, share * 2 * half.X / Math.Max(fullSize.X, fullSize.Y));
            var size = fullSize * scale;
            var low = -half + size / 2 + new Vector2(Margin, RoundNames.RowHeight);
            var room = Vector2.Max(half - size / 2 - new Vector2(Margin) - low, Vector2.Zero);
            for (var i = 0; i <= Columns; i++)
                for (var j = 0; j <= Rows; j++)
                {
                    var place = new Vector3(low + room * new Vector2((float)i / Columns, (float)j / Rows), preferred.Z);
                    var area = Around(place, size + new Vector2(Gap));
                    var cost = DistanceWeight * Vector3.Distance(place, preferred);
                    foreach (var (other, weight) in takenAreas) cost += weight * Covered(area, other);
                    if (cost < lowestCost) (best, lowestCost, small) = (place, cost, new(scale, scale, 1));
                }

            if (lowestCost < FreeEnough) break;
        }

        part.Transform.LocalScale = Small.Value = small;
        machine.Set(Place, best);
    }

    private static Vector2 SizeOf(SceneObject part) => part.Get<Renderer>() is { } shown ? shown.Bounds.Size.To2D() : default;

    private static Rect Around(Vector3 center, Vector2 size) => Rect.Around(center.To2D(), size);

    /// <summary>How much of the smaller one the two have in common.</summary>
    private static float Covered(Rect a, Rect b) => a.CommonArea(b) / Math.Max(Math.Min(a.Width * a.Height, b.Width * b.Height), 1);
}
