namespace Pexil.ParentMenus;

/// <summary>
/// What lies behind a dialog and covers the whole picture, whatever its shape. Some have a header across the top, with the dialog's title and the cross.
/// Areas are given by their middle and size, in the dialog's units.
/// </summary>
public sealed class FullscreenDialogBackground : Component
{
    private Transform? headerParent;
    private Bounds backgroundBounds, headerBounds;

    /// <summary>The dialog's own part of the picture.</summary>
    public Rect MainRect;

    public Transform Background = null!;
    public float BackgroundZ;
    public Rect HeaderRect;
    public Transform? HeaderBackground;
    public float HeaderBackgroundZ;
    public TextRenderer? HeaderText;
    public float HeaderTextZ;
    public ButtonWidget? CloseButton;
    public float CloseButtonZ;

    /// <summary>The cross's size by the picture's shape; below zero it stands at the left.</summary>
    public Curve CloseButtonFactor = new(new Key(0.5f, 1), new Key(2, 1));

    public ButtonWidget? EscapeButton;

    public void Initialize()
    {
        if (headerParent is not null) return;
        headerParent = new SceneObject("HeaderParent", Transform) { Layer = Owner.Layer }.Transform;
        backgroundBounds = Measure(Background, Transform);
        if (HeaderBackground is not null) headerBounds = Measure(HeaderBackground, headerParent);
        CloseButton?.Transform.ResetToParent(headerParent, default);
    }

    /// <param name="view">What the camera shows, in this object's own space.</param>
    public void UpdateLayout(Rect view)
    {
        Initialize();
        Stretch(Background, backgroundBounds, view.Size, BackgroundZ);

        Vector2 main = Corner(MainRect), mainEnd = main + MainRect.Size, header = Corner(HeaderRect), headerEnd = header + HeaderRect.Size;
        float left = header.X - main.X, right = mainEnd.X - headerEnd.X, top = mainEnd.Y - headerEnd.Y;
        var height = (mainEnd.Y - header.Y) / MainRect.Height * view.Height;
        if (HeaderText.IsLive()) height = Math.Max(height, HeaderText.RenderedSize.Y);
        headerParent!.LocalPosition = new(0, (view.Height - height) / 2, 0);
        if (HeaderBackground is not null) Stretch(HeaderBackground, headerBounds, new(view.Width, height), HeaderBackgroundZ);
        if (HeaderText.IsLive()) PlaceText(HeaderText, new(view.Width - left - right, height - 2 * top));
        if (!CloseButton.IsLive()) return;
        var factor = CloseButtonFactor.At(view.Width / view.Height);
        var x = factor < 0 ? -view.Width / 2 - factor * left / 2 : view.Width / 2 - factor * right / 2;
        CloseButton.Transform.LocalPosition = new(x, 0, CloseButtonZ);
        CloseButton.UpdateWidgetScale(new(factor, factor, 1));
    }

    public static Vector3 To3D(Vector2 vector, float z) => new(vector, z);

    private static Bounds Measure(Transform target, Transform parent)
    {
        target.ResetToParent(parent, default);
        var bounds = new Bounds();
        target.UpdateBounds(parent.WorldToLocal, ref bounds);
        return bounds;
    }

    /// <summary>Makes something of known bounds cover an area around its parent's place.</summary>
    internal static void Stretch(Transform target, Bounds bounds, Vector2 size, float z)
    {
        var factor = size / bounds.Size.To2D();
        target.LocalPosition = To3D(-factor * bounds.Center.To2D(), z);
        target.LocalScale = To3D(factor, 1);
    }

    // The title keeps its parent, the dialog, and only stands in the header.
    private void PlaceText(TextRenderer text, Vector2 size)
    {
        var parent = text.Transform.Parent;
        text.Transform.SetParent(headerParent, keepWorld: false);
        text.Transform.LocalPosition = new(0, 0, HeaderTextZ);
        text.Size = size;
        text.Transform.SetParent(parent);
    }

    private static Vector2 Corner(Rect area) => area.Min() - area.Size / 2;
}

/// <summary>Takes the colour that dims the game behind dialogs.</summary>
public sealed class ParentalGateBackScreen : Component
{
    private EffectSettings? effectSettings;
    private Renderer? renderer;

    [Inject]
    public void Init([Inject(Optional = true)] EffectSettings? effectSettings)
    {
        this.effectSettings = effectSettings;
        Paint();
    }

    // At once: a white picture must not flash up.
    protected override void Wake()
    {
        renderer = Owner.Get<Renderer>();
        Paint();
    }

    private void Paint()
    {
        if (renderer?.Material is { } material && material.HasProperty("_Color"))
            material.Color = (effectSettings?.parentalGateBackScreen ?? new()).color;
    }
}
