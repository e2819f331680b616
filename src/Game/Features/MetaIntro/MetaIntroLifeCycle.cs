namespace Pexil.Game;

public enum CloseIntroType { Close = 0, Finish = 1 }

public sealed class CloseIntroEventArgs(CloseIntroType closeType, float secondsPassed) : EventArgs
{
    public CloseIntroType CloseType => closeType;
    public float SecondsPassed => secondsPassed;
}

/// <summary>
/// Plays the introduction, which leads to the letters map by itself or when it is skipped: whatever ends it first counts.
/// In another language it begins anew.
/// </summary>
public sealed class MetaIntroLifeCycle(
    IntroAnimator introAnimator, AppStateMachine appStateMachine, ViewState viewState, Config.AppState appState,
    MainCharacterService mainCharacterService, MainCharacterCommandsFactory commandsFactory, MainCharacterParent mainCharacterParent, ITimerService timerService)
    : IInitializable, IDisposable
{
    private bool hasRestart, isClosed;
    private MainCharacter? mainCharacter;

    public event EventHandler? OnStarted;
    public event EventHandler<CloseIntroEventArgs>? OnClosed;

    public void Initialize()
    {
        viewState.OnViewOpened += PauseIfSettingsOpen;
        viewState.OnViewClosed += ResumeIfSettingsClosed;
        appState.AppLanguageChanged += RestartIntro;
    }

    public void Dispose()
    {
        viewState.OnViewOpened -= PauseIfSettingsOpen;
        viewState.OnViewClosed -= ResumeIfSettingsClosed;
        appState.AppLanguageChanged -= RestartIntro;
        timerService.Stop();
    }

    public async Task PlayIntro()
    {
        OnStarted?.Invoke(this, EventArgs.Empty);
        timerService.Start(Scenes.Active.Life);
        await introAnimator.StartIntro();
        try
        {
            mainCharacter = await mainCharacterService.CreateCharacter<MainCharacterIntroButton>(mainCharacterParent);
            if (isClosed || hasRestart) return;
            await mainCharacterService.StartFlow(mainCharacter, commandsFactory.Create());
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // A child must not be left in a silent introduction.
            Report.Exception(e);
        }

        OpenMetaLobbyScene();
    }

    public void Skip()
    {
        mainCharacterService.StopFlow(mainCharacter);
        introAnimator.Stop();
        Close(CloseIntroType.Close);
    }

    public void OpenMetaLobbyScene()
    {
        if (!hasRestart) Close(CloseIntroType.Finish);
    }

    public void PauseIfSettingsOpen(object? sender, ViewStateEventArgs<ViewType, ViewSource> args)
    {
        if (args.Type != ViewType.SettingsView) return;
        introAnimator.Pause();
        mainCharacterService.PauseFlow(mainCharacter);
    }

    public void ResumeIfSettingsClosed(object? sender, ViewStateEventArgs<ViewType, ViewSource> args)
    {
        if (args.Type != ViewType.SettingsView) return;
        introAnimator.Resume();
        mainCharacterService.ResumeFlow(mainCharacter);
    }

    public void RestartIntro(LanguageChangedEventArgs args)
    {
        // On the way to the letters map, which speaks the new language by itself.
        if (isClosed) return;
        hasRestart = true;
        introAnimator.Stop();
        mainCharacterService.StopFlow(mainCharacter);
        viewState.CloseCurrentView();
        appStateMachine.ChangeState(AppState.MetaIntro);
    }

    private void Close(CloseIntroType type)
    {
        if (isClosed) return;
        isClosed = true;
        OnClosed?.Invoke(this, new(type, timerService.CurrentSeconds));
        timerService.Stop();
        if (!hasRestart) appStateMachine.ChangeState(AppState.MetaLobby);
    }
}
