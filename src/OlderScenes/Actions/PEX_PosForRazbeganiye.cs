namespace Pexil.OlderScenes;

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
