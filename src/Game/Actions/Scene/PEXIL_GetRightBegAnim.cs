namespace Pexil.Game;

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
