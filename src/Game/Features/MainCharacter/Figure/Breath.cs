namespace Pexil.Game;

/// <summary>Makes a body rise and sink a little, always.</summary>
public sealed class Breath : Component
{
    /// <summary>The part of its height by which it rises.</summary>
    public float Depth = 0.012f;

    public float Seconds = 3.2f;

    private Vector3 rest;

    protected override void Wake() => rest = Transform.LocalScale;

    protected override void Late()
    {
        if (Veil.Covers(Transform)) return;
        var breath = Depth * (float)Math.Sin(Clock.Time * Math.Tau / Seconds);
        Transform.LocalScale = rest * new Vector3(1 - breath / 2, 1 + breath, 1);
    }
}
