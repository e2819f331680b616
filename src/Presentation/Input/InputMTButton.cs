namespace Pexil.Presentation;

/// <summary>Something in a menu that a remote control can select and press.</summary>
public sealed class InputMTButton : Component
{
    /// <summary>A key, or a direction such as "Vertical:Up", that presses this button: while it is selected, or always if it cannot be.</summary>
    public string ButtonName = "";

    public bool Selectable = true;

    /// <summary>The menu's own key presses it too.</summary>
    public bool ReactToDefault = true;

    /// <summary>Selecting the button also presses it.</summary>
    public bool ReactToSelection;

    /// <summary>The camera that shows it; the main one, if none is set.</summary>
    public Camera? OwnerCamera;

    /// <summary>The object that is measured instead of the button's own.</summary>
    public SceneObject? BoundsObject;

    /// <summary>If there are any, moves along the axis connect the button only with these.</summary>
    public List<SceneObject> HorizontalConnections = [], VerticalConnections = [];

    /// <summary>Where a move leads, whatever lies nearer.</summary>
    public SceneObject? TransitionLeft, TransitionRight, TransitionUp, TransitionDown;

    /// <summary>The rectangle on the screen in pixels, with the depth as z, as it was when last measured.</summary>
    [NotStored] public Bounds bounds;

    /// <summary>Something of the button was seen there.</summary>
    [NotStored] public bool bounds_initialized;

    /// <summary>The menu to which it belongs.</summary>
    public InputMTMenu? Menu => Owner.GetInParents<InputMTMenu>();

    public bool CanConnect(SceneObject? other, bool canGoX, bool canGoY) =>
        !other.IsLive() || canGoX && Allows(HorizontalConnections, other) || canGoY && Allows(VerticalConnections, other);

    public SceneObject? GetTransition(int moveX, int moveY) =>
        moveX < 0 ? TransitionLeft : moveX > 0 ? TransitionRight : moveY < 0 ? TransitionDown : moveY > 0 ? TransitionUp : null;

    /// <summary>Measures the button anew and adds it to a running total.</summary>
    public void UpdateBounds(ref Bounds total, ref bool isInitialized)
    {
        if (CalcBounds()) Add(ref total, ref isInitialized, bounds);
    }

    /// <summary>False if nothing of the button is seen; then only its place is known.</summary>
    public bool CalcBounds()
    {
        bounds = Measure(Owner, BoundsObject.Live() ?? Owner, OwnerCamera, out bounds_initialized);
        return bounds_initialized;
    }

    /// <summary>The bounds on the screen of any object, as for a button.</summary>
    public static Bounds CalcBounds(SceneObject? o) => o.IsLive() ? Measure(o, o, null, out _) : default;

    /// <summary>A box of the world on the screen; without any camera it stays as it is.</summary>
    public static Bounds ProjectBounds(Bounds box, Camera? camera)
    {
        if ((camera.Live() ?? CachedMainCamera.Get()) is not { } view) return box;
        var (min, max) = (box.Min, box.Max);
        var projected = new Bounds(view.ToScreen(min), default);
        for (var corner = 1; corner < 8; corner++)
            projected = projected.With(view.ToScreen(new((corner & 1) == 0 ? min.X : max.X, (corner & 2) == 0 ? min.Y : max.Y, (corner & 4) == 0 ? min.Z : max.Z)));
        return projected;
    }

    private static bool Allows(List<SceneObject> connections, SceneObject other) => connections.Count == 0 || connections.Contains(other);

    private static Bounds Measure(SceneObject o, SceneObject boundsObject, Camera? camera, out bool isSeen)
    {
        var box = ProjectBounds(new(o.Transform.Position, default), camera);
        isSeen = false;
        CalculateBounds(boundsObject.Transform, ref box, ref isSeen, camera);
        return box;
    }

    private static void CalculateBounds(Transform part, ref Bounds box, ref bool isInitialized, Camera? camera)
    {
        if (!part.Owner.IsActive) return;
        if (part.Owner.Get<Renderer>() is { IsEnabled: true } renderer) Add(ref box, ref isInitialized, ProjectBounds(renderer.Bounds, camera));
        for (var i = 0; i < part.ChildCount; i++) CalculateBounds(part.Children[i].Transform, ref box, ref isInitialized, camera);
    }

    /// <summary>The first box takes the place of what was there.</summary>
    private static void Add(ref Bounds total, ref bool isInitialized, Bounds box)
    {
        total = isInitialized ? total.With(box) : box;
        isInitialized = true;
    }

    /// <summary>Spares the search for the camera at every corner of every picture.</summary>
    private static class CachedMainCamera
    {
        private const string MainCameraTag = "MainCamera";

        private static Camera? cachedCamera;

        static CachedMainCamera() => Statics.Begin(() => cachedCamera = null);

        public static Camera? Get()
        {
            if (!cachedCamera.IsLive() || cachedCamera.Owner.Tag != MainCameraTag) cachedCamera = Camera.Main;
            return cachedCamera;
        }
    }
}
