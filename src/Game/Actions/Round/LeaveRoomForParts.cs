namespace Pexil.Game;

/// <summary>Shrinks a picture that takes more than a share of the window's width, and leaves it standing where it stands: its parts wait beside it.</summary>
public sealed class LeaveRoomForParts : MachineAction
{
    public In<SceneObject> Pers = new();
    public In<float> LargestShare = new(0.7f);

    public override void OnEnter()
    {
        Finish();
        if (Pers.Value?.Transform.Parent is not { ChildCount: >= 2 } character || Camera.Main is not { } camera) return;
        var bounds = Pexil_SetScaleForPers.SizeOf(character);
        var fit = camera.Shown.Width * LargestShare.Value / bounds.Size.X;
        if (fit >= 1) return;
        var feet = new Vector3(bounds.Center.X, bounds.Min.Y, character.Position.Z);
        character.Position = feet + (character.Position - feet) * fit;
        Pexil_SetScaleForPers.Scale(character, fit);
    }
}
