namespace Pexil.Game;

public sealed class MiniGameFinisherEventArgs(MiniGameEndType endType) : EventArgs
{
    public MiniGameEndType EndType => endType;
}

/// <summary>
/// Decides where the child goes after a game: to the next character, or back to the box map after the last one or when the
/// game was left. Whatever ends the game first counts; later finishes and closes do nothing.
/// </summary>
public class MiniGameFinisher(
    ViewSequenceService viewSequenceService, AppStateMachine appStateMachine, GameSelectService gameSelectService,
    NextGameArbiter nextGameArbiter, MiniGameLifecycle miniGameLifecycle, MetaStatusInfoService metaStatusInfoService) : IInitializable, IDisposable
{
    /// <summary>The way out has been taken.</summary>
    protected bool IsLeaving { get; private set; }

    public event EventHandler<MiniGameFinisherEventArgs>? OnMiniGameFinished;

    public virtual void Initialize()
    {
        miniGameLifecycle.OnFinished += Finish;
        miniGameLifecycle.OnClosed += Close;
        OnInitialize();
    }

    public virtual void Dispose()
    {
        miniGameLifecycle.OnFinished -= Finish;
        miniGameLifecycle.OnClosed -= Close;
        OnDispose();
    }

    protected virtual void OnInitialize() { }
    protected virtual void OnDispose() { }

    public virtual void Close(object? sender, MiniGameLifecycleEventArgs args) => Leave(PexilPlacement.MiniGameClose, () => End(MiniGameEndType.Close, AppState.Lobby));

    public virtual void Finish(object? sender, MiniGameLifecycleEventArgs args) => Leave(PexilPlacement.MiniGameFinish, TransferToNextScene);

    public void TransferToNextScene()
    {
        // On a television Enter alone never leads out of the rounds. Whoever has followed the main character's invitation comes back to the letters.
        if (SystemUtilitiesProxy.IsTV && metaStatusInfoService.IsInvitedToBoxes)
        {
            End(MiniGameEndType.ExitToMetaLobby, AppState.MetaLobby);
            return;
        }

        if (nextGameArbiter.NeedExitToLobby)
        {
            End(MiniGameEndType.ExitToLobby, AppState.Lobby);
            return;
        }

        InvokeOnFinished(MiniGameEndType.NextCharacter);
        gameSelectService.SelectCharacter(nextGameArbiter.NextCharacter, AppState.MiniGame);
    }

    public void InvokeOnFinished(MiniGameEndType endType) => OnMiniGameFinished?.Invoke(this, new(endType));

    /// <summary>Plays what comes at that place, then goes on; only the first call counts.</summary>
    protected void Leave(PexilPlacement placement, Action next)
    {
        if (IsLeaving) return;
        IsLeaving = true;
        viewSequenceService.PlaySequenceFor(placement, MeetingSource.GameRoom, next);
    }

    protected void End(MiniGameEndType endType, AppState next)
    {
        InvokeOnFinished(endType);
        appStateMachine.ChangeState(next);
    }
}

/// <summary>Makes the finisher that fits the way on which the child came.</summary>
public sealed class MiniGameFinisherFactory(Context diContainer, AppStateMachine appStateMachine) : IFactory<MiniGameFinisher>
{
    public MiniGameFinisher Create() => appStateMachine.CurrentState switch
    {
        AppState.MiniGame => diContainer.Make<MiniGameFinisher>(),
        AppState.MetaMiniGame => diContainer.Make<MetaMiniGameFinisher>(),
        var state => throw new InvalidOperationException($"A game cannot be finished in the state {state}"),
    };
}
