namespace Pexil.Game;

/// <summary>Who sends the game's events.</summary>
public sealed class AnalyticsInstaller : IInstaller
{
    public void Install(Bindings bind)
    {
        bind.Settings<LogoSegment>();
        bind.Settings<ReadingModeSegment>();
    }
}
