namespace Pexil.Game;

/// <summary>Somewhere outside the picture, left or right.</summary>
public sealed class PEX_PosForRazbeganiye : GameAction
{
    public Out<Vector3> StoreV3 = new();

    public override void OnEnter()
    {
        Finish();
        var x = Chance.Between(2000, 3000) * (Chance.Unit() > 0.5f ? 1 : -1);
        StoreV3.Value = new(x, Chance.Between(-1600, 1600), Object?.Transform.Position.Z ?? 0);
    }
}

/// <summary>The animation that looks the way the object is going.</summary>
public sealed class PEXIL_GetRightBegAnim : GameAction
{
    public In<Vector3> PosTo = new();
    public In<string> AnimR = new(""), AnimL = new("");
    public Out<string> StoreAnim = new();

    public override void OnEnter()
    {
        Finish();
        StoreAnim.Value = PosTo.Value.X > (Object?.Transform.Position.X ?? 0) ? AnimR.Value : AnimL.Value;
    }
}

/// <summary>Moves a point into the picture: not behind the boxes, and not nearer to an edge than a margin.</summary>
public sealed class KeepInView : MachineAction
{
    public Out<Vector3> Point = new();
    public In<float> Margin = new();

    public override void OnEnter()
    {
        Finish();
        if (Camera.Main is not { } camera) return;
        var (half, margin) = (camera.HalfHeight, Margin.Value);
        var (width, bottom) = (half * camera.Aspect - margin, -half + Globals.Get<float>("PEX_BoxSize") + margin);
        var point = Point.Value;
        Point.Value = new(Math.Clamp(point.X, -width, width), Math.Clamp(point.Y, bottom, Math.Max(bottom, half - margin)), point.Z);
    }
}
