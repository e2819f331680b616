namespace Pexil.Game;

/// <summary>Fits the character into the picture above the boxes, and its loose parts alike.</summary>
public sealed class Pexil_SetScaleForPers : MachineAction
{
    private const float SideRoom = 150;

    public In<SceneObject> Pers = new();
    public In<float> BoxSize = new();

    public override void OnEnter()
    {
        Finish();
        if (Pers.Value?.Transform.Parent is not { ChildCount: >= 2 } character || Camera.Main is not { } camera) return;
        var (view, boxes) = (camera.Shown, BoxSize.Value);
        var bounds = SizeOf(character);
        var fit = Math.Min((view.Width - SideRoom) / bounds.Size.X, (view.Height - boxes) / bounds.Size.Y);
        var center = bounds.Center * fit;
        character.LocalPosition = new(-center.X, boxes / 2.25f - center.Y, character.LocalPosition.Z);
        Scale(character, fit);
    }

    internal static void Scale(Transform character, float by)
    {
        character.LocalScale *= new Vector3(by, by, 1);
        if (Search.Named(RoundNames.LooseParts) is { } holder) holder.Transform.LocalScale = character.LocalScale;
    }

    internal static Bounds SizeOf(Transform character) =>
        GetBoundsSize.Add(GetBoundsSize.GetBoundsAll(RoundNames.PictureOf(character)), GetBoundsSize.GetBoundsAll(RoundNames.PartsOf(character)));
}
