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

/// <summary>Lays the scene out anew for whoever asks.</summary>
public sealed class LobbyAspectRatioPresetsSetuper : NarvoSceneComponent
{
    public AspectRatioPresetsAggregator Aggregator = null!;

    public void Setup() => Aggregator.SetupLater().Forget();
}
