namespace Pexil.Ads;

public enum ResizeState { Undefined = 0, On = 1, Off = 2 }

/// <summary>
/// Moves the game's picture up while there is a banner, so that it covers nothing. Nothing is made or loaded before the first one is due.
/// </summary>
public sealed class CameraResizeForBannerService(PrefsSaveLoadService saveLoadService, BannerCameraFactory bannerCameraFactory) : ITickable
{
    private const float SmallestPercent = 0.01f, WidestAspect = 16 / 9f;
    private static readonly DataKey SaveDataKey = new("Advertisement", "BannerScreenPercent");

    private ResizeState state;
    private BannerCamera? bannerCamera;
    private bool isAsked;
    private float? percent;

    /// <summary>The banner's part of the picture's height, kept between runs. What is too small to be one is ignored.</summary>
    public float BannerScreenPercent
    {
        get => percent ??= saveLoadService.LoadOr(SaveDataKey, 0.15f);
        set
        {
            if (!(value > SmallestPercent)) return;
            percent = value;
            saveLoadService.Save(SaveDataKey, value);
        }
    }

    public void StartResizing()
    {
        state = ResizeState.On;
        if (isAsked) return;
        isAsked = true;
        MakeCamera().Forget();
    }

    public void StopResizing() => state = ResizeState.Off;

    /// <summary>At once, instead of in the next frame.</summary>
    public void ResizeForBanner() => SetCameraUp(Camera.Main, BannerScreenPercent);

    public void ResizeForGameplay() => SetCameraUp(Camera.Main, 0);

    public void Tick()
    {
        // Between two scenes there may be no main camera.
        if (!bannerCamera.IsLive() || Camera.Main is not { } main) return;
        if (state == ResizeState.On) bannerCamera.SyncPositionWithCamera(main);
        SetCameraUp(main, state == ResizeState.On ? BannerScreenPercent : 0);
        bannerCamera.ArtboardSetActive(state == ResizeState.On);
    }

    private async Task MakeCamera() => bannerCamera = await bannerCameraFactory.Instantiate();

    private void SetCameraUp(Camera? main, float value)
    {
        if (main is null || !bannerCamera.IsLive()) return;
        // A picture with room above it moves up, and only for the rest of the banner gets lower.
        var lift = value / main.FrameRect.Height;
        var covered = Math.Max(value + main.FrameRect.Height - 1, 0) / main.FrameRect.Height;
        // Scenes are drawn for shapes up to 16:9: a lower picture gets bars at its sides.
        var frame = main.FrameRect.Size * Screen.Size;
        var width = covered > 0 ? Math.Min(1, WidestAspect * frame.Y * (1 - covered) / frame.X) : 1;
        main.Viewport = new((1 - width) / 2, lift, width, 1 - covered);
        var isSeen = value > SmallestPercent;
        bannerCamera.Owner.IsOn = isSeen;
        // Without a height there is nothing to compute.
        if (!isSeen) return;
        bannerCamera.OrthographicSize = main.HalfHeight * value;
        bannerCamera.Transform.LocalScale = new(1, value, 1);
        bannerCamera.Rect = new(0, 0, 1, value);
    }
}
