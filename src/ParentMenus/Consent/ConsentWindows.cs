namespace Pexil.ParentMenus;

/// <summary>A window for parents with links to the brand's pages and a button that confirms. It closes first, and then tells its caller.</summary>
public abstract class ConsentWindow : Component
{
    private IAppBrandConfig brand = null!;
    private AppState appState = null!;
    private Action<bool>? closed;

    public ButtonWidget OkButton = null!;
    public RichTextLinks LinksComponent = null!;

    [Inject]
    public void Construct(IAppBrandConfig brand, AppState appState) => (this.brand, this.appState) = (brand, appState);

    public virtual void Initialize(Action<bool> closed)
    {
        this.closed = closed;
        OkButton.Touched += _ => Close(true);
        (LinksComponent.PrivacyLink, LinksComponent.TermsLink) = (brand.PrivacyPolicyUrl, brand.TermsOfUseUrl);
        appState.UIViewMode |= OrunAppUIViewMode.AnalyticsATT;
    }

    protected void Close(bool hasAgreed)
    {
        if (IsDestroyed) return;
        Destroy();
        // What follows comes in the next frame. Until then the picture stays, or all that it covers would flash up.
        Owner.Destroy(after: double.Epsilon);
        closed?.Invoke(hasAgreed);
    }

    protected override void Destroyed() => appState.UIViewMode &= ~OrunAppUIViewMode.AnalyticsATT;
}

public sealed class WelcomeParentsWindow : ConsentWindow
{
    public override void Initialize(Action<bool> closed)
    {
        base.Initialize(closed);
        RemoteControl.Suggest(OkButton.Owner);
    }
}

/// <summary>Asks whether analytics may be collected; a parent may also say no.</summary>
public sealed class AnalyticsCollectionWindow : ConsentWindow
{
    public ButtonWidget RejectButton = null!;

    public override void Initialize(Action<bool> closed)
    {
        base.Initialize(closed);
        RejectButton.Touched += _ => Close(false);
    }
}

/// <summary>Puts a copy of a window's template into the scene.</summary>
public interface IUIContainer
{
    SceneObject InstantiateView(SceneObject template, BaseSettings settings, string name);
}

public sealed class MeshContainer : IUIContainer
{
    public SceneObject InstantiateView(SceneObject template, BaseSettings settings, string name)
    {
        var view = template.Copy();
        view.Transform.SetParent(settings.ParentView.Live() ?? Camera.Main?.Transform);
        view.Transform.Position = settings.Position ?? default;
        if (settings.Scale is { } scale) view.Transform.LocalScale = scale;
        return view;
    }
}

/// <summary>Opens one kind of window.</summary>
public abstract class ConsentWindowMaker<TWindow>(IUIContainer container, string path) where TWindow : ConsentWindow
{
    private static readonly ILog Log = LogFactory.CreateFor<TWindow>();

    protected bool Show(AnalyticsDataCollectionBannerSettings config, Action<bool> closed)
    {
        if (Assets.Find<SceneObject>(path) is not { } template)
        {
            Log.Error("att menu resource not found at path: {0}", path);
            return false;
        }

        var view = container.InstantiateView(template, config, "ATT");
        if (!string.IsNullOrEmpty(config.Layer)) view.Transform.RecursiveSetLayer(config.Layer);
        try
        {
            view.Need<TWindow>().Initialize(closed);
            return true;
        }
        catch (Exception e)
        {
            // Half a window would cover the game for ever.
            Log.Error(e, $"The window at {path} cannot begin: ");
            view.Destroy();
            return false;
        }
    }
}

public sealed class AnalyticsDataCollectionUIMesh(IUIContainer container)
    : ConsentWindowMaker<AnalyticsCollectionWindow>(container, "UI/ATTMenu"), IAnalyticsDataCollectionUI
{
    public bool ShowUI(AnalyticsDataCollectionBannerSettings config, Action<AnalyticsDataCollectionBannerEventArgs>? callback) =>
        Show(config, hasAgreed => callback?.Invoke(new() { Success = hasAgreed }));
}

public sealed class WelcomeParentsUIMesh(IUIContainer container) : ConsentWindowMaker<WelcomeParentsWindow>(container, "UI/WelcomeParents"), IWelcomeParentsUI
{
    public bool ShowUI(AnalyticsDataCollectionBannerSettings config, Action<MenuEventArgs>? callback) => Show(config, _ => callback?.Invoke(new()));
}
