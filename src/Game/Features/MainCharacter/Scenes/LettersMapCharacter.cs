namespace Pexil.Game;

/// <summary>On the letters map the character comes in and keeps the child company.</summary>
public sealed class MainCharacterMetaLobbyCommandsFactory(Context container) : MainCharacterCommandsFactory(container)
{
    public override List<IMainCharacterCommand> Create() =>
    [
        CreateCommand<AppearCommand>(),
        CreateCommand<PlayAnimationCommand>(MainCharacterAnimationName.Idle),
    ];
}

/// <summary>The letters map's character. It waits while a view is open.</summary>
public sealed class MainCharacterShowInMetaLobby(
    MainCharacterParent parent, MainCharacterService mainCharacterService, MainCharacterMetaLobbyCommandsFactory mainCharacterCommandsFactory, ViewState viewState)
    : IInitializable, IDisposable
{
    /// <summary>Nothing until it has been created.</summary>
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
    private MainCharacterShowInMetaLobby show = null!;
    private MainCharacterTapReaction tapReaction = null!;

    [Inject]
    public void Construct(MainCharacterShowInMetaLobby show, MainCharacterTapReaction tapReaction) => (this.show, this.tapReaction) = (show, tapReaction);

    protected override Task OnClick() => tapReaction.Execute(show.MainCharacter!);
}
