namespace Pexil.CrossPromo;

public static class CrossPromotionInject
{
    public static Bindings BindCrossPromotion(this Bindings container)
    {
        container.Single<CrossManager>();
        return container;
    }
}
