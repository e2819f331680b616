namespace Pexil.Game;

/// <summary>Lays the scene out for the screen's shape, a moment after it has appeared.</summary>
public sealed class SetAspectWithTimeout : NarvoSceneComponent
{
    public float Timeout;
    public AspectRatioPresetsAggregator Aggregator = null!;

    protected override void FirstFrame() => Setup().Forget();

    private async Task Setup()
    {
        await Wait.Seconds(Timeout, WhileAlive);
        Aggregator.Setup();
    }
}

/// <summary>Lays the scene out anew when the window has got another shape.</summary>
public sealed class LobbyAspectRatioPresetsSetuper : NarvoSceneComponent
{
    public AspectRatioPresetsAggregator Aggregator = null!;

    public event EventHandler? OnSetup;

    public void Setup() => SetupLater().Forget();

    protected override void Enabled() => Screen.Resized += Setup;

    protected override void Disabled() => Screen.Resized -= Setup;

    private async Task SetupLater()
    {
        await Wait.Frames(2, WhileAlive);
        Aggregator.Setup();
        OnSetup?.Invoke(this, EventArgs.Empty);
    }
}
