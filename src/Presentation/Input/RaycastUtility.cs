namespace Pexil.Presentation;

/// <summary>Finds the object under a point of the picture.</summary>
public sealed class RaycastUtility
{
    private readonly List<Camera> filteredCameras = [];

    public bool CheckTouchOverUI { get; set; }

    public InputMT.RaycastPreference Preference { get; set; }

    /// <summary>The cameras are asked from the topmost down; one that paints its whole background hides those below it.</summary>
    /// <param name="usesRoom">Who touches just beside a thing means it, too.</param>
    public SceneObject? Raycast(Vector2 point, bool usesRoom = true)
    {
        if (IsTouchOverUI()) return null;
        FilterCameras(point);
        // Not over the result of FilterCameras: its interface would allocate an enumerator in every frame.
        foreach (var camera in filteredCameras)
        {
            if (Raycast(camera.RayAt(point), camera.Mask, float.PositiveInfinity, usesRoom) is { Owner: var hit } && hit.IsLive()) return hit;
            if (camera.Clear is CameraClear.Skybox or CameraClear.Colour) return null;
        }

        return null;
    }

    public Transform? Raycast(Ray ray, int cullingMask, float distance, bool usesRoom = true)
    {
        var solid = Hits.First3D(ray, cullingMask, distance);
        var flat = Hits.First2D(ray, cullingMask, distance);
        var hit = solid is { } a && flat is { } b && TakesFlat(a, b) ? flat : solid ?? flat;
        // Whoever touches only the ground on which things stand, or nothing at all, means what lies just beside the finger.
        if (usesRoom && (hit is null || IsGround(hit.Value.Owner))) hit = Hits.Passed(ray, cullingMask, hit?.Distance ?? distance) ?? hit;
        return hit?.Owner.Transform;
    }

    private bool TakesFlat(in Hit solid, in Hit flat) => Preference switch
    {
        InputMT.RaycastPreference.Collider2D => true,
        InputMT.RaycastPreference.Collider3D => false,
        _ => flat.CompareTo(solid) < 0,
    };

    /// <summary>A sky, a panel, a belt: nothing on it ever answers a touch, it only keeps those from what lies behind it.</summary>
    public static bool IsGround(SceneObject o)
    {
        var components = o.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is StateMachine || MessageUtility.AnswersTouches(components[i])) return false;
        return true;
    }

    /// <summary>Whether the pointer or a finger is over a graphic of the interface, if that matters.</summary>
    public bool IsTouchOverUI()
    {
        if (!CheckTouchOverUI || Camera.Main is not { } camera) return false;
        foreach (var graphic in Search.All<RoundRectGraphic>())
        {
            if (!graphic.raycastTarget) continue;
            if (IsOver(graphic, camera, Mouse.Position)) return true;
            foreach (var touch in Touches.All)
                if (IsOver(graphic, camera, touch.Position)) return true;
        }

        return false;
    }

    /// <summary>The cameras whose part of the screen holds the point, the one drawn last first.</summary>
    public IReadOnlyList<Camera> FilterCameras(Vector2 point)
    {
        filteredCameras.Clear();
        var cameras = Camera.All;
        for (var i = cameras.Count - 1; i >= 0; i--)
            if (cameras[i] is { Target: null, IsActiveAndEnabled: true } camera && camera.PixelRect.Contains(point)) filteredCameras.Add(camera);
        return filteredCameras;
    }

    private static bool IsOver(RoundRectGraphic graphic, Camera camera, Vector2 point)
    {
        var local = graphic.Transform.ToLocal(camera.ToWorld(point, 0));
        return graphic.rect.Contains(local.To2D());
    }
}
