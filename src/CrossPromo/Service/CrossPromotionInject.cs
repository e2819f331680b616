namespace Pexil.CrossPromo;

public static class CrossPromotionInject
{
    public static Bindings BindCrossPromotion(this Bindings container)
    {
        container.Component<CrossManager>("_autoGlobal_CrossManager").AtOnce();
        return container;
    }
}
