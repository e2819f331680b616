namespace Pexil.OlderScenes;

/// <summary>Whether a swipe across a picture, either way, keeps to the line along which it is to be cut.</summary>
[OtherName("owner", nameof(Target))]
public sealed class Quobar_MeshSliser_VerifyInOutPoints : GameAction
{
    /// <summary>Where the line crosses the picture's edges, as shares of the picture.</summary>
    public In<Vector2> Point1 = new(), Point2 = new();

    /// <summary>Where the finger came and left, as shares of the screen, from its lower left.</summary>
    public In<float> InX = new(), InY = new(), OutX = new(), OutY = new();

    /// <summary>How far off each end may be, as a share of the picture.</summary>
    public In<float> MaxNormalizzedDistance = new();

    public Out<Vector2> StoreIn = new(), StoreOut = new(), StoreCenter = new();
    public MachineEvent GoodResult, BadResult;

    public override void OnEnter()
    {
        Finish();
        if (Object?.Get<Renderer>() is not { } renderer || MainCamera is not { } camera) return;
        var (bounds, half) = (renderer.Bounds, camera.HalfSize);
        var (from, to) = (InPicture(InX.Value, InY.Value), InPicture(OutX.Value, OutY.Value));
        var direction = to - from;
        var (first, second) = CutLine.Ends((from + to) / 2, direction.X == 0 ? float.PositiveInfinity : direction.Y / direction.X);
        (StoreIn.Value, StoreOut.Value, StoreCenter.Value) = (first, second, (first + second) / 2);
        Raise(IsNear(Point1.Value, Point2.Value) || IsNear(Point2.Value, Point1.Value) ? GoodResult : BadResult);

        Vector2 InPicture(float x, float y) => (half * (2 * new Vector2(x, y) - Vector2.One) - bounds.Min.To2D()) / bounds.Size.To2D();

        bool IsNear(Vector2 a, Vector2 b) =>
            Vector2.Distance(first, a) < MaxNormalizzedDistance.Value && Vector2.Distance(second, b) < MaxNormalizzedDistance.Value;
    }
}
