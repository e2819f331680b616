namespace Pexil.CrossPromo;

/// <summary>The gallery's own copy of an app's icon or banner. It is shown as large as it fits into a rectangle.</summary>
public sealed class GalleryPicture
{
    private readonly SceneObject container;
    private PromoAnimationBehaviour? animation;
    private Component[]? moving;
    private double? introEnd;

    public GalleryPicture(string name, Transform item) => container = new(name, item) { IsOn = false };

    /// <summary>The picture came into sight, or left it.</summary>
    public event Action<bool>? VisibilityChanged;

    public Transform Transform => container.Transform;

    /// <summary>Whether the picture moves. If not, it rests in the pose in which its animation begins to repeat.</summary>
    public bool MayAnimate { get; set; } = true;

    public Bounds Bounds { get; private set; }

    public ButtonWidget? Widget { get; set; }

    public bool IsVisible { get; private set; }

    /// <summary>The box around the places of an object and all below it, seen from the object.</summary>
    public static Bounds EstimateLocalBounds(SceneObject thing)
    {
        var origin = thing.Transform.Position;
        return thing.Walk().Aggregate(default(Bounds), (box, o) => box.With(o.Transform.Position - origin));
    }

    /// <summary>Copies what was loaded, and presses it flat. The copy stays inactive until <see cref="Start"/>.</summary>
    public SceneObject Take(SceneObject original, Bounds bounds)
    {
        var copy = original.Copy(Transform);
        var depth = Math.Max(Math.Max(MathF.Abs(bounds.Min.Z), MathF.Abs(bounds.Max.Z)), Math.Max(bounds.Size.Z, 1));
        copy.Transform.ResetToParent(Transform, default, new Vector3(1, 1, 0.5f / depth));
        Bounds = new(bounds.Center with { Z = 0 }, bounds.Size with { Z = 1 });
        animation = copy.GetBelow<PromoAnimationBehaviour>();
        return copy;
    }

    /// <summary>Makes room behind the copy, and gives the place there.</summary>
    public float Deepen(float depth)
    {
        Bounds = Bounds.FromMinMax(Bounds.Min, Bounds.Max + new Vector3(0, 0, depth));
        return Bounds.Max.Z;
    }

    /// <summary>Wakes the copy. It shows once it has been given a place.</summary>
    public void Start()
    {
        foreach (var thing in container.Walk().Skip(1)) thing.IsOn = true;
        // Before anything wakes: this switches the animation's scripts off again, of which only copies run.
        animation?.RefreshSettings();
        Transform.LocalScale = default;
        container.IsOn = true;
        if (MayAnimate) animation?.PlayAnimationSequence();
        else animation?.ResetToIdleAsync();
    }

    public void Trigger(bool touch) => Widget.Trigger(touch);

    /// <param name="rise">How much higher than the rectangle's middle it would like to be; as much of it as there is room.</param>
    public void Display(Rect camera, Rect fit, float rise = 0)
    {
        if (!container.IsLive()) return;
        var size = Bounds.Size.To2D();
        var scale = (fit.Size / size).Min();
        var halfFreeHeight = Math.Max(fit.Height - size.Y * scale, 0) / 2;
        var shownArea = Rect.Around(fit.Center + new Vector2(0, Math.Clamp(rise, -halfFreeHeight, halfFreeHeight)), size * scale);
        var place = new Vector3(shownArea.Center - scale * Bounds.Center.To2D(), -Bounds.Max.Z);
        if (!float.IsFinite(place.X + place.Y + place.Z + scale))
        {
            Report.Error("Non-finite values in BannerGalleryItem.Display(): {0}, {1}, {2}, {3}", container.Transform.Parent?.Owner.Name ?? "", Bounds, fit, rise);
            (place, scale, shownArea) = (default, 0, default);
        }

        Transform.LocalPosition = place;
        Transform.LocalScale = new(scale, scale, 1);
        var visible = shownArea is { Width: > 0, Height: > 0 }
            && shownArea.XMin < camera.XMax && shownArea.XMax > camera.XMin && shownArea.YMin < camera.YMax && shownArea.YMax > camera.YMin;
        RestUnseen(visible);
        if (visible == IsVisible) return;
        IsVisible = visible;
        VisibilityChanged?.Invoke(visible);
    }

    /// <summary>Once the intro is over, what is out of sight does not move.</summary>
    private void RestUnseen(bool visible)
    {
        if (!animation.IsLive()) return;
        introEnd ??= Clock.Time + animation.GetIntroClipLength();
        if (Clock.Time <= introEnd) return;
        moving ??= [.. animation.Owner.GetAllBelow<Component>(inactive: false).Where(c => c is ClipPlayer or Animator && c.IsEnabled)];
        foreach (var component in moving) component.IsEnabled = visible;
    }
}
