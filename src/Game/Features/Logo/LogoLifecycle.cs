namespace Pexil.Game;

/// <summary>Leads from the logo over the start-up popups into the game.</summary>
public sealed class LogoLifecycle(
    AppStateMachine appStateMachine, PexilLogoController logo, MetaStatusInfoService metaStatusInfoService, MeetingFlowExecuteService meetingFlow) : IInitializable
{
    private bool finishingNow;

    public event EventHandler? OnLogoOpened;

    /// <summary>The popups are over too.</summary>
    public event EventHandler? OnLogoClosed;

    /// <summary>The logo can be skipped once the remote settings are there, since they decide which popups follow it.</summary>
    public static bool ReadyToSkip => RemoteConfig.IsInitialized;

    public void Initialize()
    {
        logo.LogoStarted += () => OnLogoOpened?.Invoke(this, EventArgs.Empty);
        logo.LogoClosed += FinishLogo;
        logo.LogoFinished += FinishLogo;
        logo.LogoSkipped += TrySkip;
        meetingFlow.OnFlowFinished += CloseLogo;
        appStateMachine.ChangeState(AppState.Logo);
    }

    private void TrySkip()
    {
        if (!ReadyToSkip) return;
        logo.Stop();
        FinishLogo();
    }

    private void FinishLogo()
    {
        if (finishingNow || Stage.IsQuitting) return;
        finishingNow = true;
        appStateMachine.ChangeState(AppState.Meeting);
    }

    private void CloseLogo(object? sender, EventArgs args)
    {
        appStateMachine.ChangeState(metaStatusInfoService.CurrenStatus == MetaStatus.FirstSession ? AppState.MetaIntro : AppState.MetaLobby);
        OnLogoClosed?.Invoke(this, EventArgs.Empty);
    }
}
