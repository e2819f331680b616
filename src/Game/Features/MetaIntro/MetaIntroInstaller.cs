namespace Pexil.Game;

/// <summary>The introduction's own services.</summary>
public sealed class MetaIntroInstaller : NarvoSceneComponent, IInstaller
{
    public MainCharacterParent MainCharacterParent = null!;

    public void Install(Bindings bind)
    {
        bind.Instance(MainCharacterParent);
        bind.Single<MetaIntroBootstrap>().As<IInitializable>();
    }
}

/// <summary>The main character comes in and greets the child.</summary>
public sealed class MetaIntroBootstrap(MainCharacterParent parent, MainCharacterService service, TalkingAnimationsData talking, Context container) : IInitializable
{
    public void Initialize() => Greet().Forget();

    private async Task Greet()
    {
        var character = await service.CreateCharacter<NullMainCharacterButton>(parent);
        var line = container.Make<SpeakWithAnimationsCommand>(
            new List<MainCharacterAnimationName> { MainCharacterAnimationName.Wave }, talking.TalkingAnimations, MainCharacterAudioClip.MetaIntro);
        await service.StartFlow(character, [new AppearCommand(), line]);
    }
}
