namespace Pexil.Game;

/// <summary>Sends analytics events about how far a child went in a story.</summary>
public sealed class MetaStorySegment : Segment
{
    private static readonly string FirstStageStart = EventKey("gp", "firstStageStart"), FirstStageFinish = EventKey("gp", "firstStageFinish");
    private static readonly string SecondStageStart = EventKey("gp", "secondStageStart"), SecondStageFinish = EventKey("gp", "secondStageFinish");

    public void SendFirstStageStart(string characterName) => Send(FirstStageStart, new AnalyticParameter("characterName", characterName));

    public void SendFirstStageFinish(string characterName, string action, int time) =>
        Send(FirstStageFinish, new("characterName", characterName), new("action", action), new("time", time));

    public void SendSecondStageStart(string characterName) => Send(SecondStageStart, new AnalyticParameter("characterName", characterName));

    /// <param name="name">Of the chosen present's character.</param>
    public void SendSecondStageFinish(string characterName, string action, string name = "null") =>
        Send(SecondStageFinish, new("characterName", characterName), new("action", action), new("name", name));
}

public sealed class MetaStorySubscriber(MetaStoryLifecycle lifecycle, MetaStorySegment segment) : IInitializable, IDisposable
{
    public void Initialize()
    {
        lifecycle.OnFirstStageStarted += FirstStageStarted;
        lifecycle.OnFirstStageFinished += FirstStageFinished;
        lifecycle.OnSkipped += Skipped;
        lifecycle.OnExit += Left;
        lifecycle.OnSecondStageStarted += SecondStageStarted;
        lifecycle.OnSecondStageFinished += SecondStageFinished;
        lifecycle.OnSelectBox += BoxSelected;
    }

    public void Dispose()
    {
        lifecycle.OnFirstStageStarted -= FirstStageStarted;
        lifecycle.OnFirstStageFinished -= FirstStageFinished;
        lifecycle.OnSkipped -= Skipped;
        lifecycle.OnExit -= Left;
        lifecycle.OnSecondStageStarted -= SecondStageStarted;
        lifecycle.OnSecondStageFinished -= SecondStageFinished;
        lifecycle.OnSelectBox -= BoxSelected;
    }

    private void FirstStageStarted(object? sender, MetaStoryLifecycleEventArgs args) => segment.SendFirstStageStart(args.Character.ToString());

    private void FirstStageFinished(object? sender, MetaStoryLifecycleEventArgs args) => FinishFirstStage(args, "finish");

    private void Skipped(object? sender, MetaStoryLifecycleEventArgs args) => FinishFirstStage(args, "skip");

    private void Left(object? sender, MetaStoryLifecycleEventArgs args)
    {
        if (lifecycle.IsFirstStage) FinishFirstStage(args, "home");
        else segment.SendSecondStageFinish(args.Character.ToString(), "home");
    }

    private void SecondStageStarted(object? sender, MetaStoryLifecycleEventArgs args) => segment.SendSecondStageStart(args.Character.ToString());

    private void SecondStageFinished(object? sender, MetaStoryLifecycleEventArgs args) => segment.SendSecondStageFinish(args.Character.ToString(), "finish");

    private void BoxSelected(object? sender, MetaStoryLifecycleEventArgs args) =>
        segment.SendSecondStageFinish(args.Character.ToString(), "box", args.BoxCharacter.ToString());

    private void FinishFirstStage(MetaStoryLifecycleEventArgs args, string action) =>
        segment.SendFirstStageFinish(args.Character.ToString(), action, (int)args.SecondsInStage);
}
