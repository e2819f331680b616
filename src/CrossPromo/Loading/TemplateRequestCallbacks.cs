namespace Pexil.CrossPromo;

/// <summary>A requester's own copy of what a pack brought, or the news that there is none: for ever, if that is <paramref name="completed"/>.</summary>
public sealed class PromoTemplateLoadEventArgs(string bundleName, bool completed, SceneObject? template) : EventArgs
{
    public string BundleName => bundleName;
    public bool Completed => completed;
    public SceneObject? Template => template;
}

/// <summary>Who waits for one pack.</summary>
internal sealed class TemplateRequestCallbacks(string bundleName)
{
    private readonly Queue<Action<PromoTemplateLoadEventArgs>> success = [];
    private readonly List<Action<PromoTemplateLoadEventArgs>> failure = [];

    public bool HasSuccessCallbacks => success.Count > 0;

    public void AddCallbacks(Action<PromoTemplateLoadEventArgs>? successHandler, Action<PromoTemplateLoadEventArgs>? failureHandler)
    {
        if (successHandler is not null) success.Enqueue(successHandler);
        if (failureHandler is not null) failure.Add(failureHandler);
    }

    public void PerformNextSuccessCallback(SceneObject copy) => success.Dequeue()(new(bundleName, completed: true, copy));

    /// <summary>Whoever waits for success goes on waiting.</summary>
    public void PerformFailureCallbacks(bool willBeReloaded)
    {
        Action<PromoTemplateLoadEventArgs>[] callbacks = [.. failure];
        failure.Clear();
        foreach (var callback in callbacks) callback(new(bundleName, completed: !willBeReloaded, null));
    }
}
