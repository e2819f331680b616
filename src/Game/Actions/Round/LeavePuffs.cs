namespace Pexil.Game;

/// <summary>Where each box stands, a picture of it shrinks into a puff: when the boxes go, a child sees where to.</summary>
public sealed class LeavePuffs : GameAction
{
    private const float ShrinkTime = 0.22f, PuffTime = 0.6f;

    public override void OnEnter()
    {
        Finish();
        foreach (var holder in Object?.Transform.Children ?? [])
            if (RoundNames.BoxDrawingOf(holder) is { } box) Leave(box.Transform);
    }

    private static void Leave(Transform box)
    {
        var puff = Assets.Need<SceneObject>("round/Puff").Copy();
        (puff.Transform.Position, puff.Transform.LocalScale) = (box.Position, box.WorldScale);
        var boxCopy = box.Owner.Copy(puff.Transform).Transform;
        (boxCopy.LocalPosition, boxCopy.LocalScale) = (Vector3.Zero, Vector3.One);
        Tween.Scale(boxCopy, Vector3.UnitZ, ShrinkTime).With(Ease.InBack);
        Tween.Pause(puff, PuffTime).Then(() => puff.Destroy());
    }
}
