namespace Pexil.Game;

/// <summary>How high a strip the picture must leave free, so that it gets no wider than a share of the window: its parts wait beside it.</summary>
public sealed class LeaveRoomForParts : MachineAction
{
    public In<SceneObject> Pers = new();

    /// <summary>The strip that the boxes need.</summary>
    public In<float> Boxes = new();

    public In<float> LargestShare = new(0.7f);
    public Out<float> BoxSize = new();

    public override void OnEnter()
    {
        Finish();
        BoxSize.Value = Boxes.Value;
        if (Pers.Value?.Transform.Parent is not { ChildCount: >= 2 } character || Camera.Main is not { } camera) return;
        var (height, seen) = (2 * camera.HalfHeight, Pexil_SetScaleForPers.SizeOf(character).Size);
        BoxSize.Value = Math.Max(Boxes.Value, height - height * camera.Aspect * LargestShare.Value * seen.Y / seen.X);
    }
}
