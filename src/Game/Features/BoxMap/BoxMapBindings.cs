namespace Pexil.Game;

public static class BoxMapBindings
{
    /// <summary>What lives as long as the run; the rest comes and goes with the scene.</summary>
    public static void BindBoxMap(this Bindings bind)
    {
        bind.Settings<CrossPromoSettings>();
        bind.BindCrossPromotion();
        bind.Single<CrossPromoLoader>().AtOnce();
    }
}
