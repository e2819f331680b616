namespace Pexil.OlderScenes;

/// <summary>A big part takes longer.</summary>
public sealed class PEX_ChangeTimeForBigPart : GameAction
{
    public Out<float> Time = new();
    public In<float> MaxSize = new(), TimeMuliply = new(1);

    public override void OnEnter()
    {
        Finish();
        if (Object?.Get<BoxCollider>() is { } box && Math.Max(box.Size.X, box.Size.Y) > MaxSize.Value) Time.Value *= TimeMuliply.Value;
    }
}
