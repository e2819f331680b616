namespace Pexil.Game;

/// <summary>The parents' views; each member is the address of its template.</summary>
public enum ViewType { SettingsView = 0, RateAppView = 1, ChooseModeView = 2, PrivacyPolicyView = 4 }

/// <summary>Where a view was opened from.</summary>
public enum ViewSource { Undefine = 0, Meeting = 1, MeetingsFirst = 2, MainScreen = 3, Game = 4, Info = 5 }

/// <summary>A view of the game. It goes when it is closed.</summary>
public abstract class View : BaseView<ViewType, ViewSource>
{
    public override void OnClose()
    {
        base.OnClose();
        Owner.Destroy();
    }
}

/// <summary>Where a scene's views appear.</summary>
public sealed class UIContainer : UIContainer<View, ViewType, ViewSource>;

/// <summary>The open views of the whole run.</summary>
public sealed class ViewState : ViewStack<ViewType, ViewSource>
{
    public ViewState() => Scenes.SceneLoaded += (_, _) => DropDestroyed();

    /// <summary>At every close of such a view, for the rest of the run.</summary>
    public void AddViewClosedCallbackFor(ViewType view, Action callback) => OnViewClosed += (_, args) =>
    {
        if (args.Type == view) callback();
    };

    public void AddViewClosedCallbackFor(ViewType[] views, Action callback)
    {
        foreach (var view in views) AddViewClosedCallbackFor(view, callback);
    }
}
