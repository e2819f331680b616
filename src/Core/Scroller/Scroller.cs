namespace Pexil.Core;

public enum ScrollDirection { Undefined = -1, Left = 0, Right = 1, Up = 2, Down = 3 }

public enum ScrollerType { Horizontal = 0, Vertical = 1 }

public sealed class ScrollerEventArgs : EventArgs;

public interface IScroller
{
    IReadOnlyList<IScrollerModule> Modules { get; }
    event EventHandler<ScrollerEventArgs>? OnSetup;
    void Setup();
    void ExecuteModules();
}

/// <summary>One behaviour of a scroller. Modules know each other only by their references in the scene.</summary>
public interface IScrollerModule
{
    IScroller? Scroller { get; }
    event EventHandler<ScrollerEventArgs>? OnSetup;
    void Setup();
    void Execute();
}

/// <summary>Runs its modules once a frame, in the order of their list.</summary>
public class Scroller : Component, IScroller
{
    private readonly List<IScrollerModule> modules = [];

    /// <summary>Sets up as soon as the object wakes; otherwise the owner does, once.</summary>
    public bool AutoSetup;

    public List<IScrollerModule> ScrollModules = [];

    public event EventHandler<ScrollerEventArgs>? OnSetup;

    public IReadOnlyList<IScrollerModule> Modules => modules;

    public virtual void Setup()
    {
        modules.AddRange(ScrollModules);
        if (SystemUtilitiesProxy.IsTV) FollowSelection();
        // All know their scroller before the first begins to work.
        foreach (var module in modules) (module as ScrollerModule)?.Join(this);
        foreach (var module in modules.ToArray()) module.Setup();
        OnSetup?.Invoke(this, new());
    }

    public void ExecuteModules()
    {
        for (var i = 0; i < modules.Count; i++) modules[i].Execute();
    }

    protected override void Wake()
    {
        if (AutoSetup) Setup();
    }

    protected override void Frame() => ExecuteModules();

    protected void Forget() => modules.Clear();

    private void FollowSelection()
    {
        if (ScrollModules.OfType<ItemMover>().FirstOrDefault() is not { } mover) return;
        var follower = Owner.GetOrAdd<SelectionFollower>();
        follower.Mover = mover;
        modules.Add(follower);
    }
}

/// <summary>What all modules share: their scroller, and an event that tells that they are ready.</summary>
public abstract class ScrollerModule : Component, IScrollerModule
{
    public event EventHandler<ScrollerEventArgs>? OnSetup;

    public IScroller? Scroller { get; private set; }

    public void Setup()
    {
        Prepare();
        OnSetup?.Invoke(this, new());
    }

    public virtual void Execute() { }

    internal void Join(IScroller scroller) => Scroller = scroller;

    protected virtual void Prepare() { }
}
