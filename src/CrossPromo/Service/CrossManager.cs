namespace Pexil.CrossPromo;

/// <summary>A banner or a gallery of another app was opened or closed.</summary>
public sealed class PromoItemEventArgs(string tag, SceneObject? itemObject) : EventArgs
{
    public string Tag { get; set; } = tag;
    public SceneObject? ItemObject { get; set; } = itemObject;
}

/// <summary>The gallery tells of an app.</summary>
public sealed class CrossAdEventArgs(string? actualAppTag) : EventArgs
{
    public string? ActualAppTag => actualAppTag;
}

/// <summary>What the game sees of cross-promotion. There are no sister apps yet, so there are no icons to show.</summary>
public class CrossManager : GlobalSingletonBehaviourDI<CrossManager>
{
    static CrossManager() => Statics.OnReset(() => { BannerOpened = BannerClosed = null; IconsReturned = null; });

    public static event EventHandler<PromoItemEventArgs>? BannerOpened;
    public static event EventHandler<PromoItemEventArgs>? BannerClosed;
    public static event Action? IconsReturned;

    public OrunAppUILang CurrentLanguage => throw new NotImplementedException();
    public bool Initialized => false;
    public float UnloadUnusedPromoDelay => throw new NotImplementedException();
    public AppStoreProxy AppStoreProxy => throw new NotImplementedException();
    public CrossBundleManager BundleManager => throw new NotImplementedException();
    public CrossItemLoader CrossItemLoader => throw new NotImplementedException();

    public virtual List<PromoIconCopy> GetIconCopiesForCurrentLanguage()
    {
        IconsReturned?.Invoke();
        return [];
    }

    protected void TellOpened(PromoItemEventArgs args) => BannerOpened?.Invoke(this, args);
    protected void TellClosed(PromoItemEventArgs args) => BannerClosed?.Invoke(this, args);
}
