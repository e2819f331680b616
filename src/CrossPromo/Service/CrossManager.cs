namespace Pexil.CrossPromo;

/// <summary>A banner or a gallery of another app was opened or closed.</summary>
public sealed class PromoItemEventArgs(string tag, SceneObject? itemObject) : EventArgs
{
    public string Tag { get; set; } = tag;
    public SceneObject? ItemObject { get; set; } = itemObject;
}

/// <summary>An icon of another app on the screen.</summary>
public class PromoIconCopy : Component
{
    /// <summary>The place on the box map, from 1.</summary>
    public int PositionForAnalytics { get; set; }
}

/// <summary>What the game sees of cross-promotion. There are no sister apps yet, so there are no icons to show.</summary>
public class CrossManager
{
    static CrossManager() => Statics.OnReset(() => BannerOpened = BannerClosed = null);

    public static event EventHandler<PromoItemEventArgs>? BannerOpened;
    public static event EventHandler<PromoItemEventArgs>? BannerClosed;

    public virtual List<PromoIconCopy> GetIconCopiesForCurrentLanguage() => [];

    protected void TellOpened(PromoItemEventArgs args) => BannerOpened?.Invoke(this, args);
    protected void TellClosed(PromoItemEventArgs args) => BannerClosed?.Invoke(this, args);
}
