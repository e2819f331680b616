namespace Pexil.Core;

/// <summary>Fits an object's size to the camera's, once.</summary>
public sealed class ChangeScaleDependsOnAspect : Component
{
    protected override void FirstFrame()
    {
        var scale = (Camera.Main?.HalfHeight ?? Camera.UsualHalfHeight) / Camera.UsualHalfHeight;
        Transform.LocalScale = new(scale, scale, 1);
    }
}
