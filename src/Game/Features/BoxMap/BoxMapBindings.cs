namespace Pexil.Game;

public static class BoxMapBindings
{
    /// <summary>What lives as long as the run; the rest comes and goes with the scene.</summary>
    public static void BindBoxMap(this Bindings bind)
    {
        bind.Settings<CrossPromoSettings>();
        bind.BindCrossPromotion();
        // An optional settings file, which keeps some messages out of the log.
        Assets.Find<LoggerFilterAssetInstaller>(nameof(LoggerFilterAssetInstaller))?.Install(bind);
        bind.Single<CrossPromoLoader>().AtOnce();
    }
}
