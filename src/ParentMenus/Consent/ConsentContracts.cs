namespace Pexil.ParentMenus;

/// <summary>Where a window for parents stands.</summary>
public class BaseSettings(Transform? parentView, Vector3? position, Vector3? scale)
{
    /// <summary>The main camera, if none is given.</summary>
    public Transform? ParentView => parentView;

    /// <summary>In the world.</summary>
    public Vector3? Position => position;

    public Vector3? Scale => scale;

    public override string ToString() => $"{nameof(ParentView)}: {ParentView?.Owner}, {nameof(Position)}: {Position}, {nameof(Scale)}: {Scale}";
}

public sealed class AnalyticsDataCollectionBannerSettings(Transform? parentView, Vector3? position, Vector3? scale, bool force, string? layer)
    : BaseSettings(parentView, position, scale)
{
    /// <summary>Shown whatever was chosen or switched off.</summary>
    public bool Force => force;

    public string? Layer => layer;

    public override string ToString() => $"{base.ToString()}, {nameof(Force)}: {Force}, {nameof(Layer)}: {Layer}";
}

/// <summary>A window for parents has closed.</summary>
public class MenuEventArgs : EventArgs;

public sealed class AnalyticsDataCollectionBannerEventArgs : MenuEventArgs
{
    /// <summary>The parent agreed.</summary>
    public bool Success { get; set; }

    public override string ToString() => $"{nameof(Success)}: {Success}";
}

/// <summary>A window that comes only when it is due; the answer tells whether it came.</summary>
public interface IStandardMenu<in TSettings, out TArgs>
{
    bool Show(TSettings config, Action<TArgs>? callback);
}

public interface IAnalyticsDataCollectionBanner : IStandardMenu<AnalyticsDataCollectionBannerSettings, AnalyticsDataCollectionBannerEventArgs>;

public interface IWelcomeParentsBanner : IStandardMenu<AnalyticsDataCollectionBannerSettings, MenuEventArgs>;

public interface IAnalyticsDataCollectionUI
{
    /// <summary>False without a template; then nobody is called back.</summary>
    bool ShowUI(AnalyticsDataCollectionBannerSettings config, Action<AnalyticsDataCollectionBannerEventArgs>? callback);
}

public interface IWelcomeParentsUI
{
    /// <summary>False without a template; then nobody is called back.</summary>
    bool ShowUI(AnalyticsDataCollectionBannerSettings config, Action<MenuEventArgs>? callback);
}
