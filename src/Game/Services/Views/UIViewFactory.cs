namespace Pexil.Game;

/// <summary>Makes views from their templates and opens them: in place of the open one, or in front of it.</summary>
public sealed class UIViewFactory(IAssetProvider assetProvider, ViewState viewState, Context container) : IUIViewFactory<View, ViewType, ViewSource>
{
    private const float ZOffsetBetweenViews = -100;
    private static readonly ILog Log = LogFactory.CreateFor<UIViewFactory>();

    private Transform? viewContainer;

    public void Configure(Transform parent) => viewContainer = parent;

    /// <summary>Fails when there is no such view; waits for a scene that has a place for views.</summary>
    public async Task<View?> Instantiate(ViewType type, ViewSource source)
    {
        var view = await GetTemplateInstance(type);
        if (view.IsDontDestroyPreviousView && viewState.IsAnyViewOpened)
            view.Transform.Position = new(0, 0, NearestZ(viewState.Views.Last().Transform) + ZOffsetBetweenViews);
        (view.Type, view.Source) = (type, source);
        if (!view.IsDontDestroyPreviousView) viewState.CloseCurrentView();
        viewState.SetCurrentView(view);
        view.OnOpen();
        return view;
    }

    /// <summary>Opens a view for somebody who waits until it has closed: one that cannot be shown counts as closed.</summary>
    public async Task Open(ViewType type, ViewSource source, Action failed)
    {
        try
        {
            await Instantiate(type, source);
        }
        catch (Exception e)
        {
            Log.Error(e, $"The view {type} cannot be shown: ");
            failed();
        }
    }

    private async Task<View> GetTemplateInstance(ViewType type)
    {
        var template = await assetProvider.Load<View>(type.ToString()) ?? throw new FileNotFoundException($"There is no view '{type}'");
        await Wait.Until(() => viewContainer.IsLive());
        return container.InstantiateInjectable(template, viewContainer);
    }

    private static float NearestZ(Transform view) => view.Owner.Walk().Where(o => o.Transform == view || o.IsActive).Min(o => o.Transform.Position.Z);
}
