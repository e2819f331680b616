namespace Pexil.CrossPromo;

public static class CrossPromotionInject
{
    /// <summary>What lives as long as the run.</summary>
    public static Bindings BindCrossPromotion(this Bindings container)
    {
        container.Component<CrossManager>("_autoGlobal_CrossManager").As<CrossManager, IPromoFront>().AtOnce();
        container.Component<BannerGallery>("_autoGlobal_BannerGallery").AtOnce();
        container.SingleFrom<PromoSettings, PromosettingsFactory>().AtOnce();
        return container;
    }
}

public sealed class PromosettingsFactory : IFactory<PromoSettings>
{
    public PromoSettings Create() => PromoSettings.GetPromoSettings();
}
