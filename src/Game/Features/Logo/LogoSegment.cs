namespace Pexil.Game;

/// <summary>Sends analytics events when the logo comes and goes.</summary>
public sealed class LogoSegment : Segment
{
    private static readonly string OpenEventKey = EventKey("sc", "openLogo"), CloseEventKey = EventKey("sc", "closeLogo");

    public void SendOpen() => Send(OpenEventKey);
    public void SendClose() => Send(CloseEventKey);
}

public sealed class LogoSubscriber : NarvoSceneComponent, IEventsSubscriber
{
    private LogoLifecycle lifecycle = null!;
    private LogoSegment segment = null!;

    [Inject]
    public void Construct(LogoLifecycle lifecycle, LogoSegment segment)
    {
        (this.lifecycle, this.segment) = (lifecycle, segment);
        Subscribe();
    }

    public void Subscribe()
    {
        lifecycle.OnLogoOpened += (_, _) => segment.SendOpen();
        lifecycle.OnLogoClosed += (_, _) => segment.SendClose();
    }
}
