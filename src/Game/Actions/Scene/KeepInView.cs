namespace Pexil.Game;

/// <summary>Moves a point into the picture: not behind the boxes, and not nearer to an edge than a margin.</summary>
public sealed class KeepInView : MachineAction
{
    public Out<Vector3> Point = new();
    public In<float> Margin = new();

    /// <summary>What will stand there: all of it is kept in view, as far as it fits.</summary>
    public In<SceneObject> Of = new();

    /// <summary>A strip along the upper edge that stays free: who reaches for a thing must not hit a button.</summary>
    public In<float> Top = new();

    public string Axes = "xy";

    public override void OnEnter()
    {
        Finish();
        if (Camera.Main is not { } camera) return;
        var margin = new Vector2(Margin.Value);
        if (Of.Value?.Get<Renderer>() is { } renderer) margin += renderer.Bounds.Extents.To2D();
        var half = camera.HalfSize;
        var point = Point.Value;
        if (Axes.Contains('x')) point.X = Within(point.X, -half.X + margin.X, half.X - margin.X);
        if (Axes.Contains('y')) point.Y = Within(point.Y, -half.Y + RoundNames.RowHeight + margin.Y, half.Y - Top.Value - margin.Y);
        Point.Value = point;
    }

    private static float Within(float value, float low, float high) => low > high ? (low + high) / 2 : Math.Clamp(value, low, high);
}
