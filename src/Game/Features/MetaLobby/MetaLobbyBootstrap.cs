namespace Pexil.Game;

/// <summary>Begins the letters map, and begins it anew when the language changes.</summary>
public sealed class MetaLobbyBootstrap(
    LetterCardsAdder letterCardsAdder, UIContainer uiContainer, UIViewFactory viewFactory, ViewState viewState,
    MainCharacterShowInMetaLobby mainCharacter, Config.AppState appState, AppStateMachine appStateMachine) : IInitializable, IDisposable
{
    public void Initialize()
    {
        appState.AppLanguageChanged += ReloadScene;
        StartScene().Forget();
    }

    public void Dispose() => appState.AppLanguageChanged -= ReloadScene;

    private async Task StartScene()
    {
        ConfigureUiContainer();
        // It comes in and talks while the cards are made.
        mainCharacter.Execute().Forget();
        await letterCardsAdder.Setup();
    }

    private void ConfigureUiContainer() => viewFactory.Configure(uiContainer.Transform);

    private void ReloadScene(LanguageChangedEventArgs args)
    {
        viewState.CloseAllViews();
        appStateMachine.ChangeState(AppState.MetaLobby);
    }
}
