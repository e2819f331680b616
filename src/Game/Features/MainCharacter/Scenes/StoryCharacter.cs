using static Pexil.Game.MainCharacterAnimationName;

namespace Pexil.Game;

/// <summary>What the character does in the two stages of a story.</summary>
public sealed class MainCharacterMetaStoryCommandsFactory(Context diContainer, TalkingAnimationsData talkingAnimationsData)
{
    private readonly List<MainCharacterAnimationName> firstAnimations = [];

    /// <summary>A gesture that opens a line; none comes twice before all have come.</summary>
    private List<MainCharacterAnimationName> FirstAnimation
    {
        get
        {
            if (firstAnimations.Count == 0) firstAnimations.AddRange([ThinkingLeft, PointLeftLong, LookLeft, LookMeows]);
            var next = firstAnimations.RandomItem();
            firstAnimations.Remove(next);
            return [next];
        }
    }

    public List<IMainCharacterCommand> CreateFirstStageCommands() =>
    [
        CreateCommand<AppearCommand>(),
        CreateSayStoryPhraseCommand(StoryPhrase.First, FirstAnimation),
        CreateCommand<WaitAppearLetterCommand>(),
        CreateSayStoryPhraseCommand(StoryPhrase.Second, FirstAnimation),
        CreateCommand<ChangeAnimationCommand>(Idle),
    ];

    public List<IMainCharacterCommand> CreateSecondStageCommands() =>
    [
        CreateSayStoryPhraseCommand(StoryPhrase.Third, []),
        CreateCommand<ChangeAnimationCommand>(Idle),
        CreateCommand<TeachClickOnBoxCommand>(
            new List<MainCharacterAnimationName> { ThinkingLeft, LookMeows }, talkingAnimationsData.TalkingAnimations,
            new List<MainCharacterAudioClip>
            {
                MainCharacterAudioClip.MetaStoryChooseBox1, MainCharacterAudioClip.MetaStoryChooseBox2,
                MainCharacterAudioClip.MetaStoryChooseBox3, MainCharacterAudioClip.MetaStoryChooseBox4,
            }),
    ];

    private SayStoryPhrase CreateSayStoryPhraseCommand(StoryPhrase phrase, List<MainCharacterAnimationName> startAnimations) =>
        CreateCommand<SayStoryPhrase>(phrase, startAnimations, talkingAnimationsData.TalkingAnimations);

    private T CreateCommand<T>(params object[] extraArgs) where T : IMainCharacterCommand => diContainer.Make<T>(extraArgs);
}

/// <summary>A tap makes the idle character purr, laugh or jump.</summary>
public sealed class MainCharacterMetaStoryButton : MainCharacterButton
{
    private MainCharacterTapReaction tapReaction = null!;
    private MetaStoryLifecycle lifecycle = null!;

    [Inject]
    public void Construct(MainCharacterTapReaction tapReaction, MetaStoryLifecycle lifecycle) => (this.tapReaction, this.lifecycle) = (tapReaction, lifecycle);

    protected override Task OnClick()
    {
        tapReaction.Execute(lifecycle.MainCharacter!).Forget();
        lifecycle.LeadToPresents();
        return Task.CompletedTask;
    }
}
