namespace Pexil.Core;

public sealed class ViewEventArgs<TViewType, TViewSource>(TViewType type, TViewSource source) : EventArgs
{
    public TViewType Type => type;
    public TViewSource Source => source;
}

public sealed class ViewStateEventArgs<TViewType, TViewSource>(TViewType type, TViewSource source) : EventArgs
{
    public TViewType Type => type;
    public TViewSource Source => source;
}

/// <summary>A full-screen view. Closing only tells; a view that must go destroys itself after that.</summary>
public abstract class BaseView<TViewType, TViewSource> : Component where TViewType : struct, Enum where TViewSource : struct, Enum
{
    public event EventHandler<ViewEventArgs<TViewType, TViewSource>>? OnViewOpened;
    public event EventHandler<ViewEventArgs<TViewType, TViewSource>>? OnViewClosed;

    public TViewType Type { get; set; }
    public TViewSource Source { get; set; }

    /// <summary>The view beneath stays open.</summary>
    public virtual bool IsDontDestroyPreviousView => false;

    public virtual void OnOpen() => OnViewOpened?.Invoke(this, new(Type, Source));
    public virtual void OnClose() => OnViewClosed?.Invoke(this, new(Type, Source));
}

/// <summary>Makes views and opens them, one over another.</summary>
public interface IUIViewFactory<TView, in TViewType, in TViewSource>
{
    Task<TView?> Instantiate(TViewType type, TViewSource source);
    void Configure(Transform parent);
}

/// <summary>The open views, the newest on top.</summary>
public interface IViewState<TViewType, TViewSource> where TViewType : struct, Enum where TViewSource : struct, Enum
{
    Stack<BaseView<TViewType, TViewSource>> Views { get; }
    BaseView<TViewType, TViewSource>? CurrentView { get; }
    event EventHandler<ViewStateEventArgs<TViewType, TViewSource>>? OnViewOpened;
    event EventHandler<ViewStateEventArgs<TViewType, TViewSource>>? OnViewClosed;
    void CloseCurrentView();
    void CloseAllViews();
    void SetCurrentView(BaseView<TViewType, TViewSource>? view);
}

/// <summary>The base of all view states.</summary>
public abstract class ViewStack<TViewType, TViewSource> : IViewState<TViewType, TViewSource> where TViewType : struct, Enum where TViewSource : struct, Enum
{
    public event EventHandler<ViewStateEventArgs<TViewType, TViewSource>>? OnViewOpened;
    public event EventHandler<ViewStateEventArgs<TViewType, TViewSource>>? OnViewClosed;

    public Stack<BaseView<TViewType, TViewSource>> Views { get; private set; } = new();
    public BaseView<TViewType, TViewSource>? CurrentView => Views.TryPeek(out var view) ? view : null;
    public bool IsAnyViewOpened => Views.Count > 0;

    public void SetCurrentView(BaseView<TViewType, TViewSource>? view)
    {
        if (!view.IsLive()) return;
        Views.Push(view);
        InputMT.TellWindowChanged();
        OnViewOpened?.Invoke(this, new(view.Type, view.Source));
    }

    public void CloseCurrentView()
    {
        if (!Views.TryPop(out var view)) return;
        InputMT.TellWindowChanged();
        var (type, source) = (view.Type, view.Source);
        view.OnClose();
        OnViewClosed?.Invoke(this, new(type, source));
    }

    /// <summary>From the top down.</summary>
    public void CloseAllViews()
    {
        for (var count = Views.Count; count > 0; count--) CloseCurrentView();
    }

    /// <summary>Takes views that were destroyed with their scene off the stack, without an event.</summary>
    protected void DropDestroyed() => Views = new(Views.Reverse().Where(v => v.IsLive()));
}
