namespace Pexil.CrossPromo;

/// <summary>How something lies in a rectangle.</summary>
public enum ScaleMode { StretchToFill, ScaleAndCrop, ScaleToFit }

/// <summary>
/// A piece of the gallery that can be put into any rectangle, faded, switched and touched: a button, an arrow, a picture behind the icons.
/// One whose object is missing shows nothing and does nothing.
/// </summary>
public sealed class BannerGalleryElement
{
    private readonly Vector2 relativePivot;
    private readonly BoxCollider2D? collider;
    private readonly float colliderRadius;
    private readonly BannerGalleryOpacityManager opacityManager = new([]);
    private readonly ButtonWidget? widget;

    /// <summary>Takes over an object that is there; its size is what it shows.</summary>
    public BannerGalleryElement(Transform? transform, Transform parent) : this(transform?.Owner.Live(), parent, Measure(transform)) { }

    /// <summary>An invisible area that catches touches.</summary>
    public BannerGalleryElement(string name, Transform parent, float z) : this(NewCatcher(name, z), parent, new(new(0.5f, 0.5f, z), new(1, 1, 1))) { }

    /// <summary>A copy of another element.</summary>
    public BannerGalleryElement(BannerGalleryElement original, Transform parent) : this(original.SceneObject.Live()?.Copy(parent), parent, original.Bounds) { }

    private BannerGalleryElement(SceneObject? owner, Transform parent, Bounds bounds)
    {
        if (owner is null) return;
        SceneObject = owner;
        Bounds = bounds;
        relativePivot = -bounds.Min.To2D() / bounds.Size.To2D();
        owner.Transform.SetParent(parent, keepWorld: false);
        AnimationRoot = owner.GetBelow<ClipPlayer>()?.Transform ?? owner.Transform;
        widget = owner.GetBelow<ButtonWidget>();
        if (widget is not null)
        {
            collider = widget.Owner.Get<BoxCollider2D>();
            colliderRadius = collider?.EdgeRadius ?? 0;
            widget.Touched += _ => OnTouch?.Invoke();
        }

        opacityManager = new([.. owner.GetAllBelow<Renderer>(inactive: false)]);
        Enabled = false;
    }

    public event Action? OnTouch;

    public SceneObject? SceneObject { get; }

    /// <summary>What is drawn, at size 1 with the origin at the object's place.</summary>
    public Bounds Bounds { get; }

    /// <summary>What its animation moves; what should move along stands below it.</summary>
    public Transform? AnimationRoot { get; }

    /// <summary>Null without an object or a button.</summary>
    public ButtonWidgetSettings? TouchSettings => widget.Live()?.widgetSettings;

    public bool Enabled
    {
        get => SceneObject.IsLive() && SceneObject.IsOn;
        set
        {
            if (SceneObject.IsLive()) SceneObject.IsOn = value;
        }
    }

    public float Opacity
    {
        get => opacityManager.GetOpacity();
        set => opacityManager.SetOpacity(value);
    }

    public void Trigger(bool touch) => widget.Trigger(touch);

    /// <summary>The button answers in the whole rectangle, whatever part of it the picture covers.</summary>
    public void Display(Rect area, ScaleMode mode, float padding = 0)
    {
        var size = Bounds.Size.To2D();
        if (!SceneObject.IsLive() || size.Min() <= 0) return;
        var target = Apply(mode, Rect.Around(area.Center, Vector2.Max(area.Size - new Vector2(2 * padding), default)), size);
        var scale = target.Size / size;
        var place = target.Min() + relativePivot * target.Size;
        SceneObject.Transform.LocalPosition = new(place, Bounds.Center.Z);
        SceneObject.Transform.LocalScale = new(scale, 1);
        if (scale.Min() <= float.Epsilon || !collider.IsLive()) return;
        var localSize = area.Size / scale;
        var radius = Math.Min(colliderRadius, localSize.Min());
        collider.Size = Vector2.Max(localSize - new Vector2(radius), default);
        collider.Offset = (area.Center - place) / scale;
        collider.EdgeRadius = radius;
    }

    private static Rect Apply(ScaleMode mode, Rect area, Vector2 size)
    {
        var scale = area.Size / size;
        return mode == ScaleMode.StretchToFill ? area : Rect.Around(area.Center, size * (mode == ScaleMode.ScaleToFit ? scale.Min() : scale.Max()));
    }

    private static Bounds Measure(Transform? transform)
    {
        if (!transform.IsLive()) return default;
        transform.ResetToParent(null, new(0, 0, transform.LocalPosition.Z));
        return transform.Owner.GetAllBelow<Renderer>(inactive: false).Select(r => r.Bounds).DefaultIfEmpty().Aggregate((all, next) => all.With(next));
    }

    private static SceneObject NewCatcher(string name, float z)
    {
        var catcher = new SceneObject(name) { Transform = { LocalPosition = new(0, 0, z) } };
        var touched = new SceneObject("Widget", catcher.Transform);
        touched.Add<BoxCollider2D>().Size = Vector2.One;
        var settings = touched.Add<ButtonWidget>().widgetSettings;
        (settings.useMouseDown, settings.asyncTouch, settings.isAudioEffect, settings.isTouchEffect) = (true, true, false, false);
        return catcher;
    }
}
