namespace Pexil.Game;

/// <summary>Makes the nine state objects, which live as long as the run.</summary>
public sealed class AppStateObjectMapFactory(Context container) : IFactory<IReadOnlyDictionary<AppState, AppStateObject>>
{
    public IReadOnlyDictionary<AppState, AppStateObject> Create() => new Dictionary<AppState, AppStateObject>
    {
        [AppState.Undefine] = container.Make<NullStateObject>(),
        [AppState.Logo] = container.Make<LogoStateObject>(),
        [AppState.Lobby] = container.Make<LobbyStateObject>(),
        [AppState.MiniGame] = container.Make<MiniGameStateObject>(),
        [AppState.MetaLobby] = container.Make<MetaLobbyStateObject>(),
        [AppState.MetaStory] = container.Make<MetaStoryStateObject>(),
        [AppState.MetaMiniGame] = container.Make<MetaMiniGameStateObject>(),
        [AppState.Meeting] = container.Make<MeetingFlowAppState>(),
        [AppState.MetaIntro] = container.Make<MetaIntroStateObject>(),
    };
}
