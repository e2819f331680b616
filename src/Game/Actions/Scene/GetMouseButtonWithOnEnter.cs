namespace Pexil.Game;

/// <summary>Whether a mouse button, the finger, or a key of a television is held. It never ends.</summary>
public sealed class GetMouseButtonWithOnEnter : MachineAction
{
    public In<int> Button = new();
    public Out<bool> StoreResult = new();

    public override void OnEnter() => OnUpdate();

    public override void OnUpdate() => StoreResult.Value = InputMT.GetMouseButton(Button.Value) || InputMT.IsInUse;
}
