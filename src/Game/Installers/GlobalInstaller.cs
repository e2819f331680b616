namespace Pexil.Game;

/// <summary>The game's services that live as long as the run. Each feature binds its own in its folder.</summary>
public sealed class GlobalInstaller : IInstaller
{
    public void Install(Bindings bind)
    {
        // First: ads hear of a new state before the music does.
        bind.BindAdvertising();
        bind.BindBoxMap();
        bind.Single<SceneLoader>();
        bind.Single<CharacterSetterForGameplay>();
        bind.BindMiniGames();
        bind.Single<GameSelectService>();
        bind.Single<LocalizationService>();
        bind.BindMainCharacter();
        bind.BindChooseMode();
        bind.Single<OpenCloseContentService>();
        BindSound(bind);
        bind.Settings<ReadingModeServiceData>();
        bind.Single<ReadingModeService>();
        BindViewSequences(bind);
        bind.SingleFrom<IReadOnlyDictionary<AppState, AppStateObject>, AppStateObjectMapFactory>();
        bind.Single<AppStateMachine>().WithInterfaces();
        bind.Single<BackToMapAfterFailedLoad>().As<IInitializable>();
        BindLetters(bind);
        bind.Settings<UserAfkServiceSettingsData>();
        bind.NewFrom<UserAfkTimerService, UserAfkTimerServiceFactory>();
        BindStartPopups(bind);
        bind.Single<CommonGameplayServicesRegister>().As<IInitializable>();
        bind.Single<SessionInfoService>().AtOnce();
    }

    private static void BindSound(Bindings bind)
    {
        bind.Single<AudioSettingsService>();
        bind.Settings<AudioSettingsData>();
        bind.Single<BackgroundMusicBootstrap>().As<IInitializable>();
        bind.Single<BackgroundMusicService>().WithInterfaces();
        bind.Settings<BackgroundMusicData>();
    }

    private static void BindViewSequences(Bindings bind)
    {
        bind.Single<ViewUnitsFactory>().WithInterfaces();
        bind.Single<ViewsSequenceFactory>().WithInterfaces();
        bind.Single<ViewSequenceService>();
        bind.Settings<ViewsFlowMapData>();
    }

    private static void BindLetters(Bindings bind)
    {
        bind.Single<MetaLettersService>();
        bind.Single<MetaLettersServiceStoredData>();
        bind.Single<MetaStatusInfoService>().WithInterfaces();
        bind.Settings<MetaLettersServiceData>();
        bind.Settings<PresentsData>();
        bind.Settings<LetterAnimalsData>();
        bind.Single<MetaTaskService>().WithInterfaces();
        bind.Settings<MetaTasksData>();
    }

    private static void BindStartPopups(Bindings bind)
    {
        bind.Single<MeetingFlowDefaultRemoteConfigs>();
        bind.Single<SwitchToMetaLobbyAfterMeetingFlow>().As<IInitializable>();
        bind.Single<MeetingMenusParameters>().As<IMeetingMenusParameters>();
        bind.Single<MeetingFlowExecuteService>();
        bind.Single<MeetingMenuFlow>().As<IMeetingMenuFlow>();
        bind.SingleFrom<IReadOnlyDictionary<Unit, IMeetingUnit>, MeetingMenuUnitsMapFactory>();
    }
}
