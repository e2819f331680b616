namespace Pexil.Game;

public static class MainCharacterInjectExtension
{
    /// <summary>What is bound with New is made for each consumer, and so belongs to a single character.</summary>
    public static void BindMainCharacter(this Bindings bind)
    {
        bind.New<MainCharacterService>();
        bind.Single<MainCharacterFactory>();
        bind.Single<MainCharacterAudioProvider>();
        bind.New<MainCharacterAudioPlayer>();
        bind.Settings<MainCharacterAudioPathData>();
        bind.Settings<MainCharacterAnimationSoundsData>();
        bind.Settings<MainCharacterAnimationDurationData>();
        bind.Settings<TalkingAnimationsData>();
        bind.Settings<LobbyPhrasesData>();
        bind.NewFrom<IReadOnlyDictionary<MainCharacterAnimationName, MainCharacterAnimation>, MainCharacterAnimationCommandMapFactory>();
        bind.New<MainCharacterLipSyncPlayer>().As<IMainCharacterLipSyncPlayer>();
        bind.Single<MainCharacterTalkAnimationsPlayer>();
        bind.Single<MainCharacterTapReaction>();
        bind.Settings<MainCharacterTapReactionData>();
    }
}
