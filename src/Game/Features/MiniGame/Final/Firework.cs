namespace Pexil.Game;

/// <summary>Bursts again and again, each time at another place of its piece of sky.</summary>
public sealed class Firework : Component
{
    private Vector3 middle;

    public Vector2 Room = new(300, 200);

    /// <summary>The part of its clip with which it begins, so that not all burst at once.</summary>
    public float Phase;

    public void Burst() => Transform.LocalPosition = middle + new Vector3(Chance.Between(-Room.X, Room.X) / 2, Chance.Between(-Room.Y, Room.Y) / 2, 0);

    protected override void Wake()
    {
        middle = Transform.LocalPosition;
        Owner.Need<ClipPlayer>().States[0].NormalizedTime = Phase;
    }
}
