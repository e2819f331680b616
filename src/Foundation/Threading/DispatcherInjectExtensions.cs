namespace Pexil.Foundation;

public static class DispatcherInjectExtensions
{
    /// <summary>The dispatcher for services, on an object of its own, made when first needed.</summary>
    public static Binding BindMainThreadDispatcher(this Bindings container) =>
        container.Component<CoreMainThreadDispatcher>(nameof(CoreMainThreadDispatcher)).WithInterfaces();
}
