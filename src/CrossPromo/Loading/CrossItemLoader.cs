namespace Pexil.CrossPromo;

/// <summary>A requester's own copy of what a pack brought, or the news that there is none.</summary>
public sealed class PromoTemplateLoadEventArgs(string bundleName, bool completed, SceneObject? template) : EventArgs
{
    public string BundleName => bundleName;
    public bool Completed => completed;
    public SceneObject? Template => template;
}

public sealed class CrossBundleManager : Component
{
    public static void DeleteCachedBundles() => throw new NotImplementedException();
    public void GetTemplateAsync(string bundleName, Action<PromoTemplateLoadEventArgs>? successHandler, Action<PromoTemplateLoadEventArgs>? failureHandler) => throw new NotImplementedException();
}

/// <summary>Decides which pack comes next, and keeps what came of it.</summary>
public sealed class CrossItemLoader : Component
{
    public void SetBundleInfos(string name, OrunAppUILang language, IEnumerable<AppBundleInfo>? bundleInfos, bool startDownloading) => throw new NotImplementedException();
    public float GetPause(string name) => throw new NotImplementedException();
    public void SetPause(string name, float pauseDuration) => throw new NotImplementedException();
    public bool IsDownloading(string name, OrunAppUILang language) => throw new NotImplementedException();
    public IEnumerable<PromoIconOriginal> EnumerateIcons(string name) => throw new NotImplementedException();
    public IEnumerable<PromoIconOriginal> EnumerateIcons(string name, OrunAppUILang language) => throw new NotImplementedException();
}
