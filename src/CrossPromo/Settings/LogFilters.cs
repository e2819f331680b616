namespace Pexil.CrossPromo;

/// <summary>The tags under which cross-promotion logs. A bound filter silences one.</summary>
public static class LogConstants
{
    public const string
        CrossPromoBundlesLog = "CrossPromoBundlesLog", CrossPromoStateLog = "CrossPromoStateLog",
        LoadingBundlesLog = "LoadingBundlesLog", PromoUsageLogAnimation = "PromoUsageLogAnimation";
}

public abstract class TagFilter(string silenced) : ILoggerFilter
{
    public bool Accepts(LogLevel logLevel, Type source, string? tag, Exception? exception) => tag != silenced;
}

public sealed class CrossPromoBundlesLogFilter() : TagFilter(LogConstants.CrossPromoBundlesLog);

public sealed class CrossPromoStateLogFilter() : TagFilter(LogConstants.CrossPromoStateLog);

public sealed class LoadingBundlesLogFilter() : TagFilter(LogConstants.LoadingBundlesLog);

public sealed class PromoUsageLogAnimationFilter() : TagFilter(LogConstants.PromoUsageLogAnimation);

public static class LoggerFilterInjectExtension
{
    public static LoggerFilterInject DiCLoggerFilter(this Bindings container) => new(container.DiLogger());
}

/// <summary>Binds the filters one after another.</summary>
public sealed class LoggerFilterInject(LoggerInject logger)
{
    public LoggerFilterInject BindCrossPromoBundlesLogFilter() => Bind(new CrossPromoBundlesLogFilter());
    public LoggerFilterInject BindCrossPromoStateLogFilter() => Bind(new CrossPromoStateLogFilter());
    public LoggerFilterInject BindLoadingBundlesLogFilter() => Bind(new LoadingBundlesLogFilter());
    public LoggerFilterInject BindPromoUsageLogAnimationFilter() => Bind(new PromoUsageLogAnimationFilter());

    public LoggerFilterInject BindCrossPromoLogFilters(bool bundles, bool state, bool loadingBundles, bool promoUsageLogAnimation)
    {
        if (bundles) BindCrossPromoBundlesLogFilter();
        if (state) BindCrossPromoStateLogFilter();
        if (loadingBundles) BindLoadingBundlesLogFilter();
        if (promoUsageLogAnimation) BindPromoUsageLogAnimationFilter();
        return this;
    }

    private LoggerFilterInject Bind(ILoggerFilter filter)
    {
        logger.BindFilter(filter);
        return this;
    }
}

/// <summary>Settings that say which tags are silent.</summary>
public sealed class LoggerFilterAssetInstaller : DataAsset, IInstaller
{
    public bool EnablePromoBundlesFilter, EnablePromoStateFilter, EnableLoadingBundlesFilter, EnablePromoUsageLogAnimationFilter;

    public void Install(Bindings bind) => bind.DiCLoggerFilter()
        .BindCrossPromoLogFilters(EnablePromoBundlesFilter, EnablePromoStateFilter, EnableLoadingBundlesFilter, EnablePromoUsageLogAnimationFilter);
}
