namespace Pexil.ParentMenus;

/// <summary>Gives a dialog that is drawn with rounded rectangles the look of the game's brand.</summary>
public sealed class UniversalBrandStyleSwitcher : Component
{
    private static readonly Color Light = new(0.99f, 0.37f, 0, 1), Dark = new(0.86f, 0.21f, 0, 1), Edge = new(0.98f, 0, 0, 1);

    public Transform? Body, CloseButton, BodyStroke, Additional, NoButton;

    public void SetStyle(OrunAppBrand brand)
    {
        switch (brand)
        {
            case OrunAppBrand.VEMO or OrunAppBrand.VEMOTRAL or OrunAppBrand.VEMOSEL:
                UseVemoStyle(BodyStroke, Body, CloseButton);
                break;
            case OrunAppBrand.ZUPKASMERI:
                UseZupStyle();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(brand));
        }
    }

    public void UseVemoStyle(Transform? bodyStroke, Transform? body, Transform? closeButton)
    {
        Switch(bodyStroke, true);
        Switch(Child(Additional, 0), false);
        Switch(Child(Additional, 1), true);
        Switch(Child(Additional, 2), true);
        if (body?.Owner.Get<RoundRectMesh>() is { } shape)
        {
            (shape.roundRect.borderRadius, shape.roundRect.borderSize, shape.roundRect.shadowPosition) = (110, 0, default);
            shape.size -= new Vector2(50);
        }

        Paint(closeButton);
        Switch(Child(closeButton, 0), false);
        Switch(Child(closeButton, 1), true);
        if (Paint(NoButton) is not { } no) return;
        no.roundRect.borderColor = Edge;
        if (Child(NoButton, 0)?.Owner.Get<Renderer>()?.Material is { } text) text.SetColor("_UnderlayColor", Edge);
    }

    public void UseZupStyle() => Switch(Child(Additional, 3), true);

    protected override void FirstFrame()
    {
        Body ??= Transform.Owner.Find("body")?.Transform;
        CloseButton ??= Transform.Owner.Find("closeButton")?.Transform;
        BodyStroke ??= Transform.Owner.Find("bodyStroke")?.Transform;
        SetStyle(PrjSettings.instance.Brand);
    }

    private static RoundRectMesh? Paint(Transform? button)
    {
        var shape = button?.Owner.Get<RoundRectMesh>();
        if (shape is not null) (shape.roundRect.gradientColor0, shape.roundRect.gradientColor1) = (Light, Dark);
        return shape;
    }

    private static Transform? Child(Transform? parent, int index) => parent?.ChildCount > index ? parent.Children[index].Transform : null;

    private static void Switch(Transform? target, bool isOn)
    {
        if (target is not null) target.Owner.IsOn = isOn;
    }
}

/// <summary>Keeps a dialog's texts as small as its smallest one.</summary>
public sealed class UniversalTextAdaptiveSize : Component
{
    private const float Largest = 500;

    public SceneObject?[] TextObjects = [];

    protected override void FirstFrame()
    {
        var texts = TextObjects.Select(o => o.Live()?.Get<TextRenderer>()).OfType<TextRenderer>().ToList();
        var smallest = texts.Select(t => t.ShownFontSize).Append(Largest).Min();
        foreach (var text in texts) text.MaxSize = smallest;
    }
}
