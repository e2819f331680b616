using static Pexil.Game.MainCharacterAnimationName;

namespace Pexil.Game;

/// <summary>On the box map the character invites the child to choose a box.</summary>
public sealed class MainCharacterLobbyCommandsFactory(Context container, TalkingAnimationsData talkingAnimationsData) : MainCharacterCommandsFactory(container)
{
    private static MainCharacterAudioClip CharacterAudioClip =>
        ((MainCharacterAudioClip[])[MainCharacterAudioClip.LobbyChooseBox1, MainCharacterAudioClip.LobbyChooseBox2, MainCharacterAudioClip.LobbyChooseBox3]).RandomItem();

    public override List<IMainCharacterCommand> Create() =>
    [
        CreateCommand<AppearCommand>(),
        CreateCommand<SpeakWithAnimationsCommand>(new List<MainCharacterAnimationName> { SurpriseSpeak, ThinkingLeft }, talkingAnimationsData.TalkingAnimations, CharacterAudioClip),
        CreateCommand<PlayAnimationCommand>(Idle),
    ];
}

/// <summary>The box map's character. It goes on speaking while a view is open, and invites anew in a language that is chosen there.</summary>
public sealed class MainCharacterShowInDefaultLobby(
    MainCharacterParent parent, MainCharacterService mainCharacterService, MainCharacterCommandsFactory commandsFactory, Config.AppState appState) : IDisposable
{
    /// <summary>Null until it has been created.</summary>
    public MainCharacter? MainCharacter { get; private set; }

    /// <summary>Ends when the character has begun.</summary>
    public async Task Execute()
    {
        MainCharacter = await mainCharacterService.CreateCharacter<MainCharacterDefaultLobbyButton>(parent);
        appState.AppLanguageChanged += InviteAnew;
        mainCharacterService.StartFlow(MainCharacter, commandsFactory.Create()).Forget();
    }

    public void Dispose() => appState.AppLanguageChanged -= InviteAnew;

    private void InviteAnew(LanguageChangedEventArgs args)
    {
        mainCharacterService.StopFlow(MainCharacter);
        mainCharacterService.StartFlow(MainCharacter!, [.. commandsFactory.Create().Where(c => c is not AppearCommand)]).Forget();
    }
}

/// <summary>A tapped character leads to the letters map, unless a game is about to start.</summary>
public sealed class MainCharacterDefaultLobbyButton : MainCharacterButton, ILeadsAway
{
    [Inject] private readonly MainCharacterService service = null!;
    [Inject] private readonly MainCharacterShowInDefaultLobby lobbyCharacter = null!;
    [Inject] private readonly AppStateMachine appStateMachine = null!;
    [Inject] private readonly ConveyorScroller scroller = null!;

    protected override Task OnClick()
    {
        if (scroller.HasOpenedBox) return Task.CompletedTask;
        service.StopFlow(lobbyCharacter.MainCharacter);
        appStateMachine.ChangeState(AppState.MetaLobby);
        return Task.CompletedTask;
    }
}
