namespace Pexil.Game;

public static class MiniGameBindings
{
    public static void BindMiniGames(this Bindings bind)
    {
        bind.Single<RateAppService>();
        bind.Settings<MiniGameSegment>();
    }
}
