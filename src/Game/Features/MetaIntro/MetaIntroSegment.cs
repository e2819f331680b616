namespace Pexil.Game;

/// <summary>Sends analytics events about the introduction: that it began, and how it ended.</summary>
public sealed class MetaIntroSegment : Segment
{
    private static readonly string OpenGuide = EventKey("pu", "openGuide"), CloseGuide = EventKey("pu", "closeGuide");

    public void SendOpenGuide() => Send(OpenGuide, new AnalyticParameter("source", "meetingFirst"));

    public void SendCloseGuide(string action, int time) => Send(CloseGuide, new("action", action), new("time", time));
}

public sealed class MetaIntroSubscriber(MetaIntroSegment segment, MetaIntroLifeCycle lifeCycle) : IInitializable, IDisposable, IEventsSubscriber
{
    public void Initialize() => Subscribe();

    public void Subscribe()
    {
        lifeCycle.OnStarted += Started;
        lifeCycle.OnClosed += Closed;
    }

    public void Dispose()
    {
        lifeCycle.OnStarted -= Started;
        lifeCycle.OnClosed -= Closed;
    }

    private void Started(object? sender, EventArgs args) => segment.SendOpenGuide();

    private void Closed(object? sender, CloseIntroEventArgs args) => segment.SendCloseGuide(args.CloseType.ToString().ToLowerInvariant(), (int)args.SecondsPassed);
}
