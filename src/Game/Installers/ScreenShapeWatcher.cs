namespace Pexil.Game;

/// <summary>When the window gets another shape, everything is laid out for it anew.</summary>
public sealed class ScreenShapeWatcher(Config.AppState appState, CameraResizeForBannerService bannerRoom) : IInitializable, IDisposable
{
    public void Initialize() => Screen.Resized += LayOut;

    public void Dispose() => Screen.Resized -= LayOut;

    private void LayOut()
    {
        foreach (var view in Search.All<WidestView>().ToArray()) view.Fit();
        // A banner leaves the picture another shape than the window's.
        bannerRoom.Tick();
        appState.ResetAspect();
        Messages.Send(AdaptiveUIContainer.SizeMessage);
        foreach (var placed in Search.All<SetObjectPositionWithOffsetByCamera>().ToArray()) placed.Place();
        foreach (var aggregator in Search.All<AspectRatioPresetsAggregator>().ToArray()) aggregator.Setup();
    }
}
