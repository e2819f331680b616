namespace Pexil.Game;

/// <summary>Removes its object once nothing is left below it.</summary>
public sealed class EmptyObject_Destroyer : Component
{
    protected override void Frame()
    {
        if (Transform.ChildCount == 0) Owner.Destroy();
    }
}
