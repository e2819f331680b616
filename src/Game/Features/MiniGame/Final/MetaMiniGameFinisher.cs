namespace Pexil.Game;

public sealed class MetaMiniGameFinisherEventArgs(LetterCharacter letterCharacter, float secondsInPostGame) : EventArgs
{
    public LetterCharacter LetterCharacter => letterCharacter;
    public float SecondsInPostGame => secondsInPostGame;
}

/// <summary>
/// Ends a game that began in a story: the letter counts as completed as soon as its picture is whole, its final is played, and the
/// letters map returns. All this happens once; leaving during the final ends it.
/// </summary>
public sealed class MetaMiniGameFinisher(
    ViewSequenceService viewSequenceService, AppStateMachine appStateMachine, GameSelectService gameSelectService,
    NextGameArbiter nextGameArbiter, MiniGameLifecycle miniGameLifecycle,
    MetaLetterFinalFactory metaLetterFinalFactory, MetaLettersService metaLettersService, MainCharacterService mainCharacterService,
    MainCharacterMiniGameCommandsFactory commandsFactory, ITimerService timerService, RateAppService rateAppService, MetaStatusInfoService metaStatusInfoService)
    : MiniGameFinisher(viewSequenceService, appStateMachine, gameSelectService, nextGameArbiter, miniGameLifecycle, metaStatusInfoService)
{
    private readonly MiniGameLifecycle miniGameLifecycle = miniGameLifecycle;
    private bool isCompleted, isFinished;
    private MainCharacter? mainCharacter;

    public event EventHandler<MetaMiniGameFinisherEventArgs>? OnLetterFinalStart, OnLetterFinalFinish;

    protected override void OnInitialize()
    {
        miniGameLifecycle.OnCharacterAssembled += CompleteLetter;
        rateAppService.OnOpened += PauseCharacterFlow;
        rateAppService.OnClosed += ResumeCharacterFlow;
    }

    protected override void OnDispose()
    {
        miniGameLifecycle.OnCharacterAssembled -= CompleteLetter;
        rateAppService.OnOpened -= PauseCharacterFlow;
        rateAppService.OnClosed -= ResumeCharacterFlow;
        timerService.Stop();
    }

    public override void Finish(object? sender, MiniGameLifecycleEventArgs args)
    {
        if (isFinished || IsLeaving) return;
        isFinished = true;
        FinishMetaGame().Forget();
    }

    /// <summary>A cancellation ends it quietly: the scene is gone.</summary>
    public async Task FinishMetaGame()
    {
        timerService.Start(Scenes.Active.Life);
        Raise(OnLetterFinalStart, 0);
        CompleteLetter();
        try
        {
            await PlayFinal();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // A child must not be left in the finished game.
            Report.Exception(e);
        }

        if (IsLeaving) return;
        Raise(OnLetterFinalFinish, timerService.CurrentSeconds);
        timerService.Stop();
        PlayFinishFlow();
    }

    public void PlayFinishFlow() => LeaveToLetters(PexilPlacement.MetaMiniGameFinish, MiniGameEndType.ExitToMetaLobby);

    public override void Close(object? sender, MiniGameLifecycleEventArgs args)
    {
        if (IsLeaving) return;
        Raise(OnLetterFinalFinish, timerService.CurrentSeconds);
        LeaveToLetters(PexilPlacement.MetaMiniGameClose, MiniGameEndType.Close);
    }

    public void PauseCharacterFlow(object? sender, EventArgs args) => mainCharacterService.PauseFlow(mainCharacter);

    public void ResumeCharacterFlow(object? sender, EventArgs args) => mainCharacterService.ResumeFlow(mainCharacter);

    // Each call of the service counts once more.
    private void CompleteLetter()
    {
        if (isCompleted) return;
        isCompleted = true;
        metaLettersService.MarkLetterAsComplete();
    }

    private async Task PlayFinal()
    {
        var final = await metaLetterFinalFactory.CreateFor(metaLettersService.CurrentLetter.Character);
        // The animal dances also when nobody can congratulate.
        await Task.WhenAll(Congratulate(final.MainCharacterParent), Wait.Seconds(final.ShortestTime, Scenes.Active.Life));
    }

    private async Task Congratulate(MainCharacterParent place)
    {
        mainCharacter = await mainCharacterService.CreateCharacter<FinishGameMainCharacterButton>(place);
        await mainCharacterService.StartFlow(mainCharacter, commandsFactory.Create());
    }

    private void LeaveToLetters(PexilPlacement placement, MiniGameEndType endType) => Leave(placement, () => End(endType, AppState.MetaLobby));

    private void Raise(EventHandler<MetaMiniGameFinisherEventArgs>? listeners, float seconds) =>
        listeners?.Invoke(this, new(metaLettersService.CurrentLetter.Character, seconds));
}
