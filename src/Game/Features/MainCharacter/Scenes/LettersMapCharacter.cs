using static Pexil.Game.MainCharacterAnimationName;

namespace Pexil.Game;

/// <summary>On the letters map the character comes in, says what fits this visit, and then keeps the child company.</summary>
public sealed class MainCharacterMetaLobbyCommandsFactory(Context container, TalkingAnimationsData talkingAnimationsData, MetaStatusInfoService metaStatusInfo)
    : MainCharacterCommandsFactory(container)
{
    public override List<IMainCharacterCommand> Create() =>
    [
        CreateCommand<AppearCommand>(),
        DefineActualCommand(),
        CreateCommand<TeachClickOnLetterCardCommand>(List(), List(LookMeows, ThinkingLeft, PointLeftLong, LookLeft)),
    ];

    private IMainCharacterCommand DefineActualCommand()
    {
        var talking = talkingAnimationsData.TalkingAnimations;
        return metaStatusInfo.DefineCurrentStatus() switch
        {
            MetaStatus.FirstSession => CreateCommand<IntroFlowCommand>(List(Pleasure), talking, MainCharacterAudioClip.MetaLobbyIntro),
            MetaStatus.FirstLaunch => CreateCommand<WelcomeFlowCommand>(
                List(Wave, HelloSpeak, SurpriseSpeak, PhraseSpeak), List(LongSpeak, ShortSpeak, MiddleSpeak, ThinkingLeft)),
            MetaStatus.BackToLobbyAfterCompleteTask => CreateCommand<CompleteMetaTaskCommand>(List(Wave), talking),
            MetaStatus.OpenedTransferFromMeta => CreateCommand<PresentTransferFromMetaButtonCommand>(List(Pleasure), talking),
            _ => CreateCommand<BackToLobbyFlowCommand>(List(), List(LookMeows, ThinkingLeft, LookLeft)),
        };
    }

    private static List<MainCharacterAnimationName> List(params List<MainCharacterAnimationName> animations) => animations;
}

/// <summary>The letters map's character. It waits while a view is open.</summary>
public sealed class MainCharacterShowInMetaLobby(
    MainCharacterParent parent, MainCharacterService mainCharacterService, MainCharacterMetaLobbyCommandsFactory mainCharacterCommandsFactory, ViewState viewState)
    : IInitializable, IDisposable
{
    /// <summary>Null until it has been created.</summary>
    public MainCharacter? MainCharacter { get; private set; }

    /// <summary>Ends with the character's flow.</summary>
    public async Task Execute()
    {
        MainCharacter = await mainCharacterService.CreateCharacter<MainCharacterMetaLobbyButton>(parent);
        await mainCharacterService.StartFlow(MainCharacter, mainCharacterCommandsFactory.Create());
    }

    public void Initialize()
    {
        viewState.OnViewOpened += PauseCharacterFlow;
        viewState.OnViewClosed += ResumeCharacterFlow;
    }

    public void Dispose()
    {
        viewState.OnViewOpened -= PauseCharacterFlow;
        viewState.OnViewClosed -= ResumeCharacterFlow;
    }

    // Views may lie on each other: the first one pauses the character, the last one lets it go on.
    private void PauseCharacterFlow(object? sender, ViewStateEventArgs<ViewType, ViewSource> args)
    {
        if (viewState.Views.Count <= 1) mainCharacterService.PauseFlow(MainCharacter);
    }

    private void ResumeCharacterFlow(object? sender, ViewStateEventArgs<ViewType, ViewSource> args)
    {
        if (viewState.Views.Count == 0) mainCharacterService.ResumeFlow(MainCharacter);
    }
}

/// <summary>A tap makes the idle character purr, laugh or jump.</summary>
public sealed class MainCharacterMetaLobbyButton : MainCharacterButton
{
    private MainCharacterShowInMetaLobby lobbyCharacter = null!;
    private MainCharacterTapReaction tapReaction = null!;

    [Inject]
    public void Construct(MainCharacterShowInMetaLobby lobbyCharacter, MainCharacterTapReaction tapReaction) =>
        (this.lobbyCharacter, this.tapReaction) = (lobbyCharacter, tapReaction);

    protected override async Task OnClick()
    {
        await tapReaction.Execute(lobbyCharacter.MainCharacter!);
        RemoteControl.LeadOnFrom(Owner);
    }
}
