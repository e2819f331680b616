namespace Pexil.CrossPromo;

/// <summary>Shows the banners of other apps over the whole picture.</summary>
public sealed class BannerGallery : GlobalSingletonBehaviourDI<BannerGallery>
{
    public static IEnumerable<AppBundleInfo?> FilterOneItem(IEnumerable<AppBundleInfo> bundleInfos, string? tag, OrunAppUILang language, ISet<string>? shownApps) =>
        throw new NotImplementedException();

    public bool Open(string analyticsEvent, OrunAppUILang language, IEnumerable<AppBundleInfo?> bundleInfos, string? startingTag,
        bool canAdd, bool isSingleBanner, bool showAdAlert, bool sendCloseAnalytics) => throw new NotImplementedException();

    public void Close() => throw new NotImplementedException();
}
