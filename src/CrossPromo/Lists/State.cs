namespace Pexil.CrossPromo;

/// <summary>One promoted app of the catalogue.</summary>
public sealed class AppBundleInfo
{
    public string AppTag => throw new NotImplementedException();
    public bool ItemIsValid => throw new NotImplementedException();
    public bool IsInstalled => throw new NotImplementedException();
    public bool IsAvailableInCurrentCountry => throw new NotImplementedException();
    public string GetIconBundleName(OrunAppUILang lang) => throw new NotImplementedException();
    public string GetBannerBundleName(OrunAppUILang lang) => throw new NotImplementedException();
}

public static class StringUtils
{
    public const string TemplateBundlePrefix = "prefab-";

    public static string GetAppTag(string name) => throw new NotImplementedException();
    public static string GetBundleNameWithoutAppTag(string name) => throw new NotImplementedException();
    public static OrunAppUILang GetLangFromBundleName(string name) => throw new NotImplementedException();
    public static string GetBundleLoaderObjectName(string name) => throw new NotImplementedException();
    public static string GetIconObjName(string appTag, OrunAppUILang lang) => throw new NotImplementedException();
    public static string GetBannerObjName(string appTag, OrunAppUILang lang) => throw new NotImplementedException();
    public static string GetAnalyticsBundleName(string name) => throw new NotImplementedException();
    public static int GetBundleRevisionFromBundleName(string name) => throw new NotImplementedException();
}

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

public sealed class AppsCountriesController : GlobalSingletonBehaviour<AppsCountriesController>
{
    public static void AddToInitialization() => throw new NotImplementedException();
}

public static class CrossStorageUtils
{
    public static string GetCurrentStorageType() => throw new NotImplementedException();
    public static string GetStorageTypeFromUrl(string? url) => throw new NotImplementedException();
    public static string ParseErrorFromServerResponse(int statusCode, string? errorMessage) => throw new NotImplementedException();
}
