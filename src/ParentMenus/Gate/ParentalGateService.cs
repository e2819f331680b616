namespace Pexil.ParentMenus;

/// <summary>Asks for a grown-up. All calls tell whether the dialog has opened; it does not while another one is open.</summary>
public interface IParentalGateService : IMenuDesign
{
    IParentalGate ParentalGate { get; }
    bool UseEngineUi { get; set; }

    /// <summary>The callbacks get the dialog's view: "reject" after the last wrong answer, "close" when somebody closes the dialog.</summary>
    bool CreateUIView(Action<Component?>? success);

    bool CreateUIView(Action<Component?>? success, Vector3 position);
    bool CreateUIView(Action<Component?>? success, Vector3 position, Vector3 localScale);
    bool CreateUIView(Action<Component?>? success, Action<Component?>? reject);
    bool CreateUIView(Action<Component?>? success, Action<Component?>? reject, Vector3 position, Vector3 localScale);
    bool CreateUIView2(Action<Component?>? success, SceneObject? parentView, Action<Component?>? reject);
    bool CloseUIView();
    bool CreateUIView(Action<Component?>? success, Action<Component?>? reject, Action<Component?>? close);
    bool Show(ParentalGateShowArgs args);
}

/// <summary>Places and sizes are accepted and not used: every dialog fits itself to the camera.</summary>
public sealed class ParentalGateService : IParentalGateService
{
    public IParentalGate ParentalGate { get; } = new ParentalGateZ();

    public bool UseEngineUi { get; set; }

    public bool CreateUIView(Action<Component?>? success) => Show(success, null, null);

    public bool CreateUIView(Action<Component?>? success, Vector3 position) => Show(success, null, null);

    public bool CreateUIView(Action<Component?>? success, Vector3 position, Vector3 localScale) => Show(success, null, null);

    public bool CreateUIView(Action<Component?>? success, Action<Component?>? reject) => Show(success, reject, null);

    public bool CreateUIView(Action<Component?>? success, Action<Component?>? reject, Vector3 position, Vector3 localScale) => Show(success, reject, null);

    public bool CreateUIView2(Action<Component?>? success, SceneObject? parentView, Action<Component?>? reject) => Show(success, reject, null, parentView);

    public bool CreateUIView(Action<Component?>? success, Action<Component?>? reject, Action<Component?>? close) => Show(success, reject, close);

    /// <summary>Does nothing: every dialog closes itself.</summary>
    public bool CloseUIView() => false;

    /// <summary>After the last wrong answer neither is called.</summary>
    public bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed) => Show(Args(
        (_, args) => success?.Invoke(args),
        (_, args) =>
        {
            if (args.CloseAction != ParentalGateCloseAction.Auto) closed?.Invoke(args);
        }));

    public bool Show(ParentalGateShowArgs args) => ParentalGate.Show(args);

    private bool Show(Action<Component?>? success, Action<Component?>? reject, Action<Component?>? close, SceneObject? parent = null) => Show(Args(
        (view, _) => success?.Invoke(view as Component),
        (view, args) => (args.CloseAction == ParentalGateCloseAction.Auto ? reject : close)?.Invoke(view as Component), parent));

    private static ParentalGateShowArgs Args(EventHandler<ParentalGateEventArgs> succeeded, EventHandler<ParentalGateEventArgs> rejected, SceneObject? parent = null) =>
        new(ParentalGateSource.Default, succeeded, rejected, parent, null, ParentalGateShowArgs.DefaultLayer);
}

public sealed class ParentalGateServiceFactory : IFactory<ParentalGateService>
{
    public ParentalGateService Create()
    {
        var service = new ParentalGateService();
        ParentMenus.ParentalGate.GateService = service;
        return service;
    }
}

public static class StandardMenusInjectExtension
{
    public static Bindings BindStandardMenus(this Bindings container)
    {
        container.SingleFrom<IParentalGateService, ParentalGateServiceFactory>().AtOnce();
        return container;
    }
}
