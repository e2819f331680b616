namespace Pexil.Core;

/// <summary>Tells when a view comes or goes below it.</summary>
public interface IUIContainer
{
    event EventHandler? OnChildrenChanged;
}

/// <summary>Where a scene's views appear.</summary>
public abstract class UIContainer<TView, TViewType, TViewSource> : NarvoSceneComponent, IUIContainer
{
    [Inject] private readonly IUIViewFactory<TView, TViewType, TViewSource> viewFactory = null!;

    public event EventHandler? OnChildrenChanged;

    protected override void Wake() => viewFactory.Configure(Transform);

    protected override void ChildrenChanged() => OnChildrenChanged?.Invoke(this, null!);
}

/// <summary>Puts each new view ten units before the last one.</summary>
public sealed class UIRenderer : Component
{
    private const int FirstDepth = -1000, Step = 10;

    private IUIContainer? container;
    private int elementCount, zOrder = FirstDepth;

    protected override void Wake()
    {
        elementCount = Transform.ChildCount;
        container = Owner.Get<IUIContainer>();
        if (container is not null) container.OnChildrenChanged += Place;
    }

    protected override void Destroyed()
    {
        if (container is not null) container.OnChildrenChanged -= Place;
    }

    private void Place(object? sender, EventArgs args)
    {
        if (elementCount < Transform.ChildCount)
        {
            var child = Transform.Children[elementCount++].Transform;
            child.Position = child.LocalPosition with { Z = zOrder };
            zOrder -= Step;
        }
        else
        {
            elementCount--;
            zOrder += Step;
        }
    }
}
