namespace Pexil.Game;

public sealed class MetaStoryLifecycleEventArgs(LetterCharacter character, float secondsInStage, CharacterType boxCharacter) : EventArgs
{
    public LetterCharacter Character => character;

    /// <summary>Since the scene began; 0 at the start of a stage.</summary>
    public float SecondsInStage => secondsInStage;

    /// <summary>The character of the chosen present; told only by <see cref="MetaStoryLifecycle.OnSelectBox"/>.</summary>
    public CharacterType BoxCharacter => boxCharacter;
}

/// <summary>
/// Runs a story in two stages: the main character tells about the letter's animal, which the child may skip; then presents
/// come, and the one that is tapped starts its game.
/// </summary>
public sealed class MetaStoryLifecycle(
    MainCharacterService mainCharacterService, MainCharacterMetaStoryCommandsFactory commandsFactory, MainCharacterParent mainCharacterParent,
    StoryLetterFactory letterFactory, LetterAnimator letterAnimator,
    PresentBoxFactory presentBoxFactory, PresentBoxFitter presentBoxFitter, PresentsPexilAnimator presentsAnimator,
    GameSelectService gameSelectService, ViewState viewState, MetaLettersService metaLettersService, ITimerService timerService, AppStateMachine appStateMachine,
    Config.AppState appState, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer)
    : IInitializable, IDisposable
{
    private bool isSkipped, isLetterNew, isLeaving, isOver;
    private Task<List<PresentBox>>? presents;

    public event EventHandler<MetaStoryLifecycleEventArgs>? OnFirstStageStarted, OnFirstStageFinished, OnSecondStageStarted, OnSecondStageFinished, OnSkipped, OnExit, OnSelectBox;

    public bool IsFirstStage { get; private set; } = true;

    /// <summary>Null until it has been created.</summary>
    public MainCharacter? MainCharacter { get; private set; }

    public LetterCharacter CurrentCharacter => metaLettersService.CurrentLetter.Character;

    public void Initialize()
    {
        viewState.OnViewOpened += Pause;
        viewState.OnViewClosed += Resume;
        appState.AppLanguageChanged += ExchangePresents;
    }

    public void Dispose()
    {
        isOver = true;
        viewState.OnViewOpened -= Pause;
        viewState.OnViewClosed -= Resume;
        appState.AppLanguageChanged -= ExchangePresents;
        timerService.Stop();
    }

    /// <summary>However the first stage ends, the presents come.</summary>
    public async Task Start()
    {
        timerService.Start(Scenes.Active.Life);
        Raise(OnFirstStageStarted, 0);
        try
        {
            await PlayFirstStage();
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception e)
        {
            Report.Exception(e);
        }

        // The child may have left meanwhile.
        if (isOver) return;
        Raise(OnSecondStageStarted, 0);
        await PlaySecondStage();
    }

    /// <summary>Ends the telling; later calls, and those of the second stage, do nothing.</summary>
    public async Task SkipFirstStage()
    {
        if (isSkipped || !IsFirstStage) return;
        isSkipped = true;
        Raise(OnSkipped, timerService.CurrentSeconds);
        mainCharacterService.StopFlow(MainCharacter);
        if (letterAnimator.IsLetterFitForFirstStage) return;
        await PlaceLetter();
        timerService.Stop();
    }

    /// <summary>Back to the letters map.</summary>
    public void Exit()
    {
        if (isLeaving) return;
        isLeaving = true;
        Raise(OnExit, timerService.CurrentSeconds);
        appStateMachine.ChangeState(AppState.MetaLobby);
    }

    /// <summary>The first present that is tapped counts.</summary>
    public void SelectGame(object? sender, CharacterType character)
    {
        if (isLeaving) return;
        isLeaving = true;
        gameSelectService.SelectCharacter(character, AppState.MetaMiniGame);
        Raise(OnSelectBox, timerService.CurrentSeconds, character);
    }

    /// <summary>On a television Enter leads on to the presents from whatever else the child has touched, once they are there.</summary>
    public void LeadToPresents()
    {
        if (presents is { IsCompletedSuccessfully: true, Result: [var first, ..] }) RemoteControl.Suggest(first.Owner);
    }

    private async Task PlayFirstStage()
    {
        MainCharacter = await mainCharacterService.CreateCharacter<MainCharacterMetaStoryButton>(mainCharacterParent);
        // Skipped before anybody could speak.
        if (isSkipped) return;
        // In a narrow window the button that skips the telling is nearer to the middle, and Enter would press that.
        RemoteControl.Suggest(MainCharacter.Owner);
        await mainCharacterService.StartFlow(MainCharacter, commandsFactory.CreateFirstStageCommands());
        if (!isSkipped) Raise(OnFirstStageFinished, timerService.CurrentSeconds);
    }

    private async Task PlaySecondStage()
    {
        IsFirstStage = false;
        // The telling may have been cut off before the letter stood.
        if (!letterAnimator.IsLetterFitForFirstStage) PlaceLetter().Forget();
        letterAnimator.MoveToSecondStagePosition().Forget();
        presents = BringPresents();
        await presents;
        var commands = commandsFactory.CreateSecondStageCommands();
        if (isSkipped || isLetterNew) commands.Insert(0, new HearLetterCommand(letterFactory));
        // A new flow would speak behind a view that was opened meanwhile.
        await Wait.Until(() => !viewState.IsAnyViewOpened, MainCharacter!.WhileAlive);
        await mainCharacterService.StartFlow(MainCharacter, commands);
        Raise(OnSecondStageFinished, timerService.CurrentSeconds);
    }

    private async Task<List<PresentBox>> BringPresents()
    {
        var row = await presentBoxFactory.CreatePexil();
        presentBoxFitter.FitPexil(row);
        foreach (var present in row) present.OnSelectedCharacter += SelectGame;
        if (row.Count > 0) RemoteControl.Suggest(row[0].Owner);
        presentsAnimator.PlayAnimations(row.ConvertAll(p => p.Animator)).Forget();
        return row;
    }

    // In another language the animal's name may begin with another letter, which has other presents. A letter that stands already may
    // have been named in the old language only, so it says itself.
    private void ExchangePresents(LanguageChangedEventArgs args)
    {
        talkAnimationsPlayer.BeginAnew(MainCharacter);
        if (presents is null)
        {
            isLetterNew = letterAnimator.IsLetterFitForFirstStage;
            return;
        }

        presents = Exchange(presents);
        presents.Forget();
        new HearLetterCommand(letterFactory).Execute(MainCharacter!).Forget();
    }

    private async Task<List<PresentBox>> Exchange(Task<List<PresentBox>> oldPresents)
    {
        foreach (var present in await oldPresents) present.Owner.Destroy();
        return await BringPresents();
    }

    private async Task PlaceLetter() => letterAnimator.FitLetterToStartPosition(await letterFactory.CreateCurrentLetter());

    private void Pause(object? sender, EventArgs args) => mainCharacterService.PauseFlow(MainCharacter);

    // Views may lie on each other.
    private void Resume(object? sender, EventArgs args)
    {
        if (!viewState.IsAnyViewOpened) mainCharacterService.ResumeFlow(MainCharacter);
    }

    private void Raise(EventHandler<MetaStoryLifecycleEventArgs>? listeners, float seconds, CharacterType boxCharacter = default) =>
        listeners?.Invoke(this, new(CurrentCharacter, seconds, boxCharacter));
}
