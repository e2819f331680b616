namespace Pexil.Game;

/// <summary>A throw whose top lies halfway between its goal and the upper edge of what a camera shows.</summary>
internal readonly struct Arc
{
    private readonly Vector3 from;
    private readonly float speedX, speedY, gravity;

    public Arc(Vector3 from, Vector3 to, float gravity, Camera camera)
    {
        (this.from, this.gravity) = (from, gravity);
        var apex = (to.Y + camera.Shown.YMax) / 2;
        speedY = MathF.Sqrt(2 * gravity * MathF.Abs(apex - from.Y));
        Duration = speedY / gravity + MathF.Sqrt(2 * gravity * MathF.Abs(apex - to.Y)) / gravity;
        speedX = (to.X - from.X) / Duration;
    }

    /// <summary>In seconds.</summary>
    public float Duration { get; }

    /// <summary>The depth stays that of the start.</summary>
    public Vector3 At(float time) => new(from.X + speedX * time, from.Y + speedY * time - gravity * time * time / 2, from.Z);
}
