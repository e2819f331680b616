namespace Pexil.Game;

public static class MainCharacterInjectExtension
{
    /// <summary>What is new for every consumer belongs to one character.</summary>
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
