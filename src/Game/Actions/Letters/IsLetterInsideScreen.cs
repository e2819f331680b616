namespace Pexil.Game;

/// <summary>Tells when a letter has come wholly into the picture.</summary>
public sealed class IsLetterInsideScreen : GameAction
{
    public In<SceneObject> EventTarget = new();
    public string SendEvent = "";

    public override void OnEnter() => Check();

    public override void OnUpdate() => Check();

    private void Check()
    {
        if (Object is not { } letter || MainCamera is not { } camera) return;
        var limit = camera.HalfSize.X - GetBoundsSize.GetBounds(letter).Extents.X;
        if (MathF.Abs(letter.Transform.Position.X) >= limit) return;
        Finish();
        Machines.Send(EventTarget.IsSet ? EventTarget.Value : Owner, SendEvent);
    }
}
