namespace Pexil.Game;

/// <summary>Sends analytics events when a letter's final begins and ends.</summary>
public sealed class MetaLetterFinalSegment : Segment
{
    private static readonly string PostGameStart = EventKey("gp", "postGameStart"), PostGameFinish = EventKey("gp", "postGameFinish");

    public void SendPostGameStart(string characterName) => Send(PostGameStart, new AnalyticParameter("characterName", characterName));

    public void SendPostGameFinish(string characterName, int time) => Send(PostGameFinish, new("characterName", characterName), new("time", time));
}

/// <summary>Games of the box map have no final: then there is nothing to listen to.</summary>
public sealed class MetaLetterFinalSubscriber(MetaLetterFinalSegment segment, MiniGameFinisher finisher) : IInitializable, IDisposable
{
    private readonly MetaMiniGameFinisher? metaMiniGameFinisher = finisher as MetaMiniGameFinisher;

    public void Initialize()
    {
        if (metaMiniGameFinisher is null) return;
        metaMiniGameFinisher.OnLetterFinalStart += Started;
        metaMiniGameFinisher.OnLetterFinalFinish += Finished;
    }

    public void Dispose()
    {
        if (metaMiniGameFinisher is null) return;
        metaMiniGameFinisher.OnLetterFinalStart -= Started;
        metaMiniGameFinisher.OnLetterFinalFinish -= Finished;
    }

    private void Started(object? sender, MetaMiniGameFinisherEventArgs args) => segment.SendPostGameStart(args.LetterCharacter.ToString());

    private void Finished(object? sender, MetaMiniGameFinisherEventArgs args) =>
        segment.SendPostGameFinish(args.LetterCharacter.ToString(), (int)args.SecondsInPostGame);
}
