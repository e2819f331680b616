namespace Pexil.Engine;

public enum LightKind { Spot = 0, Directional = 1, Point = 2 }

/// <summary>Where a light stands. The engine lights nothing by itself: shaders may ask for it.</summary>
public sealed class Light : Component
{
    public LightKind Kind = LightKind.Point;
    public Color Color = Color.White;
    public float Intensity = 1;
    public float Range = 10;
}
