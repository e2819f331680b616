using static Pexil.Game.MainCharacterAnimationName;

namespace Pexil.Game;

/// <summary>Ties the names of animations to the parameters and state tags of the figure's animator. Each character has a map of its own.</summary>
public sealed class MainCharacterAnimationCommandMapFactory(MainCharacterAnimationDurationData durations)
    : IFactory<IReadOnlyDictionary<MainCharacterAnimationName, MainCharacterAnimation>>
{
    public const string TalkingParameter = "Talking_Mouth";

    public IReadOnlyDictionary<MainCharacterAnimationName, MainCharacterAnimation> Create() => new Dictionary<MainCharacterAnimationName, MainCharacterAnimation>
    {
        [LongSpeak] = Speak(LongSpeak, "Talking_Long_Body_Cat", 1),
        [PhraseSpeak] = Speak(PhraseSpeak, "Talking_Phrase_Body_Cat", 2),
        [ShortSpeak] = Speak(ShortSpeak, "Talking_Short_Body_Cat", 3),
        [MiddleSpeak] = Speak(MiddleSpeak, "Talking_Middle_Body_Cat", 4),
        [SurpriseSpeak] = Speak(SurpriseSpeak, "Talking_Suprise_Body_Cat", 5),
        [HelloSpeak] = Speak(HelloSpeak, "Talking_Hello_Body_Cat", 6),
        [Appear] = Once(Appear, "Appearance_Cat", "Appear"),
        [PointLeftLong] = Once(PointLeftLong, "Point_Left_Long_Tree", "Point_Left_Long"),
        [Wave] = Once(Wave, "Wave_Cat", "Wave"),
        [JumpHappy] = Once(JumpHappy, "Jump_Happy_Cat", "Jump_Happy"),
        [Purr] = Held(Purr, "Wiggle_Purr_Cat", "Purr"),
        [Laughter] = Held(Laughter, "Laughter_Cat", "Laughter"),
        [Idle] = Held(Idle, "Idle_Cat", "Idle_Active"),
        [Pleasure] = Held(Pleasure, "Pleasure_Cat", "Pleasure"),
        [LookMeows] = Held(LookMeows, "Look_Meows", "Look_Meows"),
        [ThinkingLeft] = Held(ThinkingLeft, "Thinking_Left", "Thinking_Left"),
        [LookLeft] = Held(LookLeft, "Looking_Left", "Looking_Left"),
    };

    private MainCharacterAnimation Speak(MainCharacterAnimationName name, string state, int value) =>
        new IntegerAnimation(state, TalkingParameter, durations.Get(name), value, defaultValue: 0);

    private MainCharacterAnimation Once(MainCharacterAnimationName name, string state, string parameter) =>
        new TriggerAnimation(state, parameter, durations.Get(name));

    private MainCharacterAnimation Held(MainCharacterAnimationName name, string state, string parameter) =>
        new BoolAnimation(state, parameter, durations.Get(name));
}
