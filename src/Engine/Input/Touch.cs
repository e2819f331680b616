namespace Pexil.Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

public enum TouchKind { Finger, Stylus }

/// <summary>How hard and at what angles a stylus touches; a finger's values never change.</summary>
public readonly record struct TouchForce(float Pressure = 1, float Altitude = MathF.PI / 2, float Azimuth = 0)
{
    public static readonly TouchForce Finger = new(1);
}

/// <summary>One finger in one frame. <see cref="Finger"/> counts from 0 and is free again once the finger has ended.</summary>
public readonly record struct Touch(int Finger, long Id, TouchPhase Phase, Vector2 Position, TouchKind Kind, TouchForce Force)
{
    public bool IsDown => Phase is TouchPhase.Began or TouchPhase.Moved or TouchPhase.Stationary;
}
