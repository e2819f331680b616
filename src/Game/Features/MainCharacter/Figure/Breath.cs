namespace Pexil.Game;

/// <summary>Makes a body rise and sink a little, always.</summary>
public sealed class Breath : Component
{
    /// <summary>The part of its height by which it rises.</summary>
    public float Depth = 0.012f;

    public float Seconds = 3.2f;

    private Vector3 restingScale;

    protected override void Wake() => restingScale = Transform.LocalScale;

    protected override void Late()
    {
        if (Veil.Covers(Transform)) return;
        var breath = Depth * (float)Math.Sin(Clock.Time * Math.Tau / Seconds);
        Transform.LocalScale = restingScale * new Vector3(1 - breath / 2, 1 + breath, 1);
    }
}
