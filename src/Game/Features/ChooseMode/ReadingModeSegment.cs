namespace Pexil.Game;

/// <summary>Sends analytics events when the choice of reading mode is opened and closed.</summary>
public sealed class ReadingModeSegment : Segment
{
    private static readonly string OpenEventKey = EventKey("pu", "openReadingMode"), CloseEventKey = EventKey("pu", "closeReadingMode");

    public void SendOpen(string source) => Send(OpenEventKey, new AnalyticParameter("source", source == nameof(ViewSource.MeetingsFirst) ? "meetingFirst" : source));
    public void SendClose(string action, string mode) => Send(CloseEventKey, new("action", action), new("mode", mode));
}

public sealed class ReadingModeSubscriber : NarvoSceneComponent
{
    private ViewState viewState = null!;
    private ReadingModeService readingModeService = null!;
    private ReadingModeSegment segment = null!;

    [Inject]
    public void Construct(ViewState viewState, ReadingModeService readingModeService, ReadingModeSegment segment)
    {
        (this.viewState, this.readingModeService, this.segment) = (viewState, readingModeService, segment);
        viewState.OnViewOpened += SendOpen;
        viewState.OnViewClosed += SendClose;
    }

    protected override void Destroyed()
    {
        viewState.OnViewOpened -= SendOpen;
        viewState.OnViewClosed -= SendClose;
    }

    private void SendOpen(object? sender, ViewStateEventArgs<ViewType, ViewSource> args)
    {
        if (args.Type == ViewType.ChooseModeView) segment.SendOpen(args.Source.ToString());
    }

    private void SendClose(object? sender, ViewStateEventArgs<ViewType, ViewSource> args)
    {
        if (args.Type == ViewType.ChooseModeView) segment.SendClose("close", readingModeService.CurrentMode.ToString().ToLowerInvariant());
    }
}
