namespace Pexil.CrossPromo;

/// <summary>The order in which other apps are shown, by kind of user and language.</summary>
public sealed class State
{
    public IReadOnlyList<string> ValidTags => throw new NotImplementedException();
    public IReadOnlyList<AppBundleInfo> CurrentBundles => throw new NotImplementedException();
    public void ClearCache() => throw new NotImplementedException();
    public List<AppBundleInfo> GetPromoTagsListForLanguage(OrunAppUILang language) => throw new NotImplementedException();
}

public static class StateProvider
{
    public static State CurrentState => throw new NotImplementedException();
}

public sealed class CrossPromoStateController : GlobalSingletonBehaviour<CrossPromoStateController>
{
    public static void AddToInitialization() => throw new NotImplementedException();
    public string GetBannerBundleName(string appTag, OrunAppUILang lang) => throw new NotImplementedException();
}

public static class CrossStorageUtils
{
    public static string GetCurrentStorageType() => throw new NotImplementedException();
    public static string GetStorageTypeFromUrl(string? url) => throw new NotImplementedException();
    public static string ParseErrorFromServerResponse(int statusCode, string? errorMessage) => throw new NotImplementedException();
}
