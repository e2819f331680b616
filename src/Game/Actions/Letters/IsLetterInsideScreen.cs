namespace Pexil.Game;

/// <summary>Tells when a letter has come wholly into the picture.</summary>
public sealed class IsLetterInsideScreen : GameAction
{
    public In<SceneObject> EventTarget = new();
    public string SendEvent = "";

    public override void OnEnter() => Look();

    public override void OnUpdate() => Look();

    private void Look()
    {
        if (Object is not { } letter || MainCamera is not { } camera) return;
        var room = camera.HalfSize.X - GetBoundsSize.GetBounds(letter).Extents.X;
        if (MathF.Abs(letter.Transform.Position.X) >= room) return;
        Finish();
        Machines.Send(EventTarget.IsSet ? EventTarget.Value : Owner, SendEvent);
    }
}
