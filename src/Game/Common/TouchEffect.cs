using System.Collections;

namespace Pexil.Game;

/// <summary>A trail that follows the finger, drawn by a camera of its own above the main one.</summary>
public sealed class TouchEffect : Component
{
    private const float Depth = 5, AfterTouch = 0.5f;

    private SceneObject? trail, leaving;

    public SceneObject effectTouch = null!;

    protected override void Frame()
    {
        if (Touches.Count > 0)
        {
            if (trail.IsLive()) trail.Transform.Position = Point;
            else CreateTouchGO();
        }
        else if (trail.IsLive() && trail != leaving) StartRoutine(DestroyTouchGO(leaving = trail, AfterTouch));
    }

    private Vector3 Point => InputMT.PointerIn(Owner.Need<Camera>()) with { Z = Depth };

    private void CreateTouchGO()
    {
        var (touchCamera, mainCamera) = (Owner.Need<Camera>(), Camera.Main!);
        (touchCamera.HalfHeight, touchCamera.Depth) = (mainCamera.HalfHeight, mainCamera.Depth + 10);
        mainCamera.Mask &= ~Layers.Mask("TransparentFX");
        trail = effectTouch.Copy(Transform);
        trail.Transform.Position = Point;
        trail.IsOn = true;
    }

    private static IEnumerator DestroyTouchGO(SceneObject oldTrail, float waitTime)
    {
        yield return Wait.Seconds(waitTime);
        oldTrail.Destroy();
    }
}
