namespace Pexil.Core;

/// <summary>Answers what the finger does with this scroller.</summary>
public class TouchInput : ScrollerModule
{
    private Camera? camera;
    private bool isForView;

    [Inject(Optional = true)] private readonly AppState? appState = null;

    /// <summary>Where a drag moves the content.</summary>
    public BoxCollider SwipeZone = null!;

    public bool IsLocked { get; private set; }

    public bool IsTouched => IsFree && InputMT.GetMouseButtonDown(0);
    public bool IsSwiping => IsFree && InputMT.GetMouseButton(0);
    public bool IsTouchEnded => IsFree && InputMT.GetMouseButtonUp(0);

    public Vector3 TouchWorldPosition => InputMT.PointerIn(camera!);

    public bool IsSwipeZone => !IsLocked && SwipeZone.Bounds.Contains(TouchWorldPosition with { Z = SwipeZone.Transform.Position.Z });

    public void Lock() => IsLocked = true;
    public void Unlock() => IsLocked = false;

    private bool IsFree => !IsLocked && !isForView;

    protected override void Prepare() => camera = Camera.Main ?? throw new InvalidOperationException($"{this} needs a main camera");

    // Once a finger is on a view, all that it does is meant for that view, however far it goes. The view may have opened under it.
    protected override void Early()
    {
        if (InputMT.GetMouseButtonDown(0)) isForView = false;
        if (isForView || !InputMT.GetMouseButton(0)) return;
        var (ownView, touchedView) = (ViewOf(Owner), ViewOf(InputMT.ObjectAt(InputMT.mousePosition.To2D())));
        isForView = touchedView is null ? ownView is null && appState is { IsShowUIView: true } : touchedView != ownView;
    }

    /// <summary>The view that an object is a part of.</summary>
    private static Transform? ViewOf(SceneObject? o)
    {
        for (var part = o?.Transform; part?.Parent is { } parent; part = parent)
            if (parent.Owner.Name == AppConfig.UIContainerName || parent.Owner.Get<IUIContainer>() is not null) return part;
        return null;
    }
}
